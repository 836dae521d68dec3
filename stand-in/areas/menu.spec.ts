// @vitest-environment node
import { expect, it } from 'vitest';
import { ADDRESS, type RoleName, roles } from '../area';
import { menuEntries } from '../engine/menu';
import { areas } from '.';

type Screen = keyof typeof ADDRESS;

const menu = menuEntries(Object.values(areas));

const rolesOf = (screen: Screen): RoleName[] =>
  (Object.keys(roles) as RoleName[]).filter((role) =>
    menu.some((entry) => entry.route === ADDRESS[screen] && (entry.roles?.includes(role) ?? true)),
  );

// The browser tests open each visible entry, so a screen without one could lead to the error page unnoticed.
it('lists every screen but those that the portal itself links to', () => {
  const unlisted = Object.entries(ADDRESS).filter(
    ([, address]) => !menu.some(({ route, hidden }) => route === address && !hidden),
  );
  expect(unlisted.map(([screen]) => screen).sort()).toEqual([
    'about',
    'feedback',
    'help',
    'home',
    'maintenance',
    'profile',
    'reload',
  ]);
});

// A user who follows a link to a screen that isn't in his menu is signed out.
it('lets who may open a screen open the one that it leads to', () => {
  const links: [from: Screen, to: Screen][] = [
    ['aging', 'ticketDisplay'],
    ['ticketsStatus', 'ticketDisplay'],
    ['qat', 'ticketDisplay'],
    ['ratings', 'ticketDisplay'],
    ['brisvaleRatings', 'ticketDisplay'],
    ['hoursConsumption', 'ticketDisplay'],
    ['requestDisplay', 'requestChange'],
    ['hoursClosure', 'appointmentDetails'],
    ['resumes', 'resume'],
  ];
  for (const [from, to] of links) {
    expect(rolesOf(to), `${from} to ${to}`).toEqual(expect.arrayContaining(rolesOf(from)));
  }
});

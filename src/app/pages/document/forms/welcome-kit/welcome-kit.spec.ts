import { expect, it } from 'vitest';
import { documentTester } from '../testing';
import { Environment } from './kit-rows';
import { welcomeKit } from './welcome-kit';

const { open } = documentTester();

it.each<[string, Partial<Environment>, string[]]>([
  ['a system that was typed but not added', { ZVX_SysID: 'PRD' }, ['environments: NOT_ADDED']],
  ['a key whose field is hidden again', { ZVX_AbapKey: '123' }, []],
])('judges %s', async (_, typed, faults) => {
  const { document, judge } = await open(welcomeKit);
  document.definition.entries.environments.set(typed);
  expect(judge({ environments: [{} as Environment] }).faults).toEqual(faults);
});

it.each<[string, object[], boolean]>([
  ['rows in another order, with news that no column shows', [{ Host: 'b' }, { Host: 'a', Updated: 'Today' }], true],
  ['another host', [{ Host: 'a' }, { Host: 'c' }], false],
  ['a row less', [{ Host: 'a' }], false],
])('tells whether a kit is still as it was seen: %s', async (_, environments, isSeen) => {
  const stored: Record<string, object[]> = { ZVX_WelcomeKit: [{}], ZVX_WelcomeKitEnv: [{ Host: 'a' }, { Host: 'b' }] };
  const { reread } = await open(welcomeKit, stored, 'display');
  stored['ZVX_WelcomeKitEnv'] = environments;
  expect(await reread()).toBe(isSeen);
});

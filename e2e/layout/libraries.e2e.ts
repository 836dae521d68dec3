import { readdirSync, readFileSync } from 'node:fs';
import { ADDRESS } from '@core/addresses';
import { expect, test } from '../helpers/portal';

const dist = new URL('../../dist/', import.meta.url);

/** For each large library, a word that occurs only in its own code. */
const libraries = { charts: 'chartArea', map: 'leaflet-pane', spreadsheets: 'sheet_to_json', PDF: 'jsPDF' };
/** For each library, an entity that is requested by a screen with this library. It shows that the screen's code was fetched. */
const users = ['CostDashboardService', 'UserHistoricService', 'ImportGoalSalesRepService', 'ZVX_ConsolidatedReport'];

test('the large libraries are fetched only by a screen that needs them', async ({ portal, page }) => {
  const scripts = readdirSync(dist)
    .filter((name) => name.endsWith('.js'))
    .map((name) => ({ name, code: readFileSync(new URL(name, dist), 'utf8') }));
  const librariesIn = (files: typeof scripts) =>
    Object.entries(libraries).flatMap(([library, word]) =>
      files.some(({ code }) => code.includes(word)) ? library : [],
    );
  expect(librariesIn(scripts)).toEqual(Object.keys(libraries));

  const asked = new Set<string>();
  const fetched = () => scripts.filter(({ name }) => asked.has(name));
  page.on('request', (request) => asked.add(request.url().split('/').at(-1)!));
  await portal.signIn('manager');
  await portal.open(ADDRESS.home);
  const preloaded = () => users.filter((entity) => fetched().some(({ code }) => code.includes(entity)));
  await expect.poll(preloaded, { timeout: 60_000 }).toEqual(users);
  // Importing a script ends only when everything that it imports itself has been fetched too.
  await page.evaluate(
    (names) => Promise.all(names.map((name) => import(`/${name}`))).then(() => {}),
    fetched().flatMap(({ name }) => (name.startsWith('chunk-') ? name : [])),
  );
  expect(librariesIn(fetched())).toEqual([]);
});

// npm run bench: figures as ratios within one run. They inform; none of them fails a build.
import { basename, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findBrowser } from './browser.mjs';
import { startStandIn } from './stand-in.mjs';
import { Stop, build, files, install, main, root, run, say } from './workspace.mjs';

main(async () => {
  await install();
  const [dist, widgets] = await Promise.all([build(), build('gallery'), buildEmptyPage()]);
  const { chromium } = await import('@playwright/test');
  process.env.PORTAL_BROWSER = await findBrowser();
  const portal = await startStandIn({ dist, compressed: true });
  const gallery = await startStandIn({ dist: widgets });
  const empty = await startStandIn({ dist: join(root, '.angular/empty'), compressed: true });
  const { default: tests } = await import('../playwright.config.ts');
  const browser = await chromium.launch(tests.use.launchOptions);

  const fresh = async (work) => {
    const context = await browser.newContext();
    return work(await context.newPage()).finally(() => context.close());
  };
  for (const { name, measure } of await figures()) {
    say(`\n${name}`);
    for (const { what, unit, portal: ours, other } of await measure({ portal, gallery, empty, browser, fresh })) {
      const value = (number) => `${Math.round(number)} ${unit}`.padStart(10);
      say(`  ${what.padEnd(40)}${value(ours)}${value(other)}${(ours / other).toFixed(2).padStart(8)} ×`);
    }
  }
  await Promise.all([browser.close(), portal.close(), gallery.close(), empty.close()]);
});

async function buildEmptyPage() {
  const angular = join(root, 'node_modules/@angular/cli/bin/ng.js');
  const result = await run(process.execPath, [angular, 'build'], { folder: join(root, 'bench/empty') });
  if (!result.ok) throw new Stop(`${result.output}\n\nThe empty page could not be built; see above.`);
}

/** All files of bench/, or those that the arguments name. */
async function figures() {
  const wanted = process.argv.slice(2);
  const paths = files(join(root, 'bench')).filter((path) => path.endsWith('.ts') && !path.includes('empty'));
  const chosen = paths.filter((path) => !wanted.length || wanted.some((name) => basename(path).includes(name)));
  const modules = await Promise.all(chosen.map((path) => import(pathToFileURL(path))));
  return modules.filter(({ measure }) => measure);
}

// npm run bench: measures the portal's speed, and compares each value with another one from the same run. Each figure has a
// goal. A missed goal is shown, but it isn't an error.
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
    // The figures are read from the browser's list of requests. By default that list is too short for all files of a page.
    await context.addInitScript(() => performance.setResourceTimingBufferSize(5000));
    return work(await context.newPage()).finally(() => context.close());
  };
  for (const { name, measure } of await figures()) {
    say(`\n${name}`);
    try {
      (await measure({ portal, gallery, empty, browser, fresh })).forEach((figure) => say(lineOf(figure)));
    } catch (error) {
      process.exitCode = 1;
      say(`  could not be measured: ${error.stack}`);
    }
  }
  await Promise.all([browser.close(), portal.close(), gallery.close(), empty.close()]);
});

/** The line printed for a figure: "✔ 1,000 rows drawn    67 ms    512 ms   0.13 ×   at most 0.25 ×". */
function lineOf({ what, unit, portal: ours, other, goal }) {
  const value = (number) => `${Math.round(number)} ${unit}`.padStart(10);
  const ratio = ours / other;
  const good = 'ratio' in goal ? ratio <= goal.ratio : ours <= goal.value;
  const most = 'ratio' in goal ? `${goal.ratio} ×` : `${goal.value} ${unit}`.trim();
  return `  ${good ? '✔' : '✖'} ${what.padEnd(62)}${value(ours)}${value(other)}${ratio.toFixed(2).padStart(8)} ×   at most ${most}`;
}

async function buildEmptyPage() {
  const angular = join(root, 'node_modules/@angular/cli/bin/ng.js');
  const result = await run(process.execPath, [angular, 'build'], { folder: join(root, 'bench/empty') });
  if (!result.ok) throw new Stop(`${result.output}\n\nThe empty page could not be built; see above.`);
}

/** Loads all files of bench/, or only those that the command's arguments name. */
async function figures() {
  const wanted = process.argv.slice(2);
  const paths = files(join(root, 'bench')).filter((path) => path.endsWith('.ts') && !path.includes('empty'));
  const chosen = paths.filter((path) => !wanted.length || wanted.some((name) => basename(path).includes(name)));
  const modules = await Promise.all(chosen.map((path) => import(pathToFileURL(path))));
  return modules.filter(({ measure }) => measure);
}

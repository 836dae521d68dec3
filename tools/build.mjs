// npm run build: builds the portal, and writes the time of the build into it. Further arguments go to Angular's build.
import { join } from 'node:path';
import { main, root, run } from './workspace.mjs';

main(async () => {
  const angular = join(root, 'node_modules/@angular/cli/bin/ng.js');
  const moment = `BUILT_AT="${new Date().toISOString()}"`;
  const options = ['build', '--define', moment, ...process.argv.slice(2)];
  const { ok } = await run(process.execPath, [angular, ...options], { show: true });
  process.exitCode = ok ? 0 : 1;
});

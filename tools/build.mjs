// npm run build: builds the pages, with the moment of the build written into them. Arguments go to Angular.
import { join } from 'node:path';
import { main, root, run } from './workspace.mjs';

main(async () => {
  const angular = join(root, 'node_modules/@angular/cli/bin/ng.js');
  const moment = `BUILT_AT="${new Date().toISOString()}"`;
  const options = ['build', '--define', moment, ...process.argv.slice(2)];
  const { ok } = await run(process.execPath, [angular, ...options], { show: true });
  process.exitCode = ok ? 0 : 1;
});

// npm run dev: the portal with sample data; each saved source file is seen in the browser at once.
import { spawn } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { introduce, startStandIn } from './stand-in.mjs';
import { freePort, install, main, root } from './workspace.mjs';

const ofBackend = ['/api', '/oauth2', '/chat', '/environment.json', '/__stand-in'];

main(async () => {
  await install();
  const port = await freePort(Number(process.env.PORT) || 4200);
  const standIn = await startStandIn({ port: 0 });
  introduce(standIn);

  const proxy = join(root, '.angular/proxy.json');
  mkdirSync(join(root, '.angular'), { recursive: true });
  writeFileSync(proxy, JSON.stringify(Object.fromEntries(ofBackend.map((path) => [path, { target: standIn.url }]))));
  const angular = join(root, 'node_modules/@angular/cli/bin/ng.js');
  const options = ['--port', String(port), '--proxy-config', proxy];
  const server = spawn(process.execPath, [angular, 'serve', ...options], { cwd: root, stdio: 'inherit' });
  server.on('exit', (code) => process.exit(code ?? 0));
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => server.kill());
});

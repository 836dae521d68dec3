// npm run dev: runs the portal with sample data. When a source file is saved, the browser shows the change at once.
import { spawn } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { introduce, startStandIn } from './stand-in.mjs';
import { freePort, install, main, root } from './workspace.mjs';

main(async () => {
  await install();
  const port = await freePort(Number(process.env.PORT) || 4200);
  const standIn = await startStandIn({ host: 'localhost' });
  introduce(standIn);

  const folder = join(root, '.angular/dev');
  mkdirSync(folder, { recursive: true });
  const write = (name, content) => writeFileSync(join(folder, name), JSON.stringify(content));
  const proxied = ['/api', '/oauth2', '/chat', '/samples', '/__stand-in'].map((path) => [
    path,
    { target: standIn.url },
  ]);
  write('proxy.json', Object.fromEntries(proxied));
  // The page sends its requests to its own address. The development server passes them on to the stand-in backend.
  const environment = await fetch(`${standIn.url}/environment.json`).then((answer) => answer.json());
  write('environment.json', { ...environment, api_url: '', access_url: '' });

  const angular = join(root, 'node_modules/@angular/cli/bin/ng.js');
  const options = ['--port', String(port), '--proxy-config', join(folder, 'proxy.json')];
  const server = spawn(process.execPath, [angular, 'serve', ...options], { cwd: root, stdio: 'inherit' });
  server.on('exit', (code) => process.exit(code ?? 0));
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => server.kill());
});

import { parseArgs } from 'node:util';
import { startStandIn } from './server';

const { values } = parseArgs({
  options: { port: { type: 'string' }, dist: { type: 'string' }, seed: { type: 'string' } },
});
const { url, people } = await startStandIn({
  port: Number(values.port ?? 4200),
  dist: values.dist,
  seed: Number(values.seed ?? 1),
});

console.log(`The portal with its stand-in backend runs at ${url}\n\nSign in as:`);
for (const { login, password, may } of people) console.log(`  ${login.padEnd(8)} ${password.padEnd(14)} ${may}`);

// Runs the stand-in backend in this process. It is written in TypeScript, so the dependencies have to be installed before.
import { say } from './workspace.mjs';

export async function startStandIn(options) {
  const { register } = await import('tsx/esm/api');
  register();
  const standIn = await import('../stand-in/server.ts');
  return standIn.startStandIn(options);
}

export function introduce({ people }) {
  say('\nSign in with one of these names and passwords:');
  const width = (key) => Math.max(...people.map((person) => person[key].length)) + 2;
  for (const { login, password, may } of people) {
    say(`  ${login.padEnd(width('login'))}${password.padEnd(width('password'))}${may}`);
  }
}

// npm start: runs the portal with sample data. The machine needs nothing but Node.
import { introduce, startStandIn } from './stand-in.mjs';
import { build, freePort, install, main, say } from './workspace.mjs';

main(async () => {
  await install();
  const dist = await build();
  const port = await freePort(Number(process.env.PORT) || 4200);
  const standIn = await startStandIn({ port, host: 'localhost', dist });
  say(`\nThe portal runs at ${standIn.url}`);
  introduce(standIn);
  say('\nWhat you change is gone after a restart. Ctrl+C ends it.');
  for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit(0));
});

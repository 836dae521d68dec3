import { lag, lagBehind } from './lag';
import { keepPace } from './pace';
import { PageErrors } from './page-errors';
import { Portal } from './portal';
import { countCalls } from './waiting';

/** Opens a second browser window on the same backend, for somebody who works at the same time. */
export async function colleague(portal: Portal, who: Parameters<Portal['signIn']>[0]): Promise<Portal> {
  const context = await portal.page.context().browser()!.newContext();
  if (lag) await context.addInitScript(lagBehind, lag);
  await context.addInitScript(countCalls);
  portal.others.push(context);
  const page = await context.newPage();
  keepPace(page);
  const other = new Portal(page, portal.backend, portal.language, new PageErrors(context));
  await other.signIn(who);
  return other;
}

import { Register } from '@lists/register';
import { Assignment, AssignmentKind } from './assignment';

/**
 * The tabs for assignments beside the form of a stored record. Saving one of them closes the form, unless the form or another
 * tab holds unsaved work.
 */
export function assignmentTabs<F extends object, R extends object, E extends object>(
  register: Register<F, R, E>,
  kinds: readonly AssignmentKind[],
): Assignment[] {
  type Opening = ReturnType<typeof register.opening>;
  const host = {
    screen: register.list.screen,
    opening: register.opening,
    owner: (opening: object) => Number((opening as Opening)?.row?.[register.definition.key]),
    saved: (opening: object) => register.finish(opening as Opening, register.edited() || register.holdsUnsavedTab()),
    gone: (opening: object) => register.verify(opening as NonNullable<Opening>),
  };
  const tabs = kinds.map((kind) => new Assignment(kind, host));
  register.tabs.set(tabs);
  return tabs;
}

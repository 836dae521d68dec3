import { Route } from '@angular/router';
import { routePath } from '@core/addresses';

/** A list's definition, whatever its rows are. */
type Definition = (list: never) => object;

/**
 * The route of a screen that is a list and nothing else:
 *
 *     listRoute(ADDRESS.visits, () => import('./visits/visits').then((m) => m.visits))
 */
export function listRoute(address: string, load: () => Promise<Definition>): Route {
  let definition: Definition;
  return {
    path: routePath(address),
    loadComponent: async () => {
      const [loaded, { ListScreenComponent }] = await Promise.all([load(), import('./list-screen.component')]);
      definition = loaded;
      return ListScreenComponent;
    },
    data: { definition: () => definition },
  };
}

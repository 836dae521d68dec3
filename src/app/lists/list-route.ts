import { Type } from '@angular/core';
import { Route } from '@angular/router';
import { routePath } from '@core/addresses';

/**
 * The route of a screen that is described by its definition alone:
 *
 *     listRoute(ADDRESS.visits, () => import('./visits/visits').then((m) => m.visits))
 *
 * By default it is a list and nothing else. Another screen takes the definition from `data['definition']()` of its route.
 */
export function listRoute(address: string, load: () => Promise<object>, loadScreen = loadListScreen): Route {
  let definition: object;
  return {
    path: routePath(address),
    loadComponent: async () => {
      const [loaded, screen] = await Promise.all([load(), loadScreen()]);
      definition = loaded;
      return screen;
    },
    data: { definition: () => definition },
  };
}

const loadListScreen = (): Promise<Type<unknown>> =>
  import('./list-screen.component').then((m) => m.ListScreenComponent);

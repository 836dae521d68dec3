import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { beforeEach } from 'vitest';
import { AppEnvService } from '../environment/app-env.service';

const entityOf = ({ request }: TestRequest): string => decodeURIComponent(request.url.replace(/^.*?\/v1\/|\?.*$/g, ''));
/** Waits until pending promise callbacks have run. */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/**
 * For unit tests: a fake backend whose answers the test controls. A request is identified by the beginning of its entity's
 * name.
 */
export function fakeBackend() {
  let controller: HttpTestingController;
  let open: TestRequest[] = [];
  const waiting = () => (open = [...open, ...controller.match(() => true)].filter(({ cancelled }) => !cancelled));
  const take = (entity: string, method?: string): TestRequest => {
    const found = waiting().find(
      (each) => entityOf(each).startsWith(entity) && (!method || each.request.method === method),
    );
    if (!found) throw new Error(`Nobody asked for ${entity}; waiting are: ${open.map(entityOf)}`);
    open = open.filter((each) => each !== found);
    return found;
  };
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])] });
    TestBed.inject(AppEnvService).setConfiguration({ api_url: 'https://backend.example.com' });
    controller = TestBed.inject(HttpTestingController);
    open = [];
  });
  return {
    /** Runs code that needs `inject`, for example a constructor. */
    create: <T>(make: () => T): T => TestBed.runInInjectionContext(make),
    waiting: (): string[] => waiting().map(entityOf),
    /** Answers a request and returns it, so that the test can check what was sent. */
    async answer(entity: string, body: object | null, method?: string) {
      const found = take(entity, method);
      found.flush(body);
      await settle();
      return found.request;
    },
    /** Makes a request fail; without a status, the connection breaks. */
    async fail(entity: string, status = 0, method?: string): Promise<void> {
      take(entity, method).error(new ProgressEvent('error'), { status });
      await settle();
    },
  };
}

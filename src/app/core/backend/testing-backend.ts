import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { beforeEach } from 'vitest';
import { AppEnvService } from '../environment/app-env.service';

const entityOf = ({ request }: TestRequest): string => decodeURIComponent(request.url.replace(/^.*?\/v1\/|\?.*$/g, ''));
/** Lets the steps run that wait for an answer. */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/** For unit tests: a backend that answers when the test says so. Requests are named by the beginning of their entity. */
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
    /** Makes something that injects. */
    create: <T>(make: () => T): T => TestBed.runInInjectionContext(make),
    waiting: (): string[] => waiting().map(entityOf),
    /** Gives the request that was answered. */
    async answer(entity: string, body: object | null, method?: string) {
      const found = take(entity, method);
      found.flush(body);
      await settle();
      return found.request;
    },
    /** Without a status the connection breaks. */
    async fail(entity: string, status = 0, method?: string): Promise<void> {
      take(entity, method).error(new ProgressEvent('error'), { status });
      await settle();
    },
  };
}

/*
 * Calls closeWidget twice on one frame and expects a single save, which the closing flag ensures.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { AppService } from '@core/backend/app.service';
import { SaveQueue } from '../save-queue.service';
import { WidgetFrameComponent } from './widget-frame.component';

it('a panel whose Close is pressed twice before it is gone is closed once', () => {
  const saved: unknown[] = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: SaveQueue, useValue: { add: (save: unknown) => saved.push(save) } },
      { provide: AppService, useValue: { setActiveWidget: (id: number, shown: boolean) => [id, shown] } },
    ],
  });
  // Created without a template, so nothing sets the required input, and reading it would throw. A
  // plain function takes its place.
  const frame = TestBed.runInInjectionContext(() =>
    Object.assign(new WidgetFrameComponent(), { widget: () => ({ ZV_AppWidgetUser_ID: 7 }) }),
  );
  for (const _ of ['first', 'second']) frame['closeWidget']();
  expect(saved).toEqual([[7, false]]);
});

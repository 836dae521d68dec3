import { bare, filter } from '@core/backend/query';
import { Read } from '@core/backend/read';
import { isHandheld } from '@core/platform/device';
import { Page, pageClauses } from '@lists/page';
import { PeriodChoice } from '@lookups/closure/period-choice';

/**
 * Settings that all reports of one period share. The backend sends one page at a time, so a heading sorts only the rows of that
 * page.
 */
export const periodReport = (sizes: readonly number[] = [50, 100, 200, 500, 1000]) => ({
  searchWhileLoading: true,
  pages: { by: 'server' as const, hits: isHandheld() ? 100 : 200, sizes },
});

export const getPeriodPage =
  <A>(entity: string) =>
  ({ period }: PeriodChoice, page: Page): Read<A> => ({
    entity,
    query: filter(bare('PeriodId', period), pageClauses(page)),
  });

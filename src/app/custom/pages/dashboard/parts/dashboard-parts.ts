/*
 * Bundles what dashboard templates import, so that a component can list one constant in its
 * `imports`, and offers a formatter for amounts that is bound to a currency.
 */
import { inject } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FilterPanelComponent } from '@lists/filter-panel.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { FiguresComponent } from '@shared/table/figures.component';
import { DashboardPanelComponent } from './dashboard-panel.component';
import { Money } from './figures';
import { KeyFiguresComponent } from './key-figures.component';
import { MonthChartComponent } from './month-chart.component';

/** The components that the templates of all dashboards use. */
export const DASHBOARD_PARTS = [
  AlertPanelComponent,
  DashboardPanelComponent,
  FiguresComponent,
  FilterPanelComponent,
  KeyFiguresComponent,
  LoadingComponent,
  MonthChartComponent,
  PageTitleComponent,
  TranslatePipe,
] as const;

/**
 * Call this in an injection context, such as a field initialiser, because it uses `inject`. The
 * returned function may be called anywhere. It asks `currency` anew for each amount, so a later
 * change of currency applies without a new formatter. If the pipe returns null, the text is empty.
 */
export function injectMoney(currency: () => string): Money {
  const format = inject(CurrencyFormatPipe);
  return (amount, withSymbol) => format.transform(amount, currency(), withSymbol) ?? '';
}

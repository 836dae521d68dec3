/*
 * Shows a form with two text fields and asks the backend for hours once both are well formed.
 * `generate` stores the hints from `hintsFor` in a signal, which the form's rules read, and runs
 * the search only if there are none. `outcomeOf` then reduces the first row of the answer to
 * hours, a message or null.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { injectScreen } from '@core/screen/screen';
import { currentUserId } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { Search } from '@lists/search';
import { ActionsComponent } from '@shared/actions/actions.component';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { CurrencyFormatPipe } from '@shared/format/currency-format.pipe';
import { PageTitleComponent } from '@shared/page-title/page-title.component';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { getMetric, Hints, hintsFor, Inputs, METRIC, outcomeOf, start } from './metric';

/** Lets the backend calculate the hours for a ticket and a value. */
@Component({
  selector: 'metric-report',
  imports: [
    ActionsComponent,
    AlertPanelComponent,
    CurrencyFormatPipe,
    FormFieldsComponent,
    PageTitleComponent,
    TranslatePipe,
    WidgetDirective,
    WidgetHeaderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './metric-report.component.html',
})
export class MetricReportComponent {
  protected readonly screen = injectScreen();
  /**
   * What was wrong with the fields at the last click on Generate. The hints stay until the next click, even if the fields
   * change.
   */
  private readonly hints = signal<Hints>({});

  protected readonly form = new Form<Inputs>({
    start,
    fields: [
      { kind: 'text', of: 'ticket', id: 'ticket-filter', label: `${METRIC}.TICKET`, required: true },
      { kind: 'text', of: 'entry', id: 'entry-filter', label: `${METRIC}.ENTRY`, required: true },
    ],
    rules: (['ticket', 'entry'] as const).map((at) => () => {
      // The rule shows the stored hint and doesn't check the current value itself. Without a hint
      // for its field it returns undefined, which is no complaint.
      const message = this.hints()[at];
      return message && { at, message, atOnce: true };
    }),
  });

  protected readonly metric = new Search(this.screen, async (inputs: Inputs, ask) => {
    const { value } = await ask(getMetric(Number.parseInt(currentUserId() ?? '', 10), inputs));
    // A null answer and an empty array both count as no data. `outcomeOf` then gets undefined and
    // returns null.
    if (!value?.length) this.screen.tell('info', 'APP.MESSAGES.ERROR_NO_DATA');
    return outcomeOf(value?.[0]);
  });

  protected generate(): void {
    const inputs = this.form.values();
    // The old result has to go first: if the check below ends the method early, it would otherwise
    // stay beside the new hints.
    this.metric.clear();
    this.hints.set(hintsFor(inputs));
    // `hintsFor` sets a key only for a field with a problem, so an object without keys means that
    // both values can be sent.
    if (Object.keys(this.hints()).length) return;
    this.screen.clear();
    this.metric.run(inputs);
  }
}

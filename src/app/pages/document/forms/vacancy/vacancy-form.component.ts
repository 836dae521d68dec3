/*
 * Shows the vacancy form: the common rows, followed by a panel with a table for each group of
 * demands. The definition made by `vacancy` owns the state; the template reads each panel's
 * signals and hands changes back to it. A choice in the select goes through `take` to the panel's
 * `add`, and edits in the table go to `keep`.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { SelectComponent } from '@shared/select/select.component';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { RowPanelComponent } from '../row-table/row-panel.component';
import { RowColumn, RowTableComponent } from '../row-table/row-table.component';
import { vacancy } from './vacancy';
import { Demand, Demands } from './vacancy-profile';

const TEXT = 'REQUEST.INNER.JOB.COLLAPSE';

/**
 * A panel appears while a new document is created, or later if it has something stored. Without an
 * editable document `boxId` is null.
 */
@Component({
  selector: 'vacancyform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent, RowPanelComponent, RowTableComponent, SelectComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form-rows [document]="document">
      @for (panel of document.definition.demands; track panel) {
        @if (document.creating() || panel.stored()) {
          <row-panel
            [heading]="panel.title"
            [bodyId]="'collapse' + panel.id"
            [count]="panel.chosen().length"
            [(open)]="panel.open"
          >
            <row-table
              [columns]="columns"
              [rows]="panel.chosen()"
              [boxId]="document.editable() ? 'checkbox' + panel.id : null"
              [disabled]="panel.defaults.loading()"
              (rowsChange)="panel.keep($event)"
            >
              <tes-select
                #adder
                type="single"
                optionValue="code"
                optionDisplay="name"
                [id]="'add' + panel.id"
                [aria-label]="panel.title | translate"
                [data]="panel.available()"
                [loading]="panel.defaults.loading()"
                (modelChange)="take($event, adder, panel)"
                (untaken)="panel.unchosen.set($event)"
              />
              @if (document.message(panel.of); as text) {
                <div class="field-error" role="alert">{{ text }}</div>
              }
            </row-table>
          </row-panel>
        }
      }
    </form-rows>
  `,
})
export class VacancyFormComponent {
  private readonly injector = inject(Injector);

  /**
   * Created in a field initializer, which runs in Angular's injection context, so `inject` can be
   * called while the document is being set up.
   */
  protected readonly document = new DocumentForm(vacancy);
  /**
   * One array shared by all panels; its reference never changes, so the tables get no new input
   * when the view is checked.
   */
  protected readonly columns: RowColumn<Demand>[] = [
    { caption: `${TEXT}.NAME`, value: ({ name }) => name },
    { caption: `${TEXT}.DESCRIPTION`, value: ({ description }) => description, wideOnly: true },
    { caption: `${TEXT}.HELP`, value: ({ help }) => help, as: 'help', wideOnly: true },
  ];

  /**
   * Moves the selected option from the select to the table. This waits for the next rendering, because the select can only be
   * cleared after it has shown the choice.
   */
  protected take(code: unknown, select: SelectComponent, panel: Demands): void {
    // Holds on to the code, the select and the panel of this very choice until the rendering is
    // done.
    const move = () => {
      panel.add(code);
      select.clear();
    };
    // `take` runs as an event handler, outside an injection context, where `afterNextRender`
    // throws unless it is given an injector. The callback runs once per choice.
    afterNextRender(move, { injector: this.injector });
  }
}

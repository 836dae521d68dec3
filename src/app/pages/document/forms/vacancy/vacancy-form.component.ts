import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  linkedSignal,
  untracked,
} from '@angular/core';
import { TextKey } from '@core/texts/dictionaries';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { say } from '@forms/field-texts';
import { SelectComponent } from '@shared/select/select.component';
import { DocumentForm } from '../document-form';
import { EMBEDDED } from '../embedded-document';
import { FormRowsComponent } from '../form-rows.component';
import { RowPanelComponent } from '../row-table/row-panel.component';
import { RowColumn, RowTableComponent } from '../row-table/row-table.component';
import { vacancy } from './vacancy';
import { Demand, Demands } from './vacancy-profile';

const TEXT = 'REQUEST.INNER.JOB';

@Component({
  selector: 'vacancyform',
  hostDirectives: [EMBEDDED],
  imports: [FormRowsComponent, RowPanelComponent, RowTableComponent, SelectComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form-rows [document]="document">
      @for (panel of panels; track panel) {
        @if (panel.exists()) {
          <row-panel
            [heading]="panel.title"
            [bodyId]="'collapse' + panel.id"
            [count]="panel.rows().length"
            [(open)]="panel.open"
          >
            <row-table
              [columns]="columns"
              [rows]="panel.rows()"
              [boxId]="document.editable() ? 'checkbox' + panel.id : null"
              [disabled]="panel.loading()"
              (rowsChange)="panel.keep($event)"
            >
              <tes-select
                #adder
                type="single"
                optionValue="code"
                optionDisplay="name"
                [id]="panel.adder"
                [aria-label]="panel.title | translate"
                [data]="panel.available()"
                [loading]="panel.loading()"
                (modelChange)="take($event, adder, panel.add)"
                (untaken)="panel.unchosen.set($event)"
              />
              @if (panel.message(); as message) {
                <div class="field-error" role="alert">{{ message }}</div>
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
  private readonly texts = inject(TextsService);

  protected readonly document = new DocumentForm(vacancy);
  protected readonly panels = [
    this.panelOf(this.document.definition.skills, `${TEXT}.SKILLS`, 'Skills'),
    this.panelOf(this.document.definition.requirements, `${TEXT}.REQUIREMENTS`, 'Reqs'),
  ];
  protected readonly columns: RowColumn<Demand>[] = [
    { caption: `${TEXT}.COLLAPSE.NAME`, value: ({ name }) => name },
    { caption: `${TEXT}.COLLAPSE.DESCRIPTION`, value: ({ description }) => description, wideOnly: true },
    { caption: `${TEXT}.COLLAPSE.HELP`, value: ({ help }) => help, as: 'help', wideOnly: true },
  ];

  /**
   * Moves the selected option from the select to the table. This waits for the next rendering, because the select can only be
   * cleared after it has shown the choice.
   */
  protected take(code: unknown, select: SelectComponent, add: (code: unknown) => void): void {
    const move = () => {
      add(code);
      select.clear();
    };
    afterNextRender(move, { injector: this.injector });
  }

  private panelOf({ of, offered, defaults }: Demands, title: TextKey, id: string) {
    const { form, definition } = this.document;
    const panel = definition.panels[of];
    const rows = computed(() => form.values()[of]);
    const available = computed(() => offered.rows().filter(({ code }) => !rows().some((row) => row.code === code)));
    const keep = (kept: readonly Demand[]) => form.enter(of, kept);
    const add = (code: unknown) => {
      panel.unchosen.set('');
      keep([...rows(), ...available().filter((demand) => demand.code === Number(code))]);
    };
    const message = () => say(form.message(of), this.texts);
    // Determined when the record is loaded, so that the user can still add a row after he has removed the last one of a draft.
    const stored = linkedSignal({ source: form.generation, computation: () => untracked(rows).length > 0 });
    const exists = computed(() => this.document.creating() || stored());
    const { loading } = defaults;
    return { ...panel, title, id, rows, exists, available, keep, add, message, loading };
  }
}

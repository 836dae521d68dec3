/*
 * Turns one row and a detail definition into captioned groups of values. The title and the groups
 * are computed signals, so a new row, definition, column list or cell template works them out
 * again. Fields become drawn columns through the same helpers and cell component that the shared
 * table code offers, with 'detail' as the place where they are shown. The component changes no
 * state: the back button is only passed on as an output, and whoever holds the row decides what
 * follows.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, contentChildren, inject, input, output } from '@angular/core';
import { TextsService } from '@core/texts/texts.service';
import { isBlank } from '@shared/table/cell';
import { CellTexts } from '@shared/table/cell-texts.service';
import { drawColumns } from '@shared/table/drawing';
import { TableCellComponent } from '@shared/table/table-cell.component';
import { TableCellDirective, templatesOf } from '@shared/table/table-cell.directive';
import { Column, columnOf, shownColumns } from '@shared/table/table-column';
import { BackHeaderComponent } from './back-header.component';
import { Detail, DetailField } from './columns';

/** Shows the values of a row to read, with a back button. Content of the host element is shown below them. */
@Component({
  selector: 'list-detail',
  imports: [BackHeaderComponent, NgTemplateOutlet, TableCellComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <back-header [held]="held()" (back)="back.emit()">
      <ng-container ngProjectAs="[title]">{{ title() }}</ng-container>
    </back-header>
    <div class="groups" [class.abreast]="detail().abreast">
      @for (group of groups(); track group.source) {
        <section>
          @if (group.caption) {
            <h3>{{ group.caption }}</h3>
          }
          @if (group.fields.length) {
            <dl>
              @for (field of group.fields; track $index) {
                <dt>{{ field.column.caption }}</dt>
                <dd [class.long]="field.long" [class.no-value]="isBlank(field.content) && !field.column.template">
                  <tes-cell [row]="row()" [column]="field.column" [content]="field.content" />
                </dd>
              }
            </dl>
          }
          <ng-container *ngTemplateOutlet="group.template; context: { $implicit: row(), value: null }" />
        </section>
      }
    </div>
    <ng-content />
  `,
  styleUrl: './list-detail.component.scss',
})
export class ListDetailComponent<R extends object> {
  private readonly texts = inject(TextsService);
  private readonly cellTexts = inject(CellTexts);
  private readonly ownCells = contentChildren(TableCellDirective);

  readonly detail = input.required<Detail<R>>();
  readonly row = input.required<R>();
  /** The table's columns, so that the detail can refer to them by field. */
  readonly columns = input<readonly Column<R>[]>([]);
  /** Cell templates that a component around this one passes on from its own content. */
  readonly cells = input<readonly TableCellDirective[]>([]);
  /** Disables the back button while something is sent. */
  readonly held = input(false);
  readonly back = output<void>();

  /**
   * The template can reach only members of the class, so the imported function needs a field here.
   */
  protected readonly isBlank = isBlank;
  protected readonly title = computed(() => {
    const { title } = this.detail();
    if (typeof title === 'function') return title(this.row());
    // A title that isn't a function is a key of the row. Only null and undefined turn into an
    // empty text, so a value of 0 is shown as 0.
    return `${this.texts.translateLabel('SUPPORT.DISPLAYING')} ${this.row()[title] ?? ''}`;
  });

  protected readonly groups = computed(() => {
    // Templates handed on by a surrounding component and those written directly inside this
    // element go into one lookup.
    const [row, templates] = [this.row(), templatesOf([...this.cells(), ...this.ownCells()])];
    // A group without a `shown` rule gives undefined here and stays; only a rule that returns a
    // falsy value other than null or undefined drops it.
    const groups = this.detail().groups.filter(({ shown }) => shown?.(row) ?? true);
    return groups.map((source) => {
      // A string refers to one of the table's columns, so it needs `columns` to be passed in.
      // Anything else is a field description already.
      const named = source.fields?.map((field) =>
        typeof field === 'string' ? columnOf(this.columns(), field) : field,
      );
      // Keep this array as it is after this step: the drawn columns point back into it by `index`
      // to find `lines`. A group without fields gets an empty array here, and the template then
      // leaves out its list but still draws its template.
      const fields = shownColumns<DetailField<R>>(named ?? []);
      return {
        source,
        caption: this.cellTexts.caption(source.caption),
        template: templates.get(source.template ?? '') ?? null,
        fields: drawColumns(fields, templates, this.cellTexts).map((column) => ({
          column,
          content: this.cellTexts.content(column.source, row, 'detail'),
          long: !!fields[column.index].lines,
        })),
      };
    });
  });
}

import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HintDirective } from '../hint/hint.directive';
import { CellPartsComponent } from './cell-parts.component';
import { cellParts } from './cell';
import { cellHelp, DrawnColumn } from './drawn-column';
import { TableRow } from './table-column';

/** A cell that is more than text. */
@Component({
  selector: 'tes-cell',
  imports: [CellPartsComponent, HintDirective, NgTemplateOutlet, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (column().template; as template) {
      <ng-container [ngTemplateOutlet]="template" [ngTemplateOutletContext]="{ $implicit: row(), value: value() }" />
    } @else if (column().source.Type === 'checkbox') {
      <input
        #box
        type="checkbox"
        class="form-check-input"
        [checked]="ticked()"
        [attr.aria-label]="'CRUD.SELECT' | translate"
        (change)="tick.emit(box)"
      />
    } @else if (help(); as help) {
      <span
        class="explained"
        tabindex="0"
        [tesHint]="help.content"
        [hintTitle]="help.title ?? ('APP.INFO' | translate)"
        [placement]="help.side + ' auto'"
        ><ng-container [ngTemplateOutlet]="content"
      /></span>
    } @else {
      <ng-container [ngTemplateOutlet]="content" />
    }
    <ng-template #content>
      @if (column().source.Type === 'html') {
        <span [innerHTML]="value()"></span>
      } @else if (parts(); as parts) {
        <tes-cell-parts [parts]="parts" />
      } @else {
        {{ value() }}
      }
    </ng-template>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class TableCellComponent {
  readonly row = input.required<TableRow>();
  readonly column = input.required<DrawnColumn>();
  /** The row's `checked`, handed over by itself because rows change in place. */
  readonly ticked = input(false);
  /** The user has ticked or cleared the box. */
  readonly tick = output<HTMLInputElement>();

  protected readonly value = computed(() => this.row()[this.column().property]);
  protected readonly parts = computed(() => cellParts(this.value()));
  protected readonly help = computed(() => cellHelp(this.row(), this.column().property));
}

import { afterNextRender, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';
import { injectFormats } from './columns';
import { Detail, DetailField } from './definition';

/** A row's values to read, with a way back. What a screen puts inside stands below them. */
@Component({
  selector: 'list-detail',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <header>
      <button
        type="button"
        class="btn btn-secondary btn-sm"
        [attr.aria-label]="'APP.BACK' | translate"
        (click)="back.emit()"
      >
        <i class="fas fa-angle-left" aria-hidden="true"></i>
      </button>
      <h2>{{ 'SUPPORT.DISPLAYING' | translate }} {{ row()[detail().title] }}</h2>
    </header>
    @for (group of detail().groups; track group) {
      <section>
        @if (group.caption) {
          <h3>{{ group.caption | translate }}</h3>
        }
        <dl>
          @for (field of group.fields; track field) {
            <dt>{{ field.caption | translate }}</dt>
            <dd [class.long]="field.lines">{{ text(field) }}</dd>
          }
        </dl>
      </section>
    }
    <ng-content />
  `,
  styleUrl: './list-detail.component.scss',
})
export class ListDetailComponent<R extends object> {
  private readonly format = injectFormats();

  readonly detail = input.required<Detail<R>>();
  readonly row = input.required<R>();
  readonly back = output<void>();

  constructor() {
    afterNextRender(() => manualFocus('pagetitle'));
  }

  protected text({ field, type }: DetailField<R>): unknown {
    return this.format(this.row()[field], type, false);
  }
}

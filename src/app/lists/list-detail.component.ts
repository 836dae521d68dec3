import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from './back-header.component';
import { injectFormats } from './columns';
import { Detail, DetailField } from './definition';

/** A row's values to read, with a way back. What a screen puts inside stands below them. */
@Component({
  selector: 'list-detail',
  imports: [BackHeaderComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <back-header (back)="back.emit()">
      <ng-container ngProjectAs="[title]"
        >{{ 'SUPPORT.DISPLAYING' | translate }} {{ row()[detail().title] }}</ng-container
      >
    </back-header>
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

  protected text({ field, type }: DetailField<R>): unknown {
    return this.format(this.row()[field], type, false);
  }
}

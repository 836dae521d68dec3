import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { FilterPanel } from './filter-panel';

/** The filter panel of a list or a dashboard. What a screen puts inside stands between the fields and the buttons. */
@Component({
  selector: 'filter-panel',
  imports: [FormFieldsComponent, TranslatePipe, WidgetDirective, WidgetHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section widget [(collapsed)]="panel().collapsed">
      <tes-header />
      <form class="widget-body" novalidate (submit)="$event.preventDefault(); search()">
        <form-fields [form]="panel().form" [class.few]="(panel().form.definition.fields?.length ?? 3) < 3" />
        <ng-content />
        <div #actions id="searchDiv" class="actions">
          <!-- A button that is really disabled would lose the focus with each search. -->
          <button
            type="submit"
            class="btn btn-primary"
            [class.disabled]="!panel().ready()"
            [attr.aria-disabled]="!panel().ready()"
          >
            {{ 'APP.SEARCH' | translate }}
          </button>
          <button type="button" class="btn btn-secondary" (click)="panel().clear()">
            {{ 'APP.CLEAR' | translate }}
          </button>
        </div>
      </form>
    </section>
  `,
  styles: `
    form-fields {
      --zv-field-width: 13rem;
    }

    // One or two fields have room for longer texts.
    .few {
      --zv-field-width: 18rem;
    }

    .actions {
      display: flex;
      gap: var(--zv-space-2);
      margin-top: var(--zv-space-4);

      // As the buttons that end a form.
      @media (width < 36rem) {
        .btn {
          flex: 1 1 auto;
          min-height: 2.75rem;
        }
      }
    }
  `,
})
export class FilterPanelComponent<F extends object> {
  readonly panel = input.required<FilterPanel<F>>();

  private readonly actions = viewChild.required<ElementRef<HTMLElement>>('actions');
  /** The user's search has neither an answer nor failed yet. */
  private searching = false;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      // On a phone the field may be far from the button that was pressed.
      if (this.panel().refusals()) host.querySelector(':has(> .field-error)')?.scrollIntoView({ block: 'nearest' });
    });
    afterRenderEffect(() => {
      const loading = this.panel().target.loading();
      if (this.searching) untracked(() => this.showResult());
      this.searching &&= loading;
    });
  }

  protected search(): void {
    const { target } = this.panel();
    this.panel().search();
    this.searching = target.loading();
  }

  /**
   * On a phone the result begins below a long panel, out of sight. The loading sign comes into view first, and the result once
   * it has made the page long enough; a message instead of it shows itself.
   */
  private showResult(): void {
    const { screen } = this.panel();
    if (screen.isMobile() && !screen.hasMessages()) this.actions().nativeElement.scrollIntoView();
  }
}

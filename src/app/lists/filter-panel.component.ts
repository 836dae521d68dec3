import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { WidgetDirective } from '@shared/widget/widget.directive';
import { WidgetHeaderComponent } from '@shared/widget/widget-header.component';
import { FilterPanel } from './filter-panel';

/** The filter panel of a list or a dashboard. Content of the host element is shown between the fields and the buttons. */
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
          <!-- Not "disabled", because the button would then lose the focus with each search. -->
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

    // With only one or two fields there is room to make them wider.
    .few {
      --zv-field-width: 18rem;
    }

    .actions {
      display: flex;
      gap: var(--zv-space-2);
      margin-top: var(--zv-space-4);

      // The press that ends the entry of the last required date counts already.
      .disabled {
        pointer-events: auto;
        cursor: default;
      }

      // Fills the width on a phone, like the buttons at the end of a form.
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
  /** Whether a search that the user has started is still under way. */
  private searching = false;

  constructor() {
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
   * On a phone the result begins out of sight, below a long panel. So this scrolls to the loading sign first, and to the result
   * when that has made the page long enough.
   */
  private showResult(): void {
    if (this.panel().screen.isMobile()) this.actions().nativeElement.scrollIntoView();
  }
}

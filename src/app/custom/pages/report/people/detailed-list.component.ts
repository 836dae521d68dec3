/*
 * Shows a list whose definition comes from the route's data, with a tick box in its toolbar. The
 * box writes to the `ticked` signal of that same definition, so whatever in the definition reads
 * the signal follows the box without a new request from this component.
 */
import { ChangeDetectionStrategy, Component, inject, WritableSignal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { ListDefinition } from '@lists/definition';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';

export interface DetailedList<F extends object, R extends object, A> extends ListDefinition<F, R, A> {
  /**
   * `offered` is called in the template, so the box comes and goes with the signals that it reads.
   */
  details: { label: TextKey; ticked: WritableSignal<boolean>; offered: () => boolean };
}

/** A list whose toolbar has a tick box that shows more of the data that is already loaded. */
@Component({
  selector: 'detailed-list',
  imports: [LIST_PARTS, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    <list-result [list]="list">
      @if (details.offered()) {
        <div toolbar>
          <input
            #box
            type="checkbox"
            id="showDetailsCheck"
            name="showDetailsCheck"
            class="form-check-input"
            [checked]="details.ticked()"
            (change)="details.ticked.set(box.checked)"
          />
          <label for="showDetailsCheck">{{ details.label | translate }}</label>
        </div>
      }
    </list-result>
  `,
  styles: `
    div {
      display: flex;
      align-items: center;
      align-self: center;
      gap: var(--zv-space-2);
    }

    input,
    label {
      margin: 0;
    }
  `,
})
export class DetailedListComponent {
  /**
   * The route's data holds a function that returns the definition. It is called once, while the
   * component is being created, so later changes to the route's data don't replace the list.
   */
  protected readonly list = new List<object, object, unknown>(inject(ActivatedRoute).snapshot.data['definition']());
  /**
   * Has to follow `list`, as fields are initialized in order. The cast isn't checked at run time:
   * a route to this screen must supply a definition with `details`, or the template has nothing to
   * call.
   */
  protected readonly details = (this.list.definition as DetailedList<object, object, unknown>).details;
}

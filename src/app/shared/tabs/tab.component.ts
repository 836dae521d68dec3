import { ChangeDetectionStrategy, Component, computed, inject, input, output, Signal } from '@angular/core';
import { elementId } from '../element-id';

/** What a `tes-tab` needs to know from the `tes-tabs` around it. */
export abstract class TabStrip {
  abstract readonly shown: Signal<TabComponent | undefined>;
  abstract readonly hasStrip: Signal<boolean>;
}

/** A pane of `tes-tabs`. While another is shown it is only hidden, so that it keeps what was typed. */
@Component({
  selector: 'tes-tab',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[id]': 'id()',
    '[attr.role]': "strip.hasStrip() ? 'tabpanel' : null",
    '[attr.aria-labelledby]': "strip.hasStrip() ? id() + '-tab' : null",
    '[hidden]': '!shown()',
  },
  template: '<ng-content />',
  styles: ':host { display: block; }',
})
export class TabComponent {
  /** Name of the tab, to be used in `active` of `tes-tabs`. */
  readonly name = input('');
  /** The tab's text, or the key of one. */
  readonly label = input.required<string>();
  readonly id = input(elementId('tes-tab-'));
  /** Marks the tab, because something in it isn't saved. */
  readonly unsaved = input(false);
  /** Emits when the user clicks the tab, even if it is already shown. */
  readonly chosen = output<void>();

  protected readonly strip = inject(TabStrip);
  protected readonly shown: Signal<boolean> = computed(() => this.strip.shown() === this);
}

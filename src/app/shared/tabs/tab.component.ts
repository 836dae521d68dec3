import { ChangeDetectionStrategy, Component, computed, inject, input, output, Signal } from '@angular/core';
import { elementId } from '../element-id';

/** What a pane asks of the tabs around it. */
export abstract class TabStrip {
  abstract readonly shown: Signal<TabComponent | undefined>;
  abstract readonly hasStrip: Signal<boolean>;
}

/** A pane of `tes-tabs`. Its content stays in place, unseen, while another is shown, so that it keeps what was typed. */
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
  /** What `active` of the tabs calls it. */
  readonly name = input('');
  /** A key or a text. */
  readonly label = input.required<string>();
  readonly id = input(elementId('tes-tab-'));
  /** The user has chosen this tab, also when it was shown already. */
  readonly chosen = output<void>();

  protected readonly strip = inject(TabStrip);
  protected readonly shown: Signal<boolean> = computed(() => this.strip.shown() === this);
}

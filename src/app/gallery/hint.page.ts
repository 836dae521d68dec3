/*
 * Shows the hint directive on buttons with a title, a chosen side, a long text and a null text,
 * and a question mark with a text of its own. The page keeps no changing state. The long text
 * comes from the class, the other texts stand in the template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HelpMarkComponent } from '@shared/hint/help-mark.component';
import { HintDirective } from '@shared/hint/hint.directive';
import { GalleryStateComponent } from './state.component';

@Component({
  imports: [GalleryStateComponent, HelpMarkComponent, HintDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>Help text</h1>
    <gallery-state name="With a title">
      <button type="button" class="btn btn-primary" tesHint="Refresh the current page." hintTitle="Refresh">
        Refresh
      </button>
    </gallery-state>
    <gallery-state name="At a side">
      <button type="button" class="btn btn-primary" tesHint="It stays on the right." placement="right">Right</button>
    </gallery-state>
    <gallery-state name="Long text">
      <button type="button" class="btn btn-primary" [tesHint]="long">What counts</button>
    </gallery-state>
    <gallery-state name="Question mark"><help-mark text="It does nothing else." /></gallery-state>
    <gallery-state name="Without a text">
      <button type="button" class="btn btn-primary" [tesHint]="null">Nothing opens</button>
    </gallery-state>
  `,
})
export default class HintPage {
  /**
   * The sentence ends in a blank, so that its four copies do not run into each other.
   */
  protected readonly long = 'Hours count from the day on which the contract begins, not from the first ticket. '.repeat(
    4,
  );
}

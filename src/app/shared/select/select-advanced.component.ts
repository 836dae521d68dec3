import { ChangeDetectionStrategy, Component, effect, input, linkedSignal, untracked, viewChild } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { elementId } from '../element-id';
import { LoadingComponent } from '../loading/loading.component';
import { ModalComponent } from '../modal/modal.component';
import { hasLeft } from './has-left';
import type { SelectComponent } from './select.component';

/**
 * The type "advanced" of `tes-select`, for lists that are too long to be loaded: the user types a text, which the screen looks
 * up, or chooses in a dialog.
 */
@Component({
  selector: 'tes-select-advanced',
  imports: [LoadingComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './select-advanced.component.html',
})
export class SelectAdvancedComponent {
  readonly field = input.required<SelectComponent>();

  protected readonly modal = viewChild.required(ModalComponent);
  protected readonly modalId = elementId('advanced-select-modal-');
  protected readonly text = linkedSignal<string>(() => this.field().selected() || '');
  /** Whether a text was typed that hasn't been looked up yet. */
  private fresh = false;

  constructor() {
    effect(() => {
      const { open } = this.field().dialog();
      untracked(() => (open ? this.modal().show() : this.modal().hide()));
    });
    let wasOpen = false;
    effect(() => {
      const open = this.modal().open();
      // If the dialog is closed without a choice, the field shows its previous value again.
      if (wasOpen && !open) untracked(() => this.field().restore());
      wasOpen = open;
    });
  }

  protected typed(text: string): void {
    this.text.set(text);
    this.fresh = !!text.trim() && text !== this.field().selected();
    if (!text.trim()) this.field().choose(false);
  }

  protected left(event: FocusEvent): void {
    if (this.fresh && hasLeft(event)) this.look();
  }

  protected look(): void {
    this.fresh = false;
    this.field().choose(this.text().trim() || undefined);
  }
}

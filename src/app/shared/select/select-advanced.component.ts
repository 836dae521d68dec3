import { ChangeDetectionStrategy, Component, effect, input, linkedSignal, untracked, viewChild } from '@angular/core';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { Subject } from 'rxjs';
import { elementId } from '../element-id';
import { LoadingComponent } from '../loading/loading.component';
import { ModalComponent } from '../modal/modal.component';
import { SelectField } from './select-field';

/** Leaving the field this soon after a key says nothing: that key, Enter above all, has said it. */
const KEY_SPEAKS_FOR = 100;

/** The kind of `tes-select` for lists that are too long to offer: a text that the screen looks up, and a dialog for it. */
@Component({
  selector: 'tes-select-advanced',
  imports: [LoadingComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './select-advanced.component.html',
})
export class SelectAdvancedComponent {
  readonly field = input.required<SelectField>();
  /** A new object opens or closes the dialog, also when the user did the opposite since the last one. */
  readonly dialog = input.required<{ open: boolean }>();
  readonly confirmed = input.required<Subject<void>>();

  protected readonly modal = viewChild.required(ModalComponent);
  protected readonly modalId = elementId('advanced-select-modal-');
  protected readonly text = linkedSignal<string>(() => this.field().selected() || '');
  private lastKey = 0;
  /** The dialog gives the focus back to the field. If leaving it opened the dialog again, nobody could get past. */
  private backFromDialog = false;

  constructor() {
    effect(() => {
      const { open } = this.dialog();
      this.backFromDialog ||= open;
      untracked(() => (open ? this.modal().show() : this.modal().hide()));
    });
  }

  protected typed(text: string): void {
    this.text.set(text);
    this.backFromDialog = false;
    if (!text.trim()) this.field().choose(false);
  }

  protected pressed(event: KeyboardEvent): void {
    if (event.key !== 'Enter' && event.key.length > 1) return;
    this.lastKey = event.timeStamp;
    if (event.key !== 'Enter') return;
    event.preventDefault();
    this.look();
  }

  protected left(event: Event): void {
    if (this.modal().visible()) return;
    if (event.timeStamp - this.lastKey > KEY_SPEAKS_FOR && !this.backFromDialog) this.look();
    this.backFromDialog = false;
  }

  protected look(): void {
    this.field().choose(this.text().trim() ? this.text() : undefined);
  }
}

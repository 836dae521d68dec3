import {
  afterNextRender,
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { UnsentForms } from '@core/screen/unsent';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { focusAgain, manualFocus } from '@core/values/page';

/**
 * The line above a record that is shown instead of its list: a back button, the title, and what can be done with the record.
 */
@Component({
  selector: 'back-header',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="btn btn-secondary btn-sm"
      [attr.aria-label]="'APP.BACK' | translate"
      [disabled]="held()"
      (click)="leave()"
    >
      <i class="fas fa-angle-left" aria-hidden="true"></i>
    </button>
    <h2 id="record-title"><ng-content select="[title]" /></h2>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--zv-space-3);
      margin-bottom: var(--zv-space-3);
    }

    h2 {
      margin: 0;
    }
  `,
})
export class BackHeaderComponent {
  /** Disables the back button while a save is under way, so that the user sees how it ends. */
  readonly held = input(false);
  readonly back = output<void>();

  private readonly app = inject(ApplicationRef);
  private readonly unsent = inject(UnsentForms);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The row from which the record was opened. It gets the focus again when the user goes back. */
  private readonly opener = document.activeElement as HTMLElement | null;
  private readonly openerTop = this.opener?.getBoundingClientRect().top ?? 0;

  constructor() {
    afterNextRender(() => this.begin());
  }

  /**
   * Moves the focus to the title, so that screen readers and the keyboard continue there. Call it again when another record
   * takes the place of this one.
   */
  begin(): void {
    manualFocus('record-title');
    // An open filter panel above the record fills much of the window, on a phone all of it.
    if (this.element.getBoundingClientRect().top > window.innerHeight / 3) this.element.scrollIntoView();
  }

  protected leave(): void {
    this.unsent.leave(() => {
      this.back.emit();
      // This component is destroyed by then, so the callback needs an injector that outlives it.
      afterNextRender(() => this.returnToOpener(), { injector: this.app.injector });
    });
  }

  private returnToOpener(): void {
    if (this.opener && this.opener !== document.body) focusAgain(this.opener, this.openerTop);
  }
}

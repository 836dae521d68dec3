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
import { TranslatePipe } from '@core/texts/translate.pipe';
import { manualFocus } from '@core/values/page';
import { UnsentForms } from '@shared/unsent/unsent';

/** The line above a record that stands in place of its list: the way back, the title, and what can be done with the record. */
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
  /** Disables Back while a save is under way, so that the user sees how it ends. */
  readonly held = input(false);
  readonly back = output<void>();

  private readonly app = inject(ApplicationRef);
  private readonly unsent = inject(UnsentForms);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The row that opened the record, where one goes on after it. */
  private readonly opener = document.activeElement as HTMLElement | null;

  constructor() {
    afterNextRender(() => this.begin());
  }

  /** Readers and keys go on where the record begins, also when another one has taken its place. */
  begin(): void {
    manualFocus('record-title');
    // An open filter panel fills a good part of the window, on a phone all of it.
    if (this.element.getBoundingClientRect().top > window.innerHeight / 3) this.element.scrollIntoView();
  }

  protected leave(): void {
    this.unsent.leave(() => {
      this.back.emit();
      // This line is gone by then.
      afterNextRender(() => this.opener?.focus(), { injector: this.app.injector });
    });
  }
}

import { CdkTrapFocus } from '@angular/cdk/a11y';
import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { holdUnsent, UnsentForms } from '@core/screen/unsent';
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { elementId } from '../element-id';

const FADES_IN_AFTER = 100;
const GONE_AFTER = 300;

/**
 * A dialog. The screen calls `show()` and `hide()` on a reference to it. Its content goes into elements with the classes
 * `tes-modal-header`, `tes-modal-body` and `tes-modal-footer`:
 *
 *     <tes-modal #details title="APP.INFO">
 *       <div class="tes-modal-body">…</div>
 *     </tes-modal>
 */
@Component({
  selector: 'tes-modal',
  imports: [CdkTrapFocus, TranslateAnyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[id]': 'modalID()',
    '[attr.title]': 'null',
    // Listens on the window, so that an open list or calendar inside the dialog can handle Escape first.
    '(window:keydown.escape)': 'onEscapePressed($event)',
  },
  templateUrl: './modal.component.html',
})
export class ModalComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly forms = inject(UnsentForms);
  private readonly generatedId = elementId('tes-modal-');

  readonly id = input<string | null>();
  /** Title of the dialog. Screen readers use it even if the screen draws its own header. */
  readonly title = input<string | null>();
  readonly size = input<'' | 'lg' | 'sm' | (string & {})>('');
  readonly class = input('');
  readonly dismissable = input(true, { transform: booleanAttribute });
  readonly ignoreBackdropClick = input(false, { transform: booleanAttribute });
  readonly ignoreEscape = input(false, { transform: booleanAttribute });
  /** Whether a form in the dialog holds something unsent. The user is then asked before he closes it. */
  readonly unsent = input(false);

  private readonly displayed = signal(false);
  private readonly faded = signal(false);
  private readonly wanted = signal(false);
  /** Whether the dialog is open; false as soon as it starts to fade out. */
  readonly open = this.wanted.asReadonly();
  /** Whether the dialog is displayed, including while it fades. */
  readonly visible = this.displayed.asReadonly();
  /** Whether the dialog has faded in. */
  readonly visibleAnimate = this.faded.asReadonly();
  protected readonly modalID = computed(() => this.id() || this.generatedId);

  private wait?: ReturnType<typeof setTimeout>;
  private pressedOn?: EventTarget | null;
  private readonly trap = viewChild(CdkTrapFocus);
  /** The element that had the focus before the dialog was opened. */
  private opener: HTMLElement | null = null;

  constructor() {
    // In this order, the question of `UnsentForms` doesn't depend on whether its own dialog is open.
    holdUnsent(() => this.unsent() && this.open());
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.wait);
      this.returnFocus();
      // The element may have been moved to the end of the body, where Angular doesn't remove it together with the screen.
      this.host.remove();
    });
    afterRenderEffect(() => {
      const [wanted, trap] = [this.wanted(), this.trap()];
      untracked(() => (wanted && trap ? this.takeFocus(trap) : this.returnFocus()));
    });
  }

  show(): void {
    clearTimeout(this.wait);
    // Moved to the body, where no surrounding element can cut it off or cover it.
    if (!this.displayed()) document.body.append(this.host);
    this.wanted.set(true);
    this.displayed.set(true);
    this.wait = setTimeout(() => this.faded.set(true), FADES_IN_AFTER);
  }

  hide(): void {
    clearTimeout(this.wait);
    this.wanted.set(false);
    this.faded.set(false);
    this.wait = setTimeout(() => this.displayed.set(false), GONE_AFTER);
  }

  /** Closes the dialog on the user's wish. */
  close(): void {
    this.forms.leave(
      () => this.hide(),
      () => (this.unsent() ? ['APP.UNSENT'] : []),
    );
  }

  private takeFocus({ focusTrap }: CdkTrapFocus): void {
    if (!this.host.contains(document.activeElement)) this.opener = document.activeElement as HTMLElement | null;
    focusTrap.focusInitialElement();
  }

  /** Called as soon as the dialog closes, not when it has faded out: by then the user may be typing in another field. */
  private returnFocus(): void {
    const { activeElement } = document;
    if (activeElement === document.body || this.host.contains(activeElement))
      this.opener?.focus({ preventScroll: true });
    this.opener = null;
  }

  protected pressed(event: Event): void {
    this.pressedOn = event.target;
  }

  /**
   * Closes the dialog by a click on the backdrop. The click must also have begun there, because selecting text in the dialog
   * may end on the backdrop.
   */
  protected onContainerClicked(event: Event): void {
    const onBackdrop = event.target === event.currentTarget && this.pressedOn === event.target;
    if (onBackdrop && !this.ignoreBackdropClick()) this.close();
  }

  /** Only the topmost dialog reacts, which is the last one in the body. */
  protected onEscapePressed(event: Event): void {
    const topmost = [...document.querySelectorAll('tes-modal > .modal')].at(-1)?.parentElement === this.host;
    if (topmost && !this.ignoreEscape() && !event.defaultPrevented) this.close();
  }
}

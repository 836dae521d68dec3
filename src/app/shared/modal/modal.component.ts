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
import { TranslateAnyPipe } from '@core/texts/translate.pipe';
import { elementId } from '../element-id';

const FADES_IN_AFTER = 100;
const GONE_AFTER = 300;

/**
 * A dialog. The screen keeps a reference, calls `show()` and `hide()`, and fills the regions `tes-modal-header`,
 * `tes-modal-body` and `tes-modal-footer`:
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
    // On the window, so that a list or calendar that is open in the dialog has taken its Escape before.
    '(window:keydown.escape)': 'onEscapePressed($event)',
  },
  templateUrl: './modal.component.html',
})
export class ModalComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly generatedId = elementId('tes-modal-');

  readonly id = input<string | null>();
  /** Also names the dialog for screen readers when the screen draws a header of its own. */
  readonly title = input<string | null>();
  readonly size = input<'' | 'lg' | 'sm' | (string & {})>('');
  readonly class = input('');
  readonly dismissable = input(true, { transform: booleanAttribute });
  readonly ignoreBackdropClick = input(false, { transform: booleanAttribute });
  readonly ignoreEscape = input(false, { transform: booleanAttribute });

  private readonly displayed = signal(false);
  private readonly faded = signal(false);
  private readonly wanted = signal(false);
  /** From `show` to `hide`, without the time that fading takes. */
  readonly open = this.wanted.asReadonly();
  /** The dialog is displayed. */
  readonly visible = this.displayed.asReadonly();
  /** The dialog is faded in. */
  readonly visibleAnimate = this.faded.asReadonly();
  protected readonly modalID = computed(() => this.id() || this.generatedId);

  private wait?: ReturnType<typeof setTimeout>;
  private pressedOn?: EventTarget | null;
  private readonly trap = viewChild(CdkTrapFocus);
  /** Had the focus before the dialog took it. */
  private opener: HTMLElement | null = null;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(this.wait);
      this.returnFocus();
      // It may stand at the end of the body, where the screen's own removal does not reach it.
      this.host.remove();
    });
    afterRenderEffect(() => {
      const [wanted, trap] = [this.wanted(), this.trap()];
      untracked(() => (wanted && trap ? this.takeFocus(trap) : this.returnFocus()));
    });
  }

  show(): void {
    clearTimeout(this.wait);
    // Nothing around the screen's place can cut it off or lie over it there.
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

  private takeFocus({ focusTrap }: CdkTrapFocus): void {
    if (!this.host.contains(document.activeElement)) this.opener = document.activeElement as HTMLElement | null;
    focusTrap.focusInitialElement();
  }

  /** While the dialog still fades: once it is gone, the user may be typing in another field. */
  private returnFocus(): void {
    const { activeElement } = document;
    if (activeElement === document.body || this.host.contains(activeElement)) this.opener?.focus();
    this.opener = null;
  }

  protected pressed(event: Event): void {
    this.pressedOn = event.target;
  }

  /** Only a click that began on the backdrop: selecting a text may end there. */
  protected onContainerClicked(event: Event): void {
    const onBackdrop = event.target === event.currentTarget && this.pressedOn === event.target;
    if (onBackdrop && !this.ignoreBackdropClick()) this.hide();
  }

  protected onEscapePressed(event: Event): void {
    if (this.displayed() && !this.ignoreEscape() && !event.defaultPrevented) this.hide();
  }
}

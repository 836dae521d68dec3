import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
  OutputEmitterRef,
  viewChild,
} from '@angular/core';
import { TranslateAnyPipe, TranslatePipe } from '@core/texts/translate.pipe';
import { ModalComponent } from '../modal/modal.component';

/**
 * Asks for confirmation before a step that can't be undone. It only emits the answer; the screen has to close it:
 *
 *     <tes-confirmation #sure [objects]="chosen()" displayProperty="Name" (reject)="sure.hide()" (confirm)="delete()" />
 */
@Component({
  selector: 'tes-confirmation',
  imports: [ModalComponent, TranslateAnyPipe, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.id]': 'null', '[attr.title]': 'null' },
  templateUrl: './confirmation.component.html',
})
export class ConfirmationComponent {
  readonly title = input<string | null>();
  readonly message = input<string | null>();
  readonly rejectLabel = input<string | null>();
  readonly confirmLabel = input<string | null>();
  /** The affected records. The question shows their number, and the field `displayProperty` of each. */
  readonly objects = input<any>();
  readonly displayProperty = input<string | null>();
  readonly id = input<string | null>();
  /** Lets the user close the question without an answer, by Escape or a click outside. */
  readonly dismissable = input(false, { transform: booleanAttribute });

  readonly reject = output<void>();
  readonly confirm = output<void>();

  private readonly modal = viewChild.required(ModalComponent);
  readonly visible = computed(() => this.modal().visible());
  /** False as soon as the question begins to fade out. */
  readonly open = computed(() => this.modal().open());

  private readonly records = computed<any[]>(() => [this.objects() ?? []].flat());
  protected readonly count = computed(() => this.records().length);
  protected readonly names = computed(() => {
    const property = this.displayProperty();
    return property ? this.records().map((record) => record[property]) : [];
  });

  show(): void {
    this.modal().show();
  }

  hide(): void {
    this.modal().hide();
  }

  /** The buttons still exist while the dialog fades out, and the second click of a double click would answer again. */
  protected answer(given: OutputEmitterRef<void>): void {
    if (this.modal().open()) given.emit();
  }
}

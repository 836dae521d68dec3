import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  input,
  inputBinding,
  output,
  outputBinding,
  signal,
  Type,
  untracked,
  ViewContainerRef,
} from '@angular/core';
import { LoadingComponent } from '@shared/loading/loading.component';
import { DocumentLoadEvent, DocumentOperations, DocumentReturnEvent, Transaction } from './forms/contract';
import { EmbeddedDocument } from './forms/embedded-document';

/** The forms of documents, by the table that holds the documents. */
const forms: Partial<Record<string, () => Promise<Type<unknown>>>> = {
  ZV_ContractConsumption: () =>
    import('./forms/consumption/consumption-form.component').then((m) => m.ConsumptionFormComponent),
  ZVX_ThirdPartyService: () =>
    import('./forms/third-party/third-party-form.component').then((m) => m.ThirdPartyFormComponent),
};

/** Shows the form for the documents of a table, and nothing for a table that has none. */
@Component({
  selector: 'customdocumentform',
  imports: [LoadingComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <tes-loading />
    }
  `,
})
export class CustomDocumentFormComponent {
  private readonly place = inject(ViewContainerRef);

  /** The table. */
  readonly identifier = input.required<string | null>();
  readonly transaction = input.required<Transaction>();
  readonly inRequest = input(false);
  readonly record = input<number | null>(null);

  readonly documentLoad = output<DocumentLoadEvent>();
  readonly documentReturn = output<DocumentReturnEvent>();
  readonly preferences = output<{ description: string }>();

  protected readonly loading = signal(false);
  private document?: EmbeddedDocument;

  constructor() {
    effect((onCleanup) => {
      const load = forms[this.identifier() ?? ''];
      if (!load) return;
      let wanted = true;
      untracked(() => this.loading.set(true));
      load().then(
        (form) => wanted && this.show(form),
        (failure) => wanted && this.fail(failure),
      );
      onCleanup(() => {
        wanted = false;
        this.loading.set(false);
        this.document = undefined;
        this.place.clear();
      });
    });
  }

  /** What the host can do with the document; nothing with one that can only be read. */
  get operations(): DocumentOperations | null {
    return this.document?.operations() ?? null;
  }

  private show(form: Type<unknown>): void {
    this.loading.set(false);
    const { injector } = this.place.createComponent(form, {
      bindings: [
        inputBinding('transaction', this.transaction),
        inputBinding('inRequest', this.inRequest),
        inputBinding('record', this.record),
        outputBinding<DocumentLoadEvent>('documentLoad', (event) => this.documentLoad.emit(event)),
        outputBinding<DocumentReturnEvent>('documentReturn', (event) => this.documentReturn.emit(event)),
        outputBinding<{ description: string }>('preferences', (event) => this.preferences.emit(event)),
      ],
    });
    this.document = injector.get(EmbeddedDocument);
  }

  private fail(content: Error): void {
    this.loading.set(false);
    this.documentReturn.emit({ success: false, type: 'service', res: null, content });
  }
}

export const hasForm = (table: string | null): boolean => !!table && table in forms;

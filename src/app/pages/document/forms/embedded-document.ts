import { Directive, effect, inject, input, output, signal, untracked, WritableSignal } from '@angular/core';
import { Observable } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { soundAnswer } from './calls';
import { DocumentFailure, DocumentLoadEvent, DocumentOperations, Transaction } from './contract';

/**
 * Connects a document's form with its host, which is the request form or the workflow inbox. The form's component gets it by
 * `hostDirectives: [EMBEDDED]` and injects it.
 */
@Directive()
export class EmbeddedDocument {
  private readonly texts = inject(TextsService);

  readonly transaction = input.required<Transaction>();
  /** Whether the host is a request. The document then uses its description. */
  readonly inRequest = input(false);
  /** Id of the stored document. */
  readonly record = input<number | null>(null);

  readonly documentLoad = output<DocumentLoadEvent>();
  /** Emits errors that occur while the document is loaded. */
  readonly documentReturn = output<DocumentFailure>();
  /** Emits when the user loads the document again, so that the host removes the error of the last attempt. */
  readonly retried = output<void>();
  /** Emits a label that replaces that of the request's description. */
  readonly preferences = output<{ description: string }>();

  readonly screen: Screen = new DocumentScreen(this);
  /** Whether the stored document doesn't exist. */
  readonly missing = signal(false);
  /** The operations on the document; null if it can only be read. */
  readonly operations = signal<DocumentOperations | null>(null);
  /**
   * Reads the stored document again and shows it. Resolves with whether it had been shown like that already. Only documents that
   * are loaded have it.
   */
  readonly reread = signal<(() => Promise<boolean>) | null>(null);

  /**
   * For documents that can only be read: reads the stored one into `record`, and again when its id changes, or when the host asks
   * whether it has changed. `shown` is what the user sees of it. Without an id nothing is read, because the backend would return
   * any document.
   */
  load<T>(
    read: (id: number) => Observable<Answer<T | null>>,
    record: WritableSignal<T | null>,
    shown: () => unknown,
    loaded: (record: T | null) => void,
  ): void {
    const reread = async (id: number) => {
      const { value } = await soundAnswer(read(id));
      // Compared only now, because parts of what is shown may have come meanwhile.
      const before = JSON.stringify(shown());
      record.set(value);
      return JSON.stringify(shown()) === before;
    };
    const load = (id: number) => {
      record.set(null);
      this.screen.run('document', read(id), ({ value }) => {
        record.set(value);
        loaded(value);
        if (!this.missing()) this.reread.set(() => reread(id));
      });
    };
    effect(() => {
      const id = this.record();
      untracked(() => (id ? load(id) : this.tellMissing()));
    });
  }

  /** Tells the host that the document doesn't exist. It then can't be changed or closed either. */
  tellMissing(): void {
    this.missing.set(true);
    this.tell({ value: null, errors: [{ message: this.texts.translateLabel('REQUEST.DOCUMENT_NOT_FOUND') }] }, null);
  }

  tell(res: Answer | null, content: Failure | null): void {
    this.documentReturn.emit({ success: false, type: 'service', res, content });
  }
}

export const EMBEDDED = {
  directive: EmbeddedDocument,
  inputs: ['transaction', 'inRequest', 'record'],
  outputs: ['documentLoad', 'documentReturn', 'preferences', 'retried'],
};

/** The state of a document's form. The form has no alert panel, so errors are passed on to the host. */
class DocumentScreen extends Screen {
  constructor(private readonly document: EmbeddedDocument) {
    super();
  }

  override verifyErrors(answer: Partial<Answer> | null | undefined): boolean {
    if (!hasErrors(answer)) return true;
    this.document.tell(answer as Answer, null);
    return false;
  }

  override buildHttpError(failure: Failure): void {
    this.document.tell(null, failure);
  }
}

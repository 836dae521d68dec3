import { Directive, effect, inject, input, output, signal, untracked } from '@angular/core';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { DocumentFailure, DocumentLoadEvent, DocumentOperations, Transaction } from './contract';

/**
 * What connects the form of a document with its host, the request form or the workflow inbox. A form's component has it
 * through `hostDirectives: [EMBEDDED]` and injects it.
 */
@Directive()
export class EmbeddedDocument {
  private readonly texts = inject(TextsService);

  readonly transaction = input.required<Transaction>();
  /** The host is a request, whose description the document takes. */
  readonly inRequest = input(false);
  /** The id of the stored document. */
  readonly record = input<number | null>(null);

  readonly documentLoad = output<DocumentLoadEvent>();
  /** What fails while the document loads. */
  readonly documentReturn = output<DocumentFailure>();
  /** The user tries again to load it: what the host says about the last attempt is over. */
  readonly retried = output<void>();
  /** A label that fits the request's description better here. */
  readonly preferences = output<{ description: string }>();

  readonly screen: Screen = new DocumentScreen(this);
  /** The stored document doesn't exist. */
  readonly missing = signal(false);
  /** Documents that can only be read have no operations. */
  readonly operations = signal<DocumentOperations | null>(null);

  /** Loads the stored document whenever another one is named. Without an id nothing is asked: any row could come back. */
  onRecord(load: (id: number) => void): void {
    effect(() => {
      const id = this.record();
      untracked(() => (id ? load(id) : this.tellMissing()));
    });
  }

  /** There is no such document, so there is nothing to update or to close either. */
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

export const injectDocument = (): EmbeddedDocument => inject(EmbeddedDocument);

/** A document has no alert panel: what goes wrong is told to the host, which shows it. */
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

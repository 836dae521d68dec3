import { computed, DestroyRef, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { AppService } from '@core/backend/app.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { injectSaveChanges } from '@core/screen/save-changes';
import { Toasts } from '@core/screen/toasts.service';
import { holdUnsent } from '@core/screen/unsent';
import { TextsService } from '@core/texts/texts.service';
import { shownFields } from '@forms/faults';
import { namesOf, ValueName } from '@forms/field';
import { say } from '@forms/field-texts';
import { Form } from '@forms/form';
import { afterLists } from '@forms/option-list';
import { Refusal, toDocumentFailure } from './calls';
import { DocumentLoadEvent, DocumentOperations, DocumentReturnEvent, RequestFormData } from './contract';
import { DocumentDefinition } from './document-definition';
import { EmbeddedDocument } from './embedded-document';
import { StoredDocument } from './stored-document';

/**
 * What the functions of a definition can use. Only `screen` is available while the definition is created; the rest doesn't
 * exist yet.
 */
export type DocumentContext<V extends object> = Pick<
  DocumentForm<V>,
  'screen' | 'form' | 'creating' | 'editable' | 'inRequest'
>;

type Lists = NonNullable<DocumentDefinition<object>['lists']>;
type Lookups = NonNullable<DocumentDefinition<object>['lookups']>;

/**
 * The state of a document's form: it loads, checks and saves the document. `form-rows` draws it, and the surrounding request
 * calls its operations.
 */
export class DocumentForm<
  V extends object,
  D extends DocumentDefinition<V> = DocumentDefinition<V>,
> implements DocumentOperations {
  private readonly document = inject(EmbeddedDocument);
  private readonly texts = inject(TextsService);
  private readonly toasts = inject(Toasts);
  private readonly life = inject(DestroyRef);
  private readonly status = signal<string | undefined>(undefined);
  private readonly state = signal<'loading' | 'ready' | 'failed' | 'blocked'>('loading');
  /** Number of loads so far. Only the latest one is shown. */
  private loads = 0;
  /** Whether a save waits for lists. Nothing has been sent by then, and it can't go on once the form is closed. */
  private readonly waiting = signal(false);
  private readonly closed = new Promise<false>((resolve) => this.life.onDestroy(() => resolve(false)));

  /** State of the document. Its errors are shown by the host. */
  readonly screen = this.document.screen;
  readonly definition: D;
  readonly form: Form<V>;
  readonly stored: StoredDocument<V>;
  readonly stage = this.state.asReadonly();
  /** Whether the document is part of a request. In the inbox it isn't, so there is no field that shows the description. */
  readonly inRequest = this.document.inRequest;
  /** Whether the document is new and not yet stored. */
  readonly creating = computed(() => this.document.transaction() === 'create');
  readonly editable = computed(() => this.mayEdit(this.status()));

  readonly unsent = computed(() => this.form.unsent() || !!this.definition.holdsMore?.());
  private readonly fileReason = computed(() => this.definition.needsFile?.(this.form.values()));
  readonly asksForFile = linkedSignal({ source: this.fileReason, computation: () => false });

  constructor(define: (document: DocumentContext<V>) => D & DocumentDefinition<V>) {
    this.definition = define(this);
    this.form = new Form(this.definition);
    const { store } = this.definition;
    this.stored = new StoredDocument(inject(HttpClientService), inject(AppService), store, injectSaveChanges());
    this.document.operations.set(this);
    holdUnsent(this.waiting);
    effect(() => {
      this.document.record();
      this.document.transaction();
      untracked(() => this.load());
    });
  }

  get workflow(): boolean {
    return !!this.definition.store.workflow;
  }

  /** The error message about a value that has no field of its own, such as rows. */
  message(name: ValueName<V>): string {
    return say(this.form.message(name), this.texts);
  }

  /** Handles the user's wish to load a failed form again. */
  retry(): void {
    this.document.retried.emit();
    this.load();
  }

  /** Loads lists and document from scratch. */
  load(): void {
    const load = ++this.loads;
    const { descriptionLabel } = this.definition;
    if (descriptionLabel) this.document.preferences.emit({ description: descriptionLabel });
    this.document.missing.set(false);
    this.state.set('loading');
    const current = () => load === this.loads && !this.life.destroyed;
    this.fetch(current).catch((reason) => {
      if (!current()) return;
      const { res, content } = toDocumentFailure(reason);
      this.state.set('failed');
      this.document.tell(res, content);
    });
  }

  private async fetch(current: () => boolean): Promise<void> {
    const { access, lists = [], editingLists = [] } = this.definition;
    const id = this.document.record();
    // Without an id, the backend would return any document.
    if (!this.creating() && !id) return this.showMissing();
    const allowed = !access || (await this.stored.ask(access))?.[0]?.HasAccess;
    if (!current()) return;
    if (!allowed) return this.show('blocked', { blocked: true });

    const listed = loadAll(lists);
    const stored = this.creating() ? undefined : await this.stored.read(id!);
    if (!current()) return;
    if (stored === null) return this.showMissing();
    const loaded = await Promise.all([listed, loadAll(this.mayEdit(stored?.status) ? editingLists : [])]);
    if (!current()) return;
    // The error of the list is already shown.
    if (loaded.includes(false)) return this.state.set('failed');

    this.status.set(stored?.status);
    if (stored) this.fill(stored.values);
    else this.form.reset();
    if (this.editable()) this.definition.opened?.(this.form.values());
    this.show('ready', { status: stored?.status, warning: this.definition.warning?.() });
  }

  private fill(values: Partial<V>): void {
    const shown = contentOf(values);
    this.form.fill({ ...this.form.start(), ...values });
    this.document.reread.set(async () => {
      const load = this.loads;
      const stored = await this.stored.read(this.document.record()!);
      const isSeen = contentOf(stored?.values) === shown;
      if (isSeen || load !== this.loads || this.life.destroyed) return isSeen;
      if (stored) this.fill(stored.values);
      else this.showMissing();
      return false;
    });
  }

  private show(stage: 'ready' | 'blocked', event: DocumentLoadEvent): void {
    this.state.set(stage);
    this.document.documentLoad.emit(event);
  }

  private showMissing(): void {
    this.state.set('failed');
    this.document.tellMissing();
  }

  private mayEdit(status: string | undefined): boolean {
    const { changeable } = this.definition;
    if (this.document.transaction() !== 'change') return this.creating();
    return changeable === 'always' || (changeable === 'draft' && status === 'DR');
  }

  async prepare(submit: boolean, data: RequestFormData): Promise<DocumentReturnEvent> {
    const sound = await this.check(submit);
    this.asksForFile.set(!!this.fileReason() && !data.attachments.length);
    if (this.asksForFile()) return { success: false, type: 'rule' };
    return sound && submit ? this.stored.save(this.form.values(), data) : { success: false, type: 'validation' };
  }

  async update(record: number, status: 'DR' | 'IP', data: RequestFormData): Promise<DocumentReturnEvent> {
    const refused = { success: false, type: 'validation' } as const;
    if (!(await this.check(true))) return refused;
    try {
      const newest = await this.stored.newest(record);
      if (newest && !(await this.takeOver(newest))) return refused;
    } catch (reason) {
      return toDocumentFailure(reason);
    }
    const event = await this.stored.update(record, status, this.form.values(), data);
    if (event.success) this.form.saved();
    return event;
  }

  /**
   * Shows what somebody else has saved since, and enters the user's changes again on top. Lists and calculated values then follow
   * from both. If fields that he has changed are gone, such as those of a flight, nothing is saved before he has seen that.
   */
  private async takeOver(newest: Partial<V>): Promise<boolean> {
    const now = { ...this.form.start(), ...newest };
    const his = this.form.answersOn(now);
    const seen = this.shownNames().filter((name) => name in this.form.changes());
    this.form.fill(now);
    this.definition.opened?.(this.form.values());
    await this.answered();
    this.form.enterAgain(his);
    const left = this.shownNames();
    if (seen.every((name) => left.includes(name))) return this.check(true);
    throw new Refusal({ value: null, errors: [{ message: this.texts.translateLabel('APP.MESSAGES.CHANGED_SINCE') }] });
  }

  private shownNames(): ValueName<V>[] {
    return shownFields(this.definition, this.form.values()).flatMap(namesOf);
  }

  clearRequest({ saved }: { saved: boolean }): void {
    if (!this.creating()) return this.load();
    this.asksForFile.set(false);
    const values = { ...this.form.start(), ...this.definition.cleared };
    if (saved) this.form.restart(values);
    else this.form.reset(values);
    if (this.stage() === 'ready') this.definition.opened?.(this.form.values());
  }

  /**
   * Checks the form and shows its errors. The focus only moves there if the document is about to be saved, not when the user is
   * just passing through a step.
   */
  private async check(saving: boolean): Promise<boolean> {
    // If the form couldn't be loaded, saving loads it again.
    if (this.stage() === 'failed') this.load();
    if (this.stage() !== 'ready') return false;
    const left = this.life.destroyed;
    this.screen.retryFailed();
    this.waiting.set(saving);
    const answered = await this.answered();
    this.waiting.set(false);
    const sound = this.form.check({ moveFocus: saving && !this.life.destroyed }) && answered;
    // Whoever has left doesn't see the errors. If he left during this check, he was asked.
    if (left && !sound) this.toasts.show('error', this.texts.translateLabel('REQUEST.LEFT_UNCHECKED'));
    return sound;
  }

  /** Waits for the lists that depend on the user's choices. Resolves with false if one has failed, or the form was closed. */
  private answered(): Promise<boolean> {
    return Promise.race([allAnswered(this.definition.lookups ?? []), this.closed]);
  }
}

/** Makes documents comparable. The backend may read their rows in another order each time. */
const contentOf = (values: object | undefined): string =>
  JSON.stringify(values, (_, value) => (Array.isArray(value) ? value.map((row) => JSON.stringify(row)).sort() : value));

/** Waits for lists. Resolves with false if one of them has failed. */
const allAnswered = (lists: Lookups): Promise<boolean> =>
  new Promise((resolve) => afterLists(lists, () => resolve(!lists.some(({ failed }) => failed()))));

function loadAll(lists: Lists): Promise<boolean> {
  lists.forEach((list) => list.load());
  return allAnswered(lists);
}

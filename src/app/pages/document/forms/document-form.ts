import { computed, effect, inject, signal, Signal, untracked } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { AppService } from '@core/backend/app.service';
import { HttpClientService } from '@core/backend/http-client.service';
import { bare, filter } from '@core/backend/query';
import { Screen } from '@core/screen/screen';
import { focusField } from '@core/values/page';
import { DocumentOperations, DocumentReturnEvent, RequestFormData } from './contract';
import { injectDocument } from './embedded-document';
import { firstFocus, findFaults } from './faults';
import { Fault, FormField, FormSpec } from './form-spec';
import { StoredDocument } from './stored-document';

/** The state of a document's form, which `form-rows` draws: loads it, checks it and stores it for the request around it. */
export class DocumentForm<V extends object> implements DocumentOperations {
  private readonly document = injectDocument();
  private readonly http = inject(HttpClientService);
  private readonly entered = signal({} as V);
  private readonly stored: StoredDocument<V>;
  private readonly stage = signal<'lists' | 'record' | 'ready' | 'failed'>('lists');

  readonly spec: FormSpec<V>;
  readonly values: Signal<V> = this.entered.asReadonly();
  /** Somebody tried to save: from now on faults show, each until it is mended. */
  private readonly tried = signal(false);
  readonly faults = computed((): readonly Fault[] => (this.tried() ? findFaults(this.spec, this.values()) : []));
  /** The form can be seen. */
  readonly ready = computed(() => this.stage() === 'ready');
  /** It could not be loaded. */
  readonly failed = computed(() => this.stage() === 'failed');
  readonly editable = computed(() => this.document.transaction() === 'create');

  constructor(make: (screen: Screen) => FormSpec<V>) {
    this.spec = make(this.document.screen);
    this.stored = new StoredDocument(this.http, inject(AppService), this.spec.store);
    this.document.operations.set(this);
    effect(() => {
      this.document.record();
      this.document.transaction();
      untracked(() => this.load());
    });
    effect(() => {
      const { lists = [] } = this.spec;
      if (this.stage() !== 'lists' || lists.some((list) => list.loading())) return;
      untracked(() => this.afterLists());
    });
  }

  get workflow(): boolean {
    return this.spec.store.workflow;
  }

  /** Loads everything anew. */
  load(): void {
    this.clearRequest();
    this.document.troubled.set(false);
    this.document.missing.set(false);
    this.stage.set('lists');
    this.spec.lists?.forEach((list) => list.load());
  }

  private afterLists(): void {
    if (this.document.troubled()) this.stage.set('failed');
    else if (this.editable()) this.show(this.spec.start);
    else this.read();
  }

  private read(): void {
    const { entity, key, fill } = this.spec.store;
    this.stage.set('record');
    const failed = () => this.stage.set('failed');
    const missing = () => {
      failed();
      this.document.tellMissing();
    };
    const id = this.document.record();
    // Without a condition the backend would answer with somebody else's document.
    if (!id) return missing();
    const record = this.http.odata<{ DocStatus?: string }[]>(entity, { system: 'zv', query: filter(bare(key, id)) });
    const use = ({ value }: Answer<{ DocStatus?: string }[]>) =>
      value?.[0] ? this.show(fill(value[0]), value[0].DocStatus) : missing();
    this.document.screen.run('document', record, use, { failed });
  }

  private show(values: V, status?: string): void {
    this.entered.set(values);
    this.stage.set('ready');
    this.document.documentLoad.emit({ status });
  }

  /** The user has entered something. */
  enter(field: FormField<V>, value: unknown): void {
    const values = { ...this.values(), [field.of]: value };
    this.entered.set({ ...values, ...field.changed?.(values) });
  }

  async prepare(submit: boolean, data: RequestFormData): Promise<DocumentReturnEvent> {
    const faults = this.check(submit);
    if (faults) return faults;
    return submit ? this.stored.save(this.values(), data) : { success: false, type: 'inside-validation' };
  }

  async update(record: number, status: 'DR' | 'IP', data: RequestFormData): Promise<DocumentReturnEvent> {
    return this.check(true) ?? this.stored.update(record, status, this.values(), data);
  }

  close(record: number): Promise<DocumentReturnEvent> {
    return this.stored.close(record);
  }

  clearRequest(): void {
    this.stored.forget();
    this.tried.set(false);
    this.entered.set(this.spec.start);
  }

  /** Shows what is wrong. A form that is only looked at on the way leaves the focus where it is. */
  private check(moveFocus: boolean): DocumentReturnEvent | null {
    // Saving is one more way to ask for a form that could not be loaded.
    if (this.failed()) this.load();
    if (!this.ready()) return { success: false, type: 'inside-validation' };
    this.tried.set(true);
    if (!this.faults().length) return null;
    if (moveFocus) focusField(firstFocus(this.spec, this.faults()));
    return { success: false, type: 'validation', content: null };
  }
}

export const documentForm = <V extends object>(make: (screen: Screen) => FormSpec<V>): DocumentForm<V> =>
  new DocumentForm(make);

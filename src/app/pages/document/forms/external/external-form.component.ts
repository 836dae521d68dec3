/*
 * Reads a stored XML description, parses it and shows its values, tables and link.
 * `EmbeddedDocument.load` writes the record into `stored`, and everything on display is computed
 * from that signal. A description that can't be parsed or has no link is reported to the host with
 * a message from the backend.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { MessageRow } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { errorOf } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { EMBEDDED, EmbeddedDocument } from '../embedded-document';
import { readExternalDocument } from './external-document';

const UNUSABLE = 'com.zv.tessera.workflow-003';

/** Shows a document of another system, on which the user has to decide. */
@Component({
  selector: 'wfexternal',
  hostDirectives: [EMBEDDED],
  imports: [FactsComponent, LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './external-form.component.html',
})
export class ExternalFormComponent {
  private readonly app = inject(AppService);
  private readonly embedded = inject(EmbeddedDocument);

  private readonly stored = signal<{ ZV_DocumentDetailXML: string | null } | null>(null);
  /**
   * A missing record or XML becomes an empty text, for which the parser gives null.
   */
  protected readonly document = computed(() => readExternalDocument(this.stored()?.ZV_DocumentDetailXML ?? ''));
  protected readonly values = computed((): Fact[] => {
    const { labels = [], textfields = [] } = this.document() ?? {};
    return [
      ...labels.map(({ text, value }) => ({ label: text, text: value })),
      ...textfields.map(({ text, value }) => ({ label: text, text: value, long: true })),
    ];
  });
  protected readonly link = computed(() => safeLink(this.document()?.url));
  protected readonly loading = this.embedded.screen.loading;

  constructor() {
    const read = (id: number) => this.app.getWfExternal(id);
    // Passing the parsed document as what is shown means that a second read compares its content,
    // not the raw XML. Different spaces between the elements don't count as a change.
    this.embedded.load(read, this.stored, this.document, () => {
      this.embedded.documentLoad.emit({});
      if (this.document()?.url == null) this.tellUnusable();
    });
  }

  /**
   * Each message row becomes an error for the host. If the backend has none, the document is
   * reported as missing, so that the host is told in either case.
   */
  private tellUnusable(): void {
    const tell = (answer: Answer<MessageRow[] | null>) =>
      answer.value?.length
        ? this.embedded.tell({ ...answer, errors: answer.value.map(errorOf) }, null)
        : this.embedded.tellMissing();
    this.embedded.screen.run('message', this.app.getMessage(UNUSABLE), tell);
  }
}

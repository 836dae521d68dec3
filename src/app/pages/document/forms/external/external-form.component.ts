import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { MessageRow } from '@core/backend/app-records';
import { AppService } from '@core/backend/app.service';
import { errorOf } from '@core/screen/screen';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { safeLink } from '@core/values/page';
import { Fact, FactsComponent } from '@shared/facts/facts.component';
import { LoadingComponent } from '@shared/loading/loading.component';
import { soundAnswer } from '../calls';
import { EMBEDDED, injectDocument } from '../embedded-document';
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
  private readonly embedded = injectDocument();

  private readonly xml = signal('');
  protected readonly document = computed(() => readExternalDocument(this.xml()));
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
    this.embedded.onRecord((id) => this.load(id));
  }

  private load(id: number): void {
    this.embedded.screen.run(
      'document',
      this.app.getWfExternal(id),
      ({ value }: Answer<{ ZV_DocumentDetailXML: string | null } | null>) => {
        this.xml.set(value?.ZV_DocumentDetailXML ?? '');
        this.embedded.reread.set(() => this.reread(id));
        this.embedded.documentLoad.emit({});
        if (this.document()?.url == null) this.tellUnusable();
      },
    );
  }

  private async reread(id: number): Promise<boolean> {
    const shown = JSON.stringify(this.document());
    const { value } = await soundAnswer(this.app.getWfExternal(id));
    this.xml.set(value?.ZV_DocumentDetailXML ?? '');
    return JSON.stringify(this.document()) === shown;
  }

  private tellUnusable(): void {
    const tell = (answer: Answer<MessageRow[] | null>) =>
      answer.value?.length
        ? this.embedded.tell({ ...answer, errors: answer.value.map(errorOf) }, null)
        : this.embedded.tellMissing();
    this.embedded.screen.run('message', this.app.getMessage(UNUSABLE), tell);
  }
}

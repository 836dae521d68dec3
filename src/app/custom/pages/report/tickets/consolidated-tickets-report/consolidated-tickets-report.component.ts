/*
 * Loads a client's tickets for a period, shows their figures as charts and tables, and exports the
 * same figures as a PDF. The panel starts the search, and `load` derives figures, chart data and
 * texts together as one result. `report` exposes that result, and `jsonBase64` builds the PDF's
 * input from it, so an export doesn't read the tickets again. Changing the form therefore has no
 * effect on an export until a new search has delivered its result.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Answer } from '@core/backend/answer';
import { Downloads } from '@core/backend/downloads.service';
import { FileRecord } from '@core/backend/file-content';
import { HttpClientService } from '@core/backend/http-client.service';
import { injectScreen } from '@core/screen/screen';
import { injectTranslate, TextsService } from '@core/texts/texts.service';
import { joined } from '@core/values/lists';
import { FilterPanel } from '@lists/filter-panel';
import { Ask, Search } from '@lists/search';
import { clientList } from '@lookups/desk-clients';
import { ChartComponent } from '@shared/chart/chart.component';
import { TICKET_TYPE_COLOURS } from '@shared/chart/palettes';
import { DownloadComponent } from '@shared/download/download.component';
import { TableComponent } from '@shared/table/table.component';
import { map } from 'rxjs';
import { DASHBOARD_PARTS } from '../../../dashboard/parts/dashboard-parts';
import { reportDocument, toBase64 } from './consolidated-document';
import { figuresOf, REPORT } from './consolidated-figures';
import { Filter, getListConsolidatedTicketsReport, getTexts, reportTexts, start } from './consolidated-reads';
import { chartsOf, tables } from './consolidated-tables';

/** How fast the Brisvale desk solved a client's tickets, on the screen and as a PDF. */
@Component({
  selector: 'consolidated-tickets-report',
  imports: [DASHBOARD_PARTS, ChartComponent, DownloadComponent, NgTemplateOutlet, TableComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './consolidated-tickets-report.component.html',
  styleUrl: './consolidated-tickets-report.component.scss',
})
export class ConsolidatedTicketsReportComponent {
  private readonly http = inject(HttpClientService);
  private readonly downloads = inject(Downloads);
  private readonly texts = inject(TextsService);
  private readonly say = injectTranslate();

  protected readonly screen = injectScreen();
  protected readonly tables = tables;
  protected readonly colours = TICKET_TYPE_COLOURS;

  /**
   * Must stand above `panel`, whose client field takes this list as its options.
   */
  private readonly clients = clientList(this.screen).load();
  /**
   * `asked` is the filter of this run and not the present state of the form, so the tickets and
   * the dates in the texts belong to the same period.
   */
  protected readonly search = new Search(this.screen, (asked: Filter, ask) => this.load(asked, ask), {
    hidesOld: true,
  });
  protected readonly panel = new FilterPanel<Filter>(this.screen, this.search, {
    panel: 'open',
    start,
    fields: [
      { kind: 'dates', from: 'from', to: 'to', labels: [`${REPORT}.FROM`, `${REPORT}.TO`], required: true },
      {
        kind: 'native',
        of: 'client',
        holdsRow: true,
        id: 'select-client',
        label: `${REPORT}.CLIENT`,
        options: this.clients,
        required: true,
        // Keeps the field hidden until at least one client is there to choose.
        shown: () => this.clients.rows().length > 0,
        onlyEntry: 'hidden',
      },
    ],
    // Both dates and the client are needed, because the query filters by them and the texts quote
    // them.
    ready: ({ from, to, client }) => !!from && !!to && !!client,
    searchWhileLoading: true,
  });

  /**
   * Undefined without a result, and null if the search found nothing to measure. In both cases
   * `jsonBase64` has no document either.
   */
  protected readonly report = computed(() => this.search.result()?.answer);
  /** The report as the PDF service takes it. It is built for the first download and kept for further ones. */
  private readonly jsonBase64 = computed(() => {
    const report = this.report();
    return report && toBase64(reportDocument(report.figures, report.texts, this.say));
  });

  protected exportToPdf(client: string): void {
    // Replaces only the file's name and keeps the rest of the answer. If the answer has no value,
    // spreading it adds nothing, and the new value holds just the name.
    const named = (answer: Answer<FileRecord | null>): Answer => {
      // The backend's own name comes last, so that an ending such as ".pdf" stays at the end.
      const File_Name = joined(' ', client, new Date().toLocaleString(), answer?.value?.File_Name);
      return { ...answer, value: { ...answer?.value, File_Name } };
    };
    const body = { jsonBase64: this.jsonBase64() };
    const file = this.http.odataPost<FileRecord | null>('ConsolidatedTicketsReportPdfService', body, { system: 'zv' });
    // The client is part of the request's name, so that a running download only prevents a second one for the same client.
    this.screen.send(`pdf ${client}`, this.downloads.fetch(file.pipe(map(named))), () => undefined, {
      messages: false,
      reads: true,
    });
  }

  /**
   * Returns null if no ticket can be measured. Only a failure of the texts is caught; a failure of
   * the tickets rejects the whole load, since nothing could be shown without them.
   */
  private async load(asked: Filter, ask: Ask) {
    // If the texts can't be read, the report is still useful without them.
    const [texts, tickets] = await Promise.all([
      ask(getTexts()).catch(() => null),
      ask(getListConsolidatedTicketsReport(asked)),
    ]);
    const figures = figuresOf(tickets.value ?? []);
    if (!figures) {
      // An empty answer that comes with messages is already explained by the backend. If three
      // tickets arrive but all are of unmeasured types, this is false even when there are
      // messages, and the user is told here that there are no records.
      const explained = !tickets.value?.length && tickets.messages?.length;
      if (!explained)
        this.screen.verifyErrors({ messages: [{ type: 'I', style: 'M', text: this.say(`${REPORT}.NO_RECORDS`) }] });
      return null;
    }
    // The client's name is kept with the figures it belongs to, because the form may have changed
    // since the search.
    return {
      client: asked.client?.descr ?? '',
      figures,
      charts: chartsOf(figures, this.say),
      texts: reportTexts(texts?.value ?? [], this.texts.language(), asked),
    };
  }
}

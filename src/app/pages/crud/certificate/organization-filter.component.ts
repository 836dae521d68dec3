import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, model, signal, viewChild } from '@angular/core';
import { Answer, ServiceMessage } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { Screen } from '@core/screen/screen';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { sortArray } from '@core/values/lists';
import { Form } from '@forms/form';
import { FormFieldsComponent } from '@forms/form-fields.component';
import { trimmed } from '@lists/filter-panel';
import { getOrganizations, OrganizationSummary } from '@lookups/organizations';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { elementId } from '@shared/element-id';
import { LoadingComponent } from '@shared/loading/loading.component';
import { SelectComponent } from '@shared/select/select.component';
import { TableSettings } from '@shared/table/table-settings';
import { TableComponent } from '@shared/table/table.component';

const DETAILS = 'APP.ORGANIZATION.DETAILS';
const SIZES = [10, 20, 30, 50, 80, 100];

/**
 * A field that finds an organization by part of its name. Unless exactly one matches, a dialog opens in which the user can
 * search and choose.
 */
@Component({
  selector: 'organization-filter',
  imports: [AlertPanelComponent, FormFieldsComponent, LoadingComponent, SelectComponent, TableComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let loading = screen().sending(request);
    <tes-select
      type="advanced"
      id="organization"
      name="organization"
      [aria-label]="'APP.ORGANIZATION.ALL' | translate"
      [loading]="loading"
      [model]="organization()?.tradingName"
      (modelChange)="typed($event)"
    >
      <div advancedSelectContent>
        <tes-alert [(msgs)]="messages" />
        <form novalidate (submit)="$event.preventDefault(); $event.stopPropagation(); search()">
          <form-fields [form]="form" />
          <button type="submit" class="btn btn-primary my-3">{{ 'APP.SEARCH' | translate }}</button>
        </form>
        @if (loading) {
          <tes-loading />
        } @else if (found().length) {
          <tes-table [data]="found()" [settings]="table" (clickFunction)="choose($event)" />
        }
      </div>
    </tes-select>
  `,
})
export class OrganizationFilterComponent {
  private readonly http = inject(HttpClientService);
  private readonly texts = inject(TextsService);
  private readonly select = viewChild.required(SelectComponent);

  /** State of the screen, which shows errors. */
  readonly screen = input.required<Screen>();
  readonly organization = model<OrganizationSummary | null>(null);

  protected readonly request = elementId('organizations-');
  protected readonly found = signal<readonly OrganizationSummary[]>([]);
  protected readonly messages = signal<ServiceMessage[] | null>(null);
  protected readonly form = new Form({
    start: { code: '', name: '' },
    fields: [
      { kind: 'text', of: 'code', id: 'codeFilter', label: `${DETAILS}.CODE` },
      { kind: 'text', of: 'name', id: 'nameFilter', label: `${DETAILS}.NAME` },
    ],
  });
  protected readonly table: TableSettings<OrganizationSummary> = {
    columns: [
      { caption: `${DETAILS}.CODE`, field: 'identificationCode' },
      { caption: `${DETAILS}.NAME`, field: 'tradingName' },
    ],
    pages: { hits: 100, sizes: SIZES, onCards: { hits: 10, sizes: SIZES } },
    search: false,
    fixedLayout: true,
    height: 35,
  };

  /** Continues a search that waits for the organization. */
  private whenChosen?: () => void;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.screen().drop(this.request));
  }

  /**
   * Continues when the typed organization has been found. If the user closes the dialog without choosing one, it doesn't
   * continue.
   */
  settle(goOn: () => void): void {
    const text: string | undefined = this.select().selected();
    const looking = this.screen().sending(this.request);
    if (!looking && (!text || text === this.organization()?.tradingName)) return goOn();
    if (!looking) {
      // The previous attempt has failed, and its error is still in the alert panel.
      this.screen().clear();
      this.typed(text);
    }
    this.whenChosen = goOn;
  }

  /** Handles the text that the user has typed; false means that he has emptied the field. */
  protected typed(text: string | false | undefined): void {
    this.whenChosen = undefined;
    this.forgetFound();
    if (text === false) this.organization.set(null);
    else if (!text || text === this.organization()?.tradingName) this.select().advancedModalToggle(true);
    else {
      this.form.set({ name: text });
      this.search();
    }
  }

  protected search(): void {
    const { code, name } = trimmed(this.form);
    const use = ({ value, messages }: Answer<OrganizationSummary[]>) => {
      const found = sortArray(value ?? [], 'tradingName');
      if (found.length === 1) return this.choose(found[0]);
      this.found.set(found);
      const none: ServiceMessage = { type: 'I', text: this.texts.translateLabel('APP.MESSAGES.ERROR_NO_DATA') };
      this.messages.set(messages?.length || found.length ? (messages ?? null) : [none]);
      this.select().advancedModalToggle(true);
    };
    this.forgetFound();
    // The error is shown on the screen, where the dialog would cover it.
    const failed = () => this.select().advancedModalToggle(false);
    this.screen().run(this.request, send(this.http, getOrganizations(code, name)), use, { messages: false, failed });
  }

  protected choose(organization: OrganizationSummary): void {
    this.organization.set(organization);
    this.form.reset();
    // Needed even if the organization was already chosen, because the field shows what was typed since.
    this.select().restore();
    this.select().advancedModalToggle(false);
    this.whenChosen?.();
    this.whenChosen = undefined;
  }

  private forgetFound(): void {
    this.found.set([]);
    this.messages.set(null);
  }
}

import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  input,
  inputBinding,
  linkedSignal,
  outputBinding,
  signal,
  Type,
  untracked,
  viewChild,
  ViewContainerRef,
} from '@angular/core';
import { catchError, defer, Observable, of, throwError } from 'rxjs';
import { Answer, ServiceMessage } from '@core/backend/answer';
import { Screen } from '@core/screen/screen';
import { holdUnsent } from '@core/screen/unsent';
import { fetched } from '@core/startup/missing-files';
import { TextsService } from '@core/texts/texts.service';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { LoadingComponent } from '@shared/loading/loading.component';
import { toDocumentFailure } from './forms/calls';
import { DocumentFailure, DocumentLoadEvent, DocumentOperations, Transaction } from './forms/contract';
import { EmbeddedDocument } from './forms/embedded-document';

/** The forms for documents, by the table that contains the documents. */
const forms: Partial<Record<string, () => Promise<Type<unknown>>>> = {
  ZV_ContractConsumption: () =>
    import('./forms/consumption/consumption-form.component').then((m) => m.ConsumptionFormComponent),
  ZV_WFExternal: () => import('./forms/external/external-form.component').then((m) => m.ExternalFormComponent),
  ZV_CRPActivity: () => import('./forms/programme/programme-form.component').then((m) => m.CrpFormComponent),
  ZV_JobVacancy: () => import('./forms/vacancy/vacancy-form.component').then((m) => m.VacancyFormComponent),
  ZV_Logistic: () => import('./forms/travel/travel-form.component').then((m) => m.LogFormComponent),
  ZVX_DismissalRequest: () =>
    import('./forms/dismissal/dismissal-form.component').then((m) => m.TerminationFormComponent),
  ZVX_EmployeeMoviment: () =>
    import('./forms/movement/movement-form.component').then((m) => m.EmployeeMovementFormComponent),
  ZVX_ReimbursableExpense: () =>
    import('./forms/expense/expense-form.component').then((m) => m.ReimbursableFormComponent),
  ZVX_TimesheetAdjustment: () =>
    import('./forms/timesheet/timesheet-form.component').then((m) => m.TimesheetAdjustmentFormComponent),
  ZVX_Vacation: () => import('./forms/vacation/vacation-form.component').then((m) => m.VacationFormComponent),
  ZVX_WelcomeKit: () => import('./forms/welcome-kit/welcome-kit-form.component').then((m) => m.WelcomeKitFormComponent),
  ZVX_ThirdPartyService: () =>
    import('./forms/third-party/third-party-form.component').then((m) => m.ThirdPartyFormComponent),
};

/** Shows the form for a table's documents. If the table has no form, nothing is shown. */
@Component({
  selector: 'customdocumentform',
  imports: [LoadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <tes-loading />
    } @else if (failed()) {
      <button type="button" class="btn btn-secondary" (click)="retry()">{{ 'APP.TRY_AGAIN' | translate }}</button>
    }
    <ng-container #place />
  `,
  styles: `
    :host {
      /* Keeps two fields side by side, even when the request's history takes up part of the width. */
      --zv-field-width: 15rem;
      display: block;

      &:empty {
        display: none;
      }
    }
  `,
})
export class CustomDocumentFormComponent {
  private readonly texts = inject(TextsService);
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  /** Name of the table. It isn't required, because the host already asks for `documentLoad` before it is set. */
  readonly identifier = input<string | null>(null);
  /** State of the surrounding screen, which shows errors. */
  readonly screen = input.required<Screen>();
  readonly transaction = input.required<Transaction>();
  readonly inRequest = input(false, { transform: booleanAttribute });
  readonly record = input<number | null>(null);

  /** What the form has reported after loading, and empty if that has failed. Null until then: the host has to wait. */
  readonly documentLoad = linkedSignal<unknown, DocumentLoadEvent | null>({
    source: () => [this.identifier(), this.record()],
    computation: () => null,
  });
  /** A label that replaces that of the request's description. */
  readonly preferences = linkedSignal<unknown, { description: string } | null>({
    source: this.identifier,
    computation: () => null,
  });

  protected readonly loading = signal(false);
  /** Whether the code of the form couldn't be loaded. */
  readonly failed = signal(false);
  private readonly attempt = signal(0);
  private readonly document = signal<EmbeddedDocument | null>(null);
  /** The message about this form in the alert panel. It is removed when another form is shown. */
  private notice?: ServiceMessage;

  constructor() {
    const underWay = () => ['save', 'cancel'].some((name) => this.screen().sending(name));
    holdUnsent(() => !underWay() && !!this.operations?.unsent());
    effect((onCleanup) => {
      this.attempt();
      const load = formOf(this.identifier());
      if (!load) return;
      let wanted = true;
      untracked(() => this.loading.set(true));
      fetched(load()).then(
        (form) => wanted && this.show(form),
        (failure) => wanted && this.fail(failure),
      );
      onCleanup(() => {
        wanted = false;
        this.loading.set(false);
        this.failed.set(false);
        this.document.set(null);
        if (this.notice && this.screen().msgs()?.includes(this.notice)) this.screen().msgs.set(null);
        this.place().clear();
      });
    });
  }

  /** The operations on the document; null if it can only be read. */
  get operations(): DocumentOperations | null {
    const document = this.document();
    return document && !document.missing() ? document.operations() : null;
  }

  /** Reads the document again. The answer tells whether it is still as the user sees it; if not, the newest is shown. */
  readonly reread = (): Observable<Answer<boolean>> =>
    defer(async () => ({ value: (await this.document()?.reread()?.()) ?? true })).pipe(
      catchError((reason) => {
        const { res, content } = toDocumentFailure(reason);
        return res ? of({ ...res, value: false }) : throwError(() => content);
      }),
    );

  retry(): void {
    this.screen().clear();
    this.attempt.update((count) => count + 1);
  }

  private show(form: Type<unknown>): void {
    this.loading.set(false);
    const { injector } = this.place().createComponent(form, {
      bindings: [
        inputBinding('transaction', this.transaction),
        inputBinding('inRequest', this.inRequest),
        inputBinding('record', this.record),
        outputBinding<DocumentLoadEvent>('documentLoad', (event) => this.tellLoad(event)),
        outputBinding<DocumentFailure>('documentReturn', (event) => this.tellFailure(event)),
        outputBinding('retried', () => this.screen().clear()),
        outputBinding<{ description: string }>('preferences', (event) => this.preferences.set(event)),
      ],
    });
    this.document.set(injector.get(EmbeddedDocument));
  }

  private fail(content: Error): void {
    this.loading.set(false);
    this.failed.set(true);
    this.tellFailure({ success: false, type: 'service', res: null, content });
  }

  private tellLoad(event: DocumentLoadEvent): void {
    const text = event.blocked ? 'REQUEST.BLOCKED_ACCESS' : event.warning;
    if (text) {
      this.notice = { type: event.blocked ? 'E' : 'W', text: this.texts.translateLabel(text) };
      this.screen().msgs.set([this.notice]);
    }
    this.documentLoad.set(event);
  }

  private tellFailure(event: DocumentFailure): void {
    if (event.content) this.screen().buildHttpError(event.content);
    else this.screen().verifyErrors(event.res);
    this.documentLoad.update((loaded) => loaded ?? {});
  }
}

/** Finds the form of a table. Upper and lower case are ignored, because the backend isn't consistent. */
const formOf = (table: string | null | undefined) =>
  Object.entries(forms).find(([name]) => name.toLowerCase() === table?.toLowerCase())?.[1];

export const hasForm = (table: string | null | undefined): boolean => !!formOf(table);

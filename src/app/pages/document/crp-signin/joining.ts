/*
 * Loads the customer's membership, fills the form with it and sends his agreement. The status list
 * is read first and the membership after it; `editable`, `canSend` and the locks in the form all
 * follow from the membership's status. `send` reads the stored status again before it writes, then
 * marks the membership as sent and reloads it.
 */
import { computed, inject, signal } from '@angular/core';
import { Observable, of, switchMap } from 'rxjs';
import { Answer, hasErrors } from '@core/backend/answer';
import { HttpClientService } from '@core/backend/http-client.service';
import { send } from '@core/backend/read';
import { injectScreen } from '@core/screen/screen';
import { formatDateFilterCurrentTimeWithZone } from '@core/values/dates';
import { Form } from '@forms/form';
import {
  CRP_DRAFT,
  CRP_SENT,
  CustomerReference,
  getCustomerReference,
  saveCustomerReference,
} from '@lookups/reference-programme';
import { codes } from '@lookups/references';
import { formatPhone } from './format-phone';

const SIGN_IN = 'CRP.SIGN_IN';

/** A customer's membership in the reference programme, including whether he has accepted its rules. */
export class Joining {
  private readonly http = inject(HttpClientService);
  /**
   * Set after a successful sending and never reset, so the form stays locked whatever a later
   * reload brings.
   */
  private readonly accepted = signal(false);

  readonly screen = injectScreen();
  /**
   * Takes the screen as an argument, so it has to stay below `screen`.
   */
  private readonly statuses = codes('ZV_CRPActivity', 'DocStatus')(this.screen);
  readonly membership = signal<CustomerReference | null>(null);
  /** Whether the membership is being loaded or sent. */
  readonly busy = computed(() => this.screen.loading() || this.statuses.loading());
  readonly editable = computed(() => this.membership()?.DocStatus === CRP_DRAFT && !this.accepted());

  readonly form = new Form<{ date: Date | null; agreed: boolean; approved: boolean }>({
    start: { date: null, agreed: false, approved: false },
    sections: [
      {
        legend: 'SYSTEM.GENERAL',
        fields: [
          { kind: 'date', of: 'date', id: 'documentDate', label: `${SIGN_IN}.DOCUMENT_DATE`, locked: true },
          { kind: 'fact', id: 'customer', label: 'APP.CUSTOMER', text: () => this.membership()?.BusinessPartner ?? '' },
          { kind: 'fact', id: 'address', label: `${SIGN_IN}.ADDRESS`, text: () => this.membership()?.Address ?? '' },
          {
            kind: 'fact',
            id: 'phone',
            label: `${SIGN_IN}.TELEPHONE`,
            text: () => formatPhone(this.membership()?.Phone),
          },
        ],
      },
      {
        legend: `${SIGN_IN}.ACCEPTANCE`,
        fields: [
          {
            kind: 'check',
            of: 'agreed',
            id: 'agree',
            label: `${SIGN_IN}.AGREE`,
            wide: true,
            // Also locked while busy, because the answer of a load fills the form again and would
            // overwrite the tick.
            locked: () => !this.editable() || this.busy(),
          },
          { kind: 'own', id: 'regulation', wide: true },
        ],
      },
      {
        legend: 'APP.STATUS',
        fields: [
          {
            kind: 'fact',
            id: 'status',
            label: `${SIGN_IN}.DOC_STATUS`,
            // Stays empty if the status has no text, for example because the status list was
            // refused.
            text: () => this.statuses.textOf(this.membership()?.DocStatus) ?? '',
          },
          { kind: 'check', of: 'approved', id: 'approved', label: `${SIGN_IN}.APPROVED`, locked: true },
        ],
      },
    ],
  });
  readonly canSend = computed(() => this.editable() && this.form.values().agreed);

  constructor() {
    // Waits for the end of the status list, not for its success: the membership is loaded even if
    // the list was refused.
    this.statuses.whenEnded(() => this.load());
  }

  send(): void {
    const membership = this.membership();
    // A second call during a running request ends here, so a double submit sends once.
    if (!membership || !this.canSend() || this.busy()) return;
    const now = formatDateFilterCurrentTimeWithZone();
    // Only prepared here. It goes out when `switchMap` below selects it, which is after the status
    // check.
    const join = saveCustomerReference(this.http, {
      AD_User_ID: membership.UserID,
      C_BPartner_ID: membership.BusinessPartnerID,
      C_DocTypeTarget_ID: membership.DocTypeTargetID,
      DateAcct: now,
      DateDoc: now,
      DocStatus: CRP_SENT,
      ZV_IsAgree: true,
    });
    // Checks the status first, because the membership may already have been sent: in another window, or by a request whose
    // answer got lost.
    const request = send(this.http, getCustomerReference()).pipe(
      switchMap((answer): Observable<Answer> => {
        const isDraft = answer.value?.[0]?.DocStatus === CRP_DRAFT;
        // Only a stored draft leads to the write. If the check finds "IP", its own answer is
        // passed on and ends as a success without a second write; an answer with errors is passed
        // on too, and nothing is written.
        return hasErrors(answer) || !isDraft ? of(answer) : join;
      }),
    );
    this.screen.send('join', request, () => {
      // The membership is shown as sent, even if reading it again fails.
      this.accepted.set(true);
      // Uses the membership from before the request and changes just its status, so the other
      // details stay visible until the reload has ended.
      this.membership.set({ ...membership, DocStatus: CRP_SENT });
      this.load();
    });
  }

  /** Discards the changes and loads the stored membership again. */
  cancel(): void {
    this.screen.clear();
    this.screen.retryFailed();
    this.load();
  }

  private load(): void {
    this.screen.run('membership', send(this.http, getCustomerReference()), ({ value }) => {
      // Only the first membership counts. Without one, the form keeps its values and a warning is
      // shown.
      const stored = value?.[0] ?? null;
      this.membership.set(stored);
      // The date is the current one, not a stored one. The agreement comes from the stored
      // membership, which is how `cancel` takes back a tick that wasn't sent.
      if (stored) this.form.fill({ date: new Date(), agreed: !!stored.isAgree, approved: !!stored.isApproved });
      else this.screen.tell('warning', 'REQUEST.INNER.CRP.MESSAGES.NO_CUSTOMERS_FOUND');
    });
  }
}

/*
 * Shows a list of requests, or one opened request in its place, depending on whether `opened` is
 * null. Choosing a row sets it; going back or posting something sets it to null. The route's data
 * decide whether requests can be read or changed. From reading, the user can move on to changing:
 * the request's id and number are put into the session storage, and the page for changing picks
 * them up when it is created.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { ADDRESS } from '@core/addresses';
import { ServiceMessage } from '@core/backend/answer';
import { MenuService } from '@core/session/menu.service';
import { session } from '@core/storage/storage';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { BackHeaderComponent } from '@lists/back-header.component';
import { List } from '@lists/list';
import { LIST_PARTS } from '@lists/list-parts';
import { ListedRequest, requestList, RequestSearch, usualSearch } from './request-list';
import { requestPages } from './request-pages';
import { RequestRow } from './request-records';
import { ShownRequestComponent } from './shown-request/shown-request.component';

/** The request that is shown instead of the list. */
interface OpenedRequest {
  id: number;
  documentNo: string | null;
}

/** A list of requests, and the chosen request in its place. There is a route for reading requests and one for changing them. */
@Component({
  selector: '[requestdisplay],[requestchange]',
  imports: [LIST_PARTS, BackHeaderComponent, ShownRequestComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <tes-page-title [otherPages]="otherPages()" />
    <tes-alert [screen]="list.screen" />
    <filter-panel [panel]="list.panel" />
    @if (opened(); as request) {
      <back-header [held]="form.sending()" (back)="opened.set(null)">
        <ng-container ngProjectAs="[title]">
          {{ (transaction === 'change' ? 'SUPPORT.CHANGING' : 'SUPPORT.DISPLAYING') | translate }}
          {{ request.documentNo }}
        </ng-container>
        @if (transaction === 'display' && mayChange) {
          <button
            type="button"
            class="btn btn-secondary btn-sm"
            [attr.aria-label]="'SUPPORT.CHANGING' | translate"
            (click)="redirectToEdit()"
          >
            <i class="fas fa-pencil-alt" aria-hidden="true"></i>
          </button>
        }
      </back-header>
      <rqform #form [transaction]="transaction" [rid]="request.id" (showAndRefreshTable)="refresh($event)" />
    }
    <!-- Only hidden, so that it is unchanged when the user comes back. -->
    <list-result [list]="list" [hidden]="!!opened()" />
  `,
})
export class RequestListComponent {
  private readonly menu = inject(MenuService);
  private readonly router = inject(Router);

  protected readonly transaction: 'change' | 'display' = inject(ActivatedRoute).snapshot.data['transaction'];

  /**
   * Only the id and number of the row are kept. The form gets the id, and the number goes into the
   * header.
   */
  protected readonly list: List<RequestSearch, ListedRequest, RequestRow[]> = new List(
    requestList(({ R_Request_ID: id, DocumentNo: documentNo }) => this.opened.set({ id, documentNo })),
  );
  /**
   * Only the page for changing looks for a request that was handed over. The other one starts with
   * its list.
   */
  protected readonly opened = signal<OpenedRequest | null>(this.transaction === 'change' ? handedOver() : null);
  protected readonly mayChange = this.menu.hasPermissionMenuUtil(requestPages.change.menuUU);
  /**
   * Becomes false after something was posted and stays so as long as this page exists.
   */
  private readonly withLinks = signal(true);
  protected readonly otherPages = computed(() => {
    // The link leads to the counterpart of this page, never to the page itself.
    const other = this.transaction === 'change' ? requestPages.display : requestPages.change;
    return this.withLinks() ? this.menu.otherPages(requestPages.create, other) : [];
  });

  /** Starts the usual search after something was posted, and shows the messages about it. The filter keeps what was typed. */
  protected refresh(messages: ServiceMessage[]): void {
    this.opened.set(null);
    this.list.screen.clear();
    // The test of this page shows the effect: a list of options that failed to load is requested
    // again.
    this.list.screen.retryFailed();
    // Searches with fresh default values, not with those of the filter. If the user typed 500
    // hits, 100 are requested.
    this.list.searchFor(usualSearch());
    this.withLinks.set(false);
    // Set after clear(), so that the new messages aren't removed with the old ones.
    this.list.screen.msgs.set(messages);
  }

  /**
   * Needs an opened request; its button exists only while there is one. Both values must be stored
   * before navigating, because the next page reads them as soon as it is created.
   */
  protected redirectToEdit(): void {
    session.set('editId', this.opened()!.id);
    session.set('docId', this.opened()!.documentNo);
    this.router.navigateByUrl(ADDRESS.requestChange);
  }
}

/** Returns the request that the user was reading when he clicked on "change". */
function handedOver(): OpenedRequest | null {
  // A missing or unreadable id becomes 0 or NaN. Both count as no request, so the list is shown.
  const id = Number(session.take('editId'));
  return id ? { id, documentNo: session.text('docId') } : null;
}

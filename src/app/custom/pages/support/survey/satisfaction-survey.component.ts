/*
 * Collects stars and a comment in signals and stores them as a rating of the ticket described in
 * the session storage. Both buttons end in `send`, which passes the request to the parent's
 * screen. The dialog closes whether saving succeeds or fails. Only after a success can a poor
 * rating cause a second request, built from the stored `ticketEvaluate`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { Screen } from '@core/screen/screen';
import { currentUserId, session } from '@core/storage/storage';
import { TextKey } from '@core/texts/dictionaries';
import { TranslatePipe } from '@core/texts/translate.pipe';
import { HoldEntriesDirective } from '@shared/actions/hold-entries.directive';
import { LoadingComponent } from '@shared/loading/loading.component';
import { ModalComponent } from '@shared/modal/modal.component';
import { SupportService } from '../support.service';
import { ratedTicket, Rating, ratingRecord } from './rating';

/** Ratings below this are reported to those who look after the customer. */
const POOR_BELOW = 3;

/** Asks the user who has closed a ticket how he liked the service. Only the two buttons close the dialog. */
@Component({
  selector: 'satisfaction-survey',
  imports: [HoldEntriesDirective, LoadingComponent, ModalComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './satisfaction-survey.component.html',
  styleUrl: './satisfaction-survey.component.scss',
})
export class SatisfactionSurveyComponent {
  private readonly service = inject(SupportService);
  private readonly modal = viewChild.required(ModalComponent);

  /** The screen that shows the backend's messages, because the survey is closed by then. */
  readonly screen = input.required<Screen>();

  protected readonly grades: TextKey[] = [
    'SUPPORT.RATE_VERY_BAD',
    'SUPPORT.RATE_BAD',
    'SUPPORT.RATE_GOOD',
    'SUPPORT.RATE_GREAT',
    'SUPPORT.RATE_EXCELLENT',
  ];
  /**
   * 0 means that no star is chosen. `ratingRecord` would store it just like a refusal, without the
   * comment.
   */
  protected readonly stars = signal(0);
  protected readonly comment = signal<string | undefined>(undefined);
  protected readonly sending = computed(() => this.screen().sending('rating'));

  show(): void {
    this.modal().show();
  }

  protected save(): void {
    this.send({ stars: this.stars(), comment: this.comment() });
  }

  protected refuse(): void {
    this.send({ stars: null });
  }

  private send(rating: Rating): void {
    // Reads the ticket's data before `saved` removes the category from the session.
    const record = ratingRecord(ratedTicket(), rating, currentUserId());
    const saved = () => {
      // This resets the signals, but `rating` keeps the values read before sending, so `tell` can
      // still use them.
      this.close();
      session.remove('catDescription');
      this.tell(rating);
    };
    // The stored evaluation goes here too, so it can't be combined with a later rating.
    const failed = () => {
      this.close();
      session.remove('ticketEvaluate');
    };
    this.screen().send('rating', this.service.saveTicketRating(record), saved, { failed });
  }

  private tell({ stars, comment }: Rating): void {
    const evaluation = session.json<object>('ticketEvaluate');
    session.remove('ticketEvaluate');
    // A refusal (null) ends here, as do 3 stars; 2 stars go on and are sent as the text "2".
    if (!evaluation || !stars || stars >= POOR_BELOW) return;
    const body = { ...evaluation, Ticket_Rating: String(stars), Ticket_Comments: comment };
    this.screen().send('poor rating', this.service.notifyTicketRating(body), () => undefined, { quiet: true });
  }

  private close(): void {
    this.modal().hide();
    this.stars.set(0);
    this.comment.set('');
  }
}

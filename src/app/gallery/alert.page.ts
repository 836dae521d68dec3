/*
 * Puts the alert panel through its inputs: a whole screen state, messages, errors, a single
 * failure and ready-made alerts. The buttons of the first state don't touch the panel. They change
 * the screen object, which the panel receives as its input. The other states are bound to constant
 * samples and don't react to the buttons.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ServiceError } from '@core/backend/answer';
import { injectScreen } from '@core/screen/screen';
import { AlertPanelComponent } from '@shared/alert/alert-panel.component';
import { GalleryStateComponent } from './state.component';

/**
 * The first entry fills the optional fields and nests a detail, while the second has only a
 * message, type and code. Markup in the text and a moreInfo that is either an address or a plain
 * sentence are deliberate variations to display.
 */
const refused: ServiceError[] = [
  {
    message: 'The contract 4711 has <b>no</b> free licences.',
    date: '2024-03-09T07:05:31Z',
    type: 'com.zv.contract',
    code: '017',
    moreInfo: 'https://example.com/licences',
    details: [{ message: 'Licence pool “North”', type: 'com.zv.pool', code: '002', moreInfo: 'Ask for more.' }],
  },
  { message: 'The period is closed.', type: 'com.zv.period', code: '003' },
];

@Component({
  imports: [AlertPanelComponent, GalleryStateComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1 id="pagetitle">Alert panel and toasts</h1>
    <gallery-state name="A screen's state">
      <tes-alert [screen]="screen" />
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="answer()">Answer with errors</button>
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="fail('TimeoutError#AppMenus')">Time-out</button>
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="fail(offline)">No connection</button>
      <button type="button" class="btn btn-primary me-2 mb-2" (click)="fail(empty)">Failure without errors</button>
      <button type="button" class="btn btn-success me-2 mb-2" (click)="succeed()">Success</button>
      <button type="button" class="btn btn-secondary me-2 mb-2" (click)="screen.clear()">Clear</button>
      <button type="button" class="btn btn-primary mb-2" (click)="answerLate()">Late errors</button>
      <textarea class="form-control" aria-label="Remark"></textarea>
    </gallery-state>
    <gallery-state name="Messages">
      <tes-alert [msgs]="messages" />
    </gallery-state>
    <gallery-state name="Errors">
      <tes-alert [errors]="refused" />
    </gallery-state>
    <gallery-state name="Sign-in failure">
      <tes-alert [error]="signIn" />
    </gallery-state>
    <gallery-state name="Long text">
      <tes-alert [alerts]="[{ type: 'warning', msg: long }]" />
    </gallery-state>
  `,
})
export default class AlertPage {
  protected readonly screen = injectScreen();
  protected readonly refused = refused;
  /**
   * Status 0 and a null body stand for a request that got no answer at all.
   */
  protected readonly offline = { status: 0, name: 'HttpFailure', message: '', error: null };
  /**
   * Here the server did answer, but its list of errors is empty, so there is no text to take from
   * it.
   */
  protected readonly empty = { status: 500, name: 'HttpFailure', message: '', error: { errors: [] } };
  /**
   * The body has the two fields of an OAuth error answer instead of a list of errors. It goes
   * straight to the panel's error input, not through the screen.
   */
  protected readonly signIn = {
    status: 400,
    name: 'HttpFailure',
    message: '',
    error: { error: 'unauthorized_client', error_description: 'invalid_credentials' },
  };
  /**
   * The constant assertions keep each type a literal such as 'I'. Without them it would widen to
   * string.
   */
  protected readonly messages = [
    { type: 'I' as const, text: 'The report is built every night.' },
    { type: 'W' as const, text: 'Three rows were left out.' },
    { type: 'E' as const, text: 'The attachment is missing.' },
  ];
  /**
   * The repetition applies only to the middle sentence, because the method call binds tighter than
   * the plus signs. The address at the end offers no blank at which a line could wrap.
   */
  protected readonly long =
    'The period cannot be closed while timesheets wait for a decision: ' +
    'ask the approvers named in the list below, or close them yourself. '.repeat(3) +
    'https://example.com/a-very-long-address-without-any-blank/that-has-to-break-somewhere-on-a-phone';

  protected answer(): void {
    // Each error is copied, because the same objects are bound to the panel under Errors. The copy
    // is shallow: the details array is still shared.
    this.screen.verifyErrors({ errors: refused.map((error) => ({ ...error })) });
  }

  /**
   * The delay of 1.5 seconds leaves time to put the cursor into the text area before the errors
   * arrive.
   */
  protected answerLate(): void {
    setTimeout(() => this.answer(), 1500);
  }

  /**
   * The parameter type is taken from the screen's own method, so a text like the time-out's and
   * the failure objects are both checked against it.
   */
  protected fail(failure: Parameters<typeof this.screen.buildHttpError>[0]): void {
    // Cleared first, so that a failure isn't mixed with what an earlier button left on the screen.
    this.screen.clear();
    this.screen.buildHttpError(failure);
  }

  /**
   * Mixes a success with a warning in one answer, without clearing the screen before.
   */
  protected succeed(): void {
    this.screen.verifyErrors({
      messages: [
        { type: 'S', text: 'The ticket was saved.' },
        { type: 'W', text: 'Nobody is on duty before Monday.' },
      ],
    });
  }
}

import { map, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Look, named, reasonsOf } from '@core/screen/failure-text';
import { Outcome, sendEach } from '@core/screen/send-each';
import { OrganizationRecord, OrganizationSummary } from '@lookups/organizations';
import { count, Counts, Family } from './organization-sheet';

/** The backend's result for a record. Status 0 means that it was stored. */
export type PostStatus = { status: number; message?: { message: string }[] | null } | null;

export interface Refusal {
  identificationCode: string;
  tradingName: string;
  reasons: string[];
}

/** Result of an import. `companies` and `branches` count the stored records. */
export interface Result extends Counts {
  refusals: Refusal[];
  /** How many of the refusals may be stored all the same, because the answer got lost. */
  unconfirmed: number;
  /** One failure for each different reason why requests have failed. */
  failures: Failure[];
}

type Sent = Outcome<OrganizationRecord, PostStatus>;

interface Backend {
  post: (record: OrganizationRecord) => Observable<Answer<PostStatus>>;
  find: (code: string) => Observable<Answer<OrganizationSummary[]>>;
}

const stored = of<Answer<PostStatus>>({ value: { status: 0 } });
const keyOf = (record: OrganizationRecord) => JSON.stringify(record);
const isStored = (answer: Sent['answer']) => !hasErrors(answer) && answer?.value?.status === 0;

/** Stores companies and then their branches. Records that were stored by an earlier attempt aren't sent again. */
export class OrganizationSender {
  private readonly stored = new Set<string>();
  /** The records for which the answer got lost. */
  private readonly doubtful = new Set<string>();

  constructor(
    private readonly backend: Backend,
    private readonly look: Look,
  ) {}

  /** Sends all records. If a company can't be stored, its branches are listed as refused without being sent. */
  send(families: readonly Family[]): Observable<Result> {
    const errors = [{ message: this.look('CRUD.ORGANIZATION.COMPANY_MISSING') }];
    return this.sendAll(families.map(({ head }) => head)).pipe(
      switchMap((heads) => {
        const branchesOf = (stored: boolean) =>
          families.flatMap(({ branches }, at) => (isStored(heads[at].answer) === stored ? branches : []));
        const left = branchesOf(false).map((item): Sent => ({ item, answer: { value: null, errors } }));
        return this.sendAll(branchesOf(true)).pipe(map((sent) => this.resultOf([...heads, ...sent, ...left])));
      }),
    );
  }

  private sendAll(records: readonly OrganizationRecord[]): Observable<Sent[]> {
    // Determined before anything is sent: if the sheet has two equal rows, the second one must be sent too, so that the backend
    // refuses it.
    const known = new Set(records.filter((record) => this.stored.has(keyOf(record))));
    const doubtful = new Set(records.filter((record) => this.doubtful.has(keyOf(record))));
    const sendOne = (record: OrganizationRecord) =>
      known.has(record)
        ? stored
        : (doubtful.has(record) ? this.postUnlessThere(record) : this.post(record)).pipe(
            tap((answer) => isStored(answer) && this.stored.add(keyOf(record))),
          );
    return sendEach<OrganizationRecord, PostStatus>(records, sendOne).pipe(map(({ value }) => value));
  }

  private post(record: OrganizationRecord): Observable<Answer<PostStatus>> {
    return this.backend.post(record).pipe(
      tap({
        next: () => this.doubtful.delete(keyOf(record)),
        error: (failure) => mayHaveHappened(failure) && this.doubtful.add(keyOf(record)),
      }),
    );
  }

  /**
   * Checks first whether the record has been stored. If it was sent again, the backend would refuse it as a duplicate, and its
   * branches would never be sent.
   */
  private postUnlessThere(record: OrganizationRecord): Observable<Answer<PostStatus>> {
    const isSame = ({ identificationCode, tradingName }: OrganizationSummary) =>
      identificationCode === record.identificationCode && tradingName === record.tradingName;
    return this.backend.find(record.identificationCode).pipe(
      switchMap((answer) => {
        if (hasErrors(answer)) return of({ ...answer, value: null });
        return answer.value?.some(isSame) ? stored : this.post(record);
      }),
    );
  }

  private resultOf(all: readonly Sent[]): Result {
    const refused = all.filter(({ answer }) => !isStored(answer));
    const failed = refused.filter(({ failure }) => failure);
    return {
      ...count(all.filter(({ answer }) => isStored(answer)).map(({ item }) => item)),
      refusals: refused.map((sent) => {
        const { identificationCode, tradingName } = sent.item;
        return { identificationCode, tradingName, reasons: this.reasons(sent) };
      }),
      unconfirmed: refused.filter(({ item }) => this.doubtful.has(keyOf(item))).length,
      failures: [...new Map(failed.map((sent) => [String(this.reasons(sent)), sent.failure!])).values()],
    };
  }

  private reasons({ answer, failure }: Sent): string[] {
    const errors = [...(answer?.errors ?? []), ...(answer?.value?.message ?? [])];
    return reasonsOf(failure ? named(failure) : { errors }, this.look);
  }
}

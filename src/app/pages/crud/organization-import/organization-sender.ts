import { map, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { mayHaveHappened } from '@core/backend/failure';
import { Look, named, reasonsOf } from '@core/screen/failure-text';
import { Outcome, sendEach } from '@core/screen/send-each';
import { OrganizationRecord, OrganizationSummary } from '@lookups/organizations';
import { count, Counts, Family } from './organization-sheet';

/** What the backend says about a record; status 0 means that it is stored. */
export type PostStatus = { status: number; message?: { message: string }[] | null } | null;

export interface Refusal {
  identificationCode: string;
  tradingName: string;
  reasons: string[];
}

/** The counts are those of the stored records. */
export interface Result extends Counts {
  refusals: Refusal[];
  /** One for each way in which requests have failed. */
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

/** Stores companies and then their branches. What it has stored once doesn't go out again. */
export class OrganizationSender {
  private readonly stored = new Set<string>();
  /** The records whose answer got lost. */
  private readonly doubtful = new Set<string>();

  constructor(
    private readonly backend: Backend,
    private readonly look: Look,
  ) {}

  /** The branches of a company that wasn't stored are neither sent nor listed. */
  send(families: readonly Family[]): Observable<Result> {
    return this.sendAll(families.map(({ head }) => head)).pipe(
      switchMap((heads) =>
        this.sendAll(families.flatMap(({ branches }, at) => (isStored(heads[at].answer) ? branches : []))).pipe(
          map((branches) => this.resultOf([...heads, ...branches])),
        ),
      ),
    );
  }

  private sendAll(records: readonly OrganizationRecord[]): Observable<Sent[]> {
    // Asked before any is sent: the second of two equal rows has to meet the backend's refusal.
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

  /** One that has arrived would be refused as existing, and its branches would never follow. */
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
      failures: [...new Map(failed.map((sent) => [String(this.reasons(sent)), sent.failure!])).values()],
    };
  }

  private reasons({ answer, failure }: Sent): string[] {
    const errors = [...(answer?.errors ?? []), ...(answer?.value?.message ?? [])];
    return reasonsOf(failure ? named(failure) : { errors }, this.look);
  }
}

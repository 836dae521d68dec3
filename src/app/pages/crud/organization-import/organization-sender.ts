import { map, Observable, of, switchMap, tap } from 'rxjs';
import { Answer, Failure, hasErrors } from '@core/backend/answer';
import { Look, reasonsOf } from '@core/screen/failure-text';
import { Outcome, sendEach } from '@core/screen/send-each';
import { OrganizationRecord } from '@lookups/organizations';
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

const isStored = (answer: Sent['answer']) => !hasErrors(answer) && answer?.value?.status === 0;

/** Stores companies and then their branches. What it has stored once doesn't go out again. */
export class OrganizationSender {
  private readonly stored = new Set<string>();

  constructor(
    private readonly post: (record: OrganizationRecord) => Observable<Answer<PostStatus>>,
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
    const known = new Set(records.filter((record) => this.stored.has(JSON.stringify(record))));
    const sendOne = (record: OrganizationRecord) =>
      known.has(record)
        ? of({ value: { status: 0 } })
        : this.post(record).pipe(tap((answer) => isStored(answer) && this.stored.add(JSON.stringify(record))));
    return sendEach<OrganizationRecord, PostStatus>(records, sendOne).pipe(map(({ value }) => value));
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
    return reasonsOf(failure ?? { errors }, this.look);
  }
}

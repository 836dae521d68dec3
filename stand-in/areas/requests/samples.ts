import { people, type Person, personById, userId } from '../../area';
import { documentTypes, generalTypes, type RequestType } from './catalogue';

/** Which sample requests there are. Requests and their documents are both made from this plan, so that they fit together. */

export interface Sample {
  /** Id of the request, and of its document. */
  id: number;
  type: RequestType;
  author: number;
  state: 'DR' | 'IP' | 'CO' | 'NA' | 'CL';
  /** Number of days since the request was filed. */
  age: number;
  /** Number of this sample among those of its type. */
  nth: number;
  /** Number of posts in the request's history; by default a few. */
  posts?: number;
}

const [nuno, ada] = [userId('nuno'), userId('admin')];
const ended = ['CO', 'CO', 'NA', 'CL', 'CO'] as const;

/** The people who have to approve a request, in their order. Authors without a manager need nobody's approval. */
export function approversOf(author: number, steps: number): Person[] {
  const above = personById(personById(author)?.manager);
  return above && steps ? [above, ...approversOf(above.id, steps - 1)] : [];
}

type Planned = Omit<Sample, 'id' | 'nth'>;

/**
 * Requests of the general types, which each sample user with a manager has filed over the last months. The newest four are
 * open.
 */
const general = people
  .filter(({ manager, may }) => manager && may)
  .flatMap(({ id: author }, person) =>
    Array.from({ length: 14 }, (_, i): Planned => ({
      type: generalTypes[i % generalTypes.length],
      author,
      state: i < 4 ? 'IP' : ended[(i + person) % ended.length],
      age: i * 9 + 1 + (person % 3),
      posts: i === 1 ? 13 : undefined,
    })),
  );

/**
 * Requests of the types with a document. Of each type, one waits for Helena and two are decided. If the type allows drafts,
 * Nuno has one.
 */
const special = documentTypes.flatMap((type, i): Planned[] => {
  const author = type.table === 'ZV_CRPActivity' ? ada : nuno;
  return [
    { type, author, state: 'IP', age: 13 + i },
    { type, author, state: 'CO', age: 40 + i },
    { type, author: ada, state: 'NA', age: 60 + i },
    ...(type.drafts ? [{ type, author, state: 'DR', age: 24 + i, posts: 0 } as const] : []),
  ];
});

export const samples: readonly Sample[] = [...general, ...special].map((planned, at, all) => ({
  ...planned,
  id: 1000000 + at,
  nth: all.slice(0, at).filter(({ type }) => type === planned.type).length,
}));

export const samplesOf = (table: string): Sample[] => samples.filter(({ type }) => type.table === table);

export const summaryOf = ({ type, nth }: Sample) => type.samples[nth % type.samples.length];

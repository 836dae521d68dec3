/** What the backend says about one of the records that were sent; status 0 means that it is stored. */
export interface RecordAnswer {
  index: number;
  value: { status: number; message?: readonly { message: string }[] | null };
}

export interface Refusal<T> {
  record: T;
  /** Texts of the backend, to be shown as text. */
  messages: string[];
}

export const refusals = <T>(answers: readonly RecordAnswer[], records: readonly T[]): Refusal<T>[] =>
  answers
    .filter(({ value }) => value.status !== 0)
    .map(({ index, value }) => ({
      record: records[index],
      messages: (value.message ?? []).map(({ message }) => message),
    }));

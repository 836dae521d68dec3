import { Answer, ServiceError, ServiceMessage } from '../backend/answer';

/** Groups what has the same text, in the order in which the texts first occur. */
const alike = <T>(entries: readonly T[], textOf: (entry: T) => string): T[][] =>
  [...new Set(entries.map(textOf))].map((text) => entries.filter((entry) => textOf(entry) === text));

const counted = (text: string, { length }: readonly unknown[]) => (length > 1 ? `(${length}) ${text}` : text);

/**
 * Merges the errors and messages of several answers to one action. Repeated ones are shown once, with their number: "(3) No
 * more licences". The details of an error get the number of the answer from which they come.
 */
export function mergeAnswers(answers: readonly (Partial<Answer> | null | undefined)[]): {
  errors: ServiceError[];
  messages: ServiceMessage[];
} {
  const errors = answers.flatMap((answer) => answer?.errors ?? []);
  const messages = answers.flatMap((answer) => answer?.messages ?? []);
  const numbered = ({ details }: ServiceError, at: number) =>
    (details ?? []).map((detail) => ({ ...detail, message: `(${at + 1}) ${detail.message}` }));
  return {
    errors: alike(errors, ({ message }) => message).map((same) => ({
      ...same[0],
      message: counted(same[0].message, same),
      details: same.flatMap(numbered),
    })),
    messages: alike(messages, ({ text }) => text).map((same) => ({ ...same[0], text: counted(same[0].text, same) })),
  };
}

import { Answer, ServiceError, ServiceMessage } from '../backend/answer';

/**
 * Merges the errors and messages of several answers to one action. Repeated ones are shown once, with their number: "(3) No
 * more licences". The details of an error get the number of the answer from which they come.
 */
export function mergeAnswers(answers: readonly (Partial<Answer> | null | undefined)[]): {
  errors: ServiceError[];
  messages: ServiceMessage[];
} {
  const errors = new Map<string, { error: ServiceError; count: number }>();
  const messages = new Map<string, { message: ServiceMessage; count: number }>();
  for (const answer of answers) {
    for (const error of answer?.errors ?? []) {
      const known = errors.get(error.message) ?? { error: { ...error, details: [] }, count: 0 };
      known.count++;
      for (const detail of error.details ?? [])
        known.error.details!.push({ ...detail, message: `(${known.count}) ${detail.message}` });
      errors.set(error.message, known);
    }
    for (const message of answer?.messages ?? []) {
      const known = messages.get(message.text) ?? { message: { ...message }, count: 0 };
      known.count++;
      messages.set(message.text, known);
    }
  }
  const counted = (text: string, count: number) => (count > 1 ? `(${count}) ${text}` : text);
  return {
    errors: [...errors.values()].map(({ error, count }) => ({ ...error, message: counted(error.message, count) })),
    messages: [...messages.values()].map(({ message, count }) => ({ ...message, text: counted(message.text, count) })),
  };
}

import { missingFile } from '@core/startup/missing-files';

/** Lets a worker do one piece of work, which begins with what `hand` tells it, and ends the worker. */
export async function workerAnswer<T>(worker: Worker, hand: (worker: Worker) => void | Promise<void>): Promise<T> {
  try {
    const answer = new Promise<T>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      // Only a script that has run can say what went wrong.
      worker.onerror = ({ message }) => reject(message ? new Error(message) : missingFile());
    });
    await Promise.race([hand(worker), answer]);
    return await answer;
  } finally {
    worker.terminate();
  }
}

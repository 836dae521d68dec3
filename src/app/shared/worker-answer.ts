import { missingFile } from '@core/startup/missing-files';

/** Runs a worker for a single task and terminates it. `hand` sends the input to the worker. */
export async function workerAnswer<T>(worker: Worker, hand: (worker: Worker) => void | Promise<void>): Promise<T> {
  try {
    const answer = new Promise<T>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      // Without a message, the worker's script couldn't be loaded.
      worker.onerror = ({ message }) => reject(message ? new Error(message) : missingFile());
    });
    await Promise.race([hand(worker), answer]);
    return await answer;
  } finally {
    worker.terminate();
  }
}

/** Lets a worker do one piece of work, which begins with what `hand` tells it, and ends the worker. */
export async function workerAnswer<T>(worker: Worker, hand: (worker: Worker) => void | Promise<void>): Promise<T> {
  try {
    const answer = new Promise<T>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = (event) => reject(new Error(event.message || 'The worker could not be started'));
    });
    await Promise.race([hand(worker), answer]);
    return await answer;
  } finally {
    worker.terminate();
  }
}

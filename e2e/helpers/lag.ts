/** LAG=120 makes pages draw and send up to so many milliseconds late. It finds the tests that don't wait for them. */
export const lag = Number(process.env['LAG'] ?? 0);

/** Runs in the page, so it uses nothing around it. */
export function lagBehind(most: number): void {
  const { setTimeout: later, clearTimeout: cancel } = window;
  const { send, abort } = XMLHttpRequest.prototype;
  const least = most / 2;
  Object.assign(window, {
    setTimeout: (work: () => void, wait = 0, ...given: unknown[]) => later(work, Math.max(wait, least), ...given),
    requestAnimationFrame: (work: FrameRequestCallback) => later(() => work(performance.now()), least),
    cancelAnimationFrame: (frame: number) => cancel(frame),
  });

  // Each call by another time, so that they overtake each other as they can on their way.
  const waiting = new Set<XMLHttpRequest>();
  XMLHttpRequest.prototype.send = function (body) {
    waiting.add(this);
    later(() => waiting.delete(this) && send.call(this, body), most * Math.random());
  };
  XMLHttpRequest.prototype.abort = function () {
    if (waiting.delete(this)) this.dispatchEvent(new ProgressEvent('loadend'));
    abort.call(this);
  };
}

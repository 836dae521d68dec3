/** LAG=120 makes pages draw and send requests up to 120 ms late. A test that doesn't wait for the page then fails. */
export const lag = Number(process.env['LAG'] ?? 0);

/** Slows a page down. This function runs inside the page, so it can't use anything from outside its own body. */
export function lagBehind(most: number): void {
  const { setTimeout: later, clearTimeout: cancel } = window;
  const { send, abort } = XMLHttpRequest.prototype;
  const least = most / 2;
  Object.assign(window, {
    setTimeout: (work: () => void, wait = 0, ...given: unknown[]) => later(work, Math.max(wait, least), ...given),
    requestAnimationFrame: (work: FrameRequestCallback) => later(() => work(performance.now()), least),
    cancelAnimationFrame: (frame: number) => cancel(frame),
  });

  // Each request is delayed by a different time, so that requests can overtake each other as in a real network.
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

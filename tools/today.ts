// TODAY=2027-01-01 or TODAY=2027-01-31T00:05 runs the tests as if it were that day. It doesn't change the machine's clock.
const day = process.env['TODAY'];

/** How far the tests' clock is ahead of the real one, in milliseconds. */
export const clockAhead = day ? Date.parse(day.includes('T') ? day : `${day}T12:00`) - Date.now() : 0;
if (Number.isNaN(clockAhead)) throw new Error(`TODAY is "${day}", which is no date like 2027-01-01.`);

/**
 * Moves JavaScript's clock by this many milliseconds. Browser tests run this function inside their pages too, so it can't use
 * anything from outside its own body.
 */
export function shiftClock(by: number): void {
  globalThis.Date = new Proxy(Date, {
    construct: (real, given, made) => Reflect.construct(real, given.length ? given : [real.now() + by], made),
    get: (real, name) => (name === 'now' ? () => real.now() + by : Reflect.get(real, name)),
  });
}

if (clockAhead) shiftClock(clockAhead);

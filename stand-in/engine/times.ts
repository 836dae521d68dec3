// The backend writes local time, but marks it as UTC: half past eight is "2024-03-01T08:30:00Z" wherever the clock stands. So
// all its days have 24 hours.

export const HOUR = 3_600_000;
export const DAY = 24 * HOUR;

export const timeText = (milliseconds: number): string => `${new Date(milliseconds).toISOString().slice(0, 19)}Z`;

/** Formats a time as the backend does; by default the current one. */
export const clock = (date = new Date()): string => timeText(date.getTime() - date.getTimezoneOffset() * 60_000);

export const hoursAfter = (time: string, hours: number): string => timeText(Date.parse(time) + hours * HOUR);
export const daysAfter = (time: string, days: number): string => hoursAfter(time, days * 24);

/** Number of days from one date text to another. */
export const daysFrom = (from: string, to: string): number => Math.round((Date.parse(to) - Date.parse(from)) / DAY);

/** The day of the week; 0 is Sunday. */
export const weekday = (time: string): number => new Date(time.slice(0, 10)).getUTCDay();

/** Formats a date text with the day first: "01/03/2024" for the first of March. */
export const dayFirst = (time: string): string => time.slice(0, 10).split('-').reverse().join('/');

/** Keeps the seeded dates within working hours, in the time zone of the machine. */
export const HOUR = 3_600_000;
export const DAY = 24 * HOUR;

/** The same day at this hour; 6.5 is half past six. */
export function atHour(day: Date, hour: number): Date {
  const date = new Date(day);
  date.setHours(0, Math.round(hour * 60), 0, 0);
  return date;
}

/** The last time, at least `daysAgo` days before now, at which the clock showed this hour. */
export function lastAtHour(now: Date, daysAgo: number, hour: number): Date {
  const limit = new Date(now.getTime() - daysAgo * DAY);
  const date = atHour(limit, hour);
  return date <= limit ? date : atHour(new Date(limit.getTime() - DAY), hour);
}

/** A Saturday or Sunday becomes the Friday before. */
export function onWeekday(time: Date): Date {
  const date = new Date(time);
  while (date.getDay() % 6 === 0) date.setDate(date.getDate() - 1);
  return date;
}

const OPENS = 6;
const CLOSES = 19;
const STEP = 60_000;

/** `count` times after `start`, spread over the working hours of up to `days` days and never later than `now`. */
export function spreadOverWorkingHours(start: Date, days: number, now: Date, count: number): Date[] {
  const end = Math.min(now.getTime(), start.getTime() + days * DAY);
  const spans: [from: number, length: number][] = [];
  for (let day = atHour(start, 12); atHour(day, OPENS).getTime() < end; day = new Date(day.getTime() + DAY)) {
    const from = Math.max(start.getTime(), atHour(day, OPENS).getTime());
    const length = Math.min(end, atHour(day, CLOSES).getTime()) - from;
    if (length > 0) spans.push([from, length]);
  }
  const total = spans.reduce((sum, [, length]) => sum + length, 0);
  return Array.from({ length: count }, (_, index) => {
    let offset = (total * (index + 0.6)) / count;
    for (const [from, length] of spans) {
      if (offset < length) return new Date(from + offset);
      offset -= length;
    }
    return new Date(Math.min(end, start.getTime() + (index + 1) * STEP));
  });
}

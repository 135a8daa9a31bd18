/** Calculates dates within working hours for the initial data, in the machine's time zone. */
export const HOUR = 3_600_000;
export const DAY = 24 * HOUR;

/** Returns the same day at the given hour; 6.5 is half past six. */
export function atHour(day: Date, hour: number): Date {
  const date = new Date(day);
  date.setHours(0, Math.round(hour * 60), 0, 0);
  return date;
}

/** Returns the latest date with this hour that is at least `daysAgo` days before now. */
export function lastAtHour(now: Date, daysAgo: number, hour: number): Date {
  const limit = new Date(now.getTime() - daysAgo * DAY);
  const date = atHour(limit, hour);
  return date <= limit ? date : atHour(new Date(limit.getTime() - DAY), hour);
}

/** Moves a Saturday or Sunday to the previous Friday. */
export function onWeekday(time: Date): Date {
  const date = new Date(time);
  while (date.getDay() % 6 === 0) date.setDate(date.getDate() - 1);
  return date;
}

const OPENS = 6;
const CLOSES = 19;
const STEP = 60_000;

/** Distributes `count` dates over the working hours of `days` days after `start`, but not later than `now`. */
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

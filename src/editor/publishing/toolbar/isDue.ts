/** Checks publication dates, with a tolerance for clocks that are slightly behind the server's. */
import { dateIsPast } from '~/ui/util/text/dates';

const TOLERANCE = 3000;

/** Whether the date is set and has passed, or will pass within three seconds. */
export const isDue = (date?: string | null): boolean => !!date && dateIsPast(date, null, -TOLERANCE);

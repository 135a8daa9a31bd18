/** Checks publication dates, with a tolerance for clocks that are slightly slow. */
import { dateIsPast } from '~/ui/util/text/dates';

const TOLERANCE = 3000;

/** Whether the date is set and more than three seconds ago. */
export const isDue = (date?: string | null): boolean => !!date && dateIsPast(date, null, -TOLERANCE);

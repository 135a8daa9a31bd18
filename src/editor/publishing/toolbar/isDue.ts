/** The rule for publication dates, which allows for a clock that is slightly behind the server's. */
import { dateIsPast } from '~/ui/util/text/dates';

const TOLERANCE = 3000;

/** Whether the date is set and earlier than three seconds from now. */
export const isDue = (date?: string | null): boolean => !!date && dateIsPast(date, null, -TOLERANCE);

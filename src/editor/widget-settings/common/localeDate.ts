/** Formats dates in the short format of the user's language. */
import { dayjs } from '~/foundation/state/i18n/dateLocale';

export const formatLocaleDate = (date: Date): string => dayjs(date).format('L');

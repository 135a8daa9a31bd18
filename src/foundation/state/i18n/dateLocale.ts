/** The date library with the formats that the app shows. Its languages are loaded when first needed. */
import dayjs from 'dayjs';
// Bundled, because most starts would otherwise wait for it.
import 'dayjs/locale/de';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import relativeTime from 'dayjs/plugin/relativeTime';
import type { Locale } from '../../server/records';

dayjs.extend(localizedFormat);
dayjs.extend(relativeTime);

export { dayjs };

async function loadPack(name: string): Promise<boolean> {
  if (name in dayjs.Ls) return true;
  try {
    await import(
      /* webpackInclude: /[/](bg|cs|da|de|el|es|et|fi|fr|hr|hu|it|ko|lt|lv|nb|nl|pl|pt|ro|ru|sk|sl|sr|sv|th|tr|uk|zh|zh-hk|zh-tw)\.js$/ */
      `dayjs/locale/${name}.js`
    );
    return name in dayjs.Ls;
  } catch {
    return false;
  }
}

/** Uses the first of these locales that the date library has; otherwise the language stays as it is. */
export async function setDateLocale(...choices: Locale[]) {
  for (const choice of choices) {
    const name = choice.toLowerCase();
    if (await loadPack(name)) return void dayjs.locale(name);
  }
}

/** Loads the records of a list that are newer than a time. Others may have created more than a page of them. */
import { linksStore } from '../links/LinksStore';
import type { Timestamp } from '../records';
import type { ApiCall } from './call';

interface Page<Entry> {
  data: Entry[];
  links?: object;
}

/** In addition to the newest one. */
const MAX_OLDER_PAGES = 5;

/** `older` is the link to the next older page. Every request runs through `run`. */
export async function loadSince<Entry, List extends Page<Entry>>(
  since: number,
  newest: List,
  getTime: (entry: List['data'][number]) => Timestamp | undefined,
  run: (call: ApiCall<List>) => PromiseLike<List>,
  older: 'next' | 'prev' = 'next',
): Promise<List['data']> {
  const entries = [...newest.data];
  let page = newest;
  for (let pagesLeft = MAX_OLDER_PAGES; pagesLeft > 0; pagesLeft--) {
    const oldest = older === 'next' ? page.data.at(-1) : page.data[0];
    const isNewer = oldest && Date.parse(getTime(oldest) ?? '') > since;
    const call = isNewer && linksStore.performAction<List>(page, older);
    if (!call) break;
    page = await run(call);
    entries.push(...page.data);
  }
  return entries;
}

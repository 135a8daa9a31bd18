/** Reads and writes the files of a file list: a simple list in stored markup, attributes in rendered rows. */
import { getMarkup, joinMarkup, type Markup, markup } from '~/foundation/app/markup';
import { parseInert } from '~/ui/util/inertHtml';
import { sanitizeURL } from '~/ui/util/ui/links';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { ContentBlockVisibility } from '../ContentBlockVisibility';

export const fileListBlockName = 'file-list-block';

export interface FileListItem {
  name: string;
  /** Determines the icon; usually the file's extension. */
  type: string;
  /**
   * Undefined if the attribute is missing, whereas the other fields become an empty string.
   */
  description?: string;
  /** As stored; usually ISO 8601. */
  date: string;
  url: string;
}

/**
 * Accepts null, so that callers can pass the result of `querySelector` directly; a missing element
 * reads like a missing attribute.
 */
const read = (element: Element | null, attribute: string) => element?.getAttribute(attribute) ?? '';

/**
 * An item without a link still yields a file, with empty name and URL. If the URL is not accepted,
 * the file keeps its name and the view shows it without a link.
 */
function readStoredItem(item: Element): FileListItem {
  const link = item.querySelector('a');
  return {
    name: link?.textContent ?? '',
    type: read(item, 'data-type'),
    description: link?.getAttribute('title') ?? undefined,
    date: read(item, 'data-update-time'),
    url: sanitizeURL(read(link, 'href')) ?? '',
  };
}

/** Content can imitate a rendered row, so the URL is checked here as well. */
const readRow = (row: Element): FileListItem => ({
  name: read(row.querySelector('[data-filelist-name]'), 'aria-label'),
  type: read(row, 'data-filelist-type'),
  description: row.querySelector('[data-filelist-description]')?.getAttribute('aria-label') ?? undefined,
  date: read(row.querySelector('[data-filelist-date]'), 'data-filelist-date'),
  url: sanitizeURL(read(row, 'data-filelist-url')) ?? '',
});

/**
 * The parse root decides the format: if it is another element than the block, the files are read
 * from the attributes of rendered rows, otherwise from the first `ul`. Without a `ul` the result
 * is an empty list.
 */
export function parseFileListItems(element: Element): FileListItem[] {
  const root = ContentBlockVisibility.getParseRootEl(element);
  if (root !== element) return [...root.querySelectorAll('[data-filelist-item]')].map(readRow);
  return [...(element.querySelector('ul')?.querySelectorAll('li') ?? [])].map(readStoredItem);
}

/**
 * Builds an empty skeleton first and then fills it through the DOM, which escapes names, titles
 * and URLs when the markup is written. No files give `<ul></ul>`.
 */
export function serializeFileListItems(files: FileListItem[]): Markup {
  const { updateAttribute } = ContentBlockUtil;
  const items = files.map(() => markup`<li><a></a></li>`);
  const root = parseInert(joinMarkup([markup`<ul>`, ...items, markup`</ul>`]));
  // Rows and links are matched to the files by index, so the skeleton must contain exactly one
  // `li` and one `a` for each file.
  const [rows, links] = [root.querySelectorAll('li'), root.querySelectorAll('a')];
  files.forEach(({ name, type, description, date, url }, index) => {
    updateAttribute(rows[index], 'data-type', type);
    updateAttribute(rows[index], 'data-update-time', date);
    updateAttribute(links[index], 'href', url);
    updateAttribute(links[index], 'title', description);
    // Set as text, so a name such as "1 < 2" cannot become an element.
    links[index].textContent = name;
  });
  return getMarkup(root);
}

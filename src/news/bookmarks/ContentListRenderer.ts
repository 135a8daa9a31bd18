/** Renders a paged list of compact entries: posts, and links to installations and users. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import type { Post } from '~/foundation/server/records';
import { createTextEl } from '~/ui/util/elements';
import { sanitize } from '~/ui/util/ui/html';
import { createBlankSlate } from '~/ui/widgets/pageContent/createBlankSlate';
import { getPostPath } from '../models/paths';
import { renderPostEntry } from './renderPostEntry';
import './bookmarks.css';

/**
 * Turns pages of records into DOM entries inside one list element and keeps the paging state that
 * goes with them. The constructor builds the frame, render() takes in one page at a time and moves
 * the offset on, and renderItems() adds the entries, either at once or one per animation frame.
 * The items map links these steps: it rules out duplicates, gives trim() its order and, by being
 * replaced in empty(), stops frames that still wait. After dispose() there is no wrapper, so
 * further pages are ignored.
 */
const TRIMMED_LENGTH = 15;

type ListRecord = Partial<Pick<Post, 'id' | 'channel'>> & { pluginID?: string };
/** A record or a bookmark that contains one. */
type ListEntry = ListRecord & { targetID?: string; targetType?: string; target?: ListRecord };
type ItemHook = (element: HTMLElement, record: ListRecord) => HTMLElement;

interface ContentListPage {
  total?: number;
  limit?: number;
  data?: ListEntry[];
}

interface ContentListOptions {
  type: 'posts' | 'installations' | 'users' | 'items';
  parent: HTMLElement;
  autoInsertIntoDOM?: boolean;
  showCategoryHeadline?: boolean;
  /** Otherwise one entry is added per animation frame. */
  useSynchronousRendering?: boolean;
  /** On devices without touch, makes the title a link. */
  linkItems?: boolean;
  /** Shown if the list is empty; markup. */
  blankslate?: string;
  beforeItemRender?: ItemHook;
  afterItemRender?: ItemHook;
}

export class ContentListRenderer {
  isDisposed = false;
  isEmpty = true;
  isEOF = false;
  total: number | null = null;
  /**
   * In order of insertion, on which trim() relies. An entry is registered before it is in the DOM.
   */
  items = new Map<string, { data: ListRecord; el: HTMLElement; iIdx: number }>();
  /**
   * render() also counts entries that are skipped as duplicates or for lack of an id, so this can
   * exceed items.size.
   */
  private offset = 0;
  private readonly list = domUtil.createEl('div', 'ma-list content-list');
  private wrapper: HTMLElement | null = null;
  private blankSlate: HTMLElement | null = null;

  constructor(private readonly options: ContentListOptions) {
    const { type, parent, autoInsertIntoDOM = true, showCategoryHeadline = true } = options;
    // The wrapper stays null then, which turns render() and renderItems() into no-ops.
    if (!type || !parent) return;
    this.list.classList.add(`type-${type}`);
    if (showCategoryHeadline)
      this.list.append(createTextEl('h3', '', we.i18n.get(`contentlist.headline.${type}`)));
    this.wrapper = domUtil.createEl('div', 'ma-list-wrapper', null, null, this.list);
    if (autoInsertIntoDOM) parent.append(this.list);
  }

  getWidget(): HTMLElement {
    return this.list;
  }

  getOffset(): number {
    return this.offset;
  }

  setOffset(value: unknown) {
    this.offset = Number.parseInt(String(value), 10) || 0;
  }

  hasMore(): boolean {
    return !!this.total && this.total > this.offset;
  }

  render(page?: ContentListPage | null) {
    if (!this.wrapper) return;
    if (!page?.data?.length || page.total === 0) {
      if (this.isEmpty) this.showBlankSlate();
      this.isEOF = true;
      // The list has become shorter since the last page. With the old total, empty pages would be requested for ever.
      this.total &&= this.offset;
      return;
    }
    this.isEmpty = false;
    this.blankSlate?.remove();
    this.total = page.total ?? null;
    // With a limit of 10, pages of 10, 10 and 5 entries take the offset to 10, 20 and 25, and the
    // third ends the list as 5 < 10. A missing limit counts as 0, so the length does not end the
    // list then.
    this.isEOF = page.data.length < (page.limit ?? 0);
    this.offset += page.data.length;
    this.renderItems(page.data, 0);
  }

  /**
   * Without synchronous rendering, a call builds one entry, and the frame that appends it calls
   * the method again with the next index. Skipped entries cost no frame.
   */
  renderItems(entries: ListEntry[], start: number) {
    const { items, wrapper } = this;
    if (!wrapper) return;
    for (let index = start; index < entries.length; index += 1) {
      const entry = entries[index];
      // A bookmark needs both target fields to count as one. If its target is missing, the record
      // is undefined and the next line skips it.
      const record = entry.targetID && entry.targetType ? entry.target : entry;
      if (!record?.id || items.has(record.id)) continue;
      const element = this.renderItem(record, record.id);
      items.set(record.id, { data: record, el: element, iIdx: index });
      if (this.options.useSynchronousRendering) {
        wrapper.append(element);
        continue;
      }
      requestAnimationFrame(() => {
        // The list was emptied meanwhile, which replaces the map.
        if (this.items !== items) return;
        wrapper.append(element);
        this.renderItems(entries, index + 1);
      });
      // The frame carries on from the next index. Going on with the loop as well would build the
      // remaining entries at once.
      return;
    }
    this.markEnds();
    // The map is still empty if every entry was skipped, for example on a first page of bookmarks
    // without targets.
    if (!items.size) this.showBlankSlate();
  }

  renderPost(element: HTMLElement, post: Post): HTMLElement {
    const isLinked = this.options.linkItems !== false && !App.isTouchDevice;
    return renderPostEntry(element, post, isLinked ? this.getPath(post, post.id) : undefined);
  }

  showError(retry?: () => void) {
    const reload = () => {
      this.empty();
      retry?.();
    };
    // Has to come before the slate: it clears the wrapper and resets isEOF, which showBlankSlate()
    // then sets.
    this.empty();
    this.showBlankSlate(createBlankSlate(we.i18n.get('contentlist.error'), retry && reload));
  }

  /**
   * One entry above the limit is tolerated: 16 stay as they are, while 17 are cut to 15 and the
   * offset goes back to 15, so that paging resumes there.
   */
  trim() {
    if (this.options.type !== 'items' || this.items.size <= TRIMMED_LENGTH + 1) return;
    for (const [id, { el }] of [...this.items].slice(TRIMMED_LENGTH)) {
      el.remove();
      this.items.delete(id);
    }
    this.offset = TRIMMED_LENGTH;
    this.markEnds();
  }

  empty() {
    this.isEmpty = true;
    this.isEOF = false;
    this.total = this.blankSlate = null;
    this.offset = 0;
    this.items = new Map();
    this.wrapper?.replaceChildren();
  }

  dispose() {
    this.empty();
    this.isDisposed = true;
    this.list.remove();
    this.wrapper = null;
  }

  private renderItem(record: ListRecord, id: string): HTMLElement {
    const { type, beforeItemRender, afterItemRender } = this.options;
    const path = this.getPath(record, id);
    let element: HTMLElement = domUtil.createEl('div', `item item-type-${type}`, null, {
      'data-href': path ?? null,
    });
    if (App.isTouchDevice) element.classList.add('clickable');
    if (App.isTouchDevice && path) {
      element.setAttribute('role', 'link');
      element.tabIndex = 0;
    }
    element = beforeItemRender?.(element, record) ?? element;
    if (type === 'posts') this.renderPost(element, record as Post);
    return afterItemRender?.(element, record) ?? element;
  }

  private getPath({ channel, pluginID }: ListRecord, id: string): string | undefined {
    const { type } = this.options;
    if (type === 'posts') return getPostPath(id, channel?.contentType);
    if (type === 'installations') return `/content/${pluginID || 'plugin'}/${id}`;
    return type === 'users' ? `/profile/${id}` : undefined;
  }

  /**
   * Toggles both classes on every child, since the entry that was last before a new page no longer
   * is.
   */
  private markEnds() {
    for (const element of this.wrapper?.children ?? []) {
      element.classList.toggle('first', !element.previousElementSibling);
      element.classList.toggle('last', !element.nextElementSibling);
    }
  }

  private showBlankSlate(slate?: HTMLElement) {
    const { type, blankslate = we.i18n.get(`contentlist.blank-slate.${type}`) } = this.options;
    this.blankSlate?.remove();
    this.blankSlate = slate ?? domUtil.createEl('div', 'blank-slate', sanitize(blankslate));
    this.wrapper?.append(this.blankSlate);
    this.isEOF = true;
  }
}

export default zura.deploy('trovane.ui.rendering.ContentListRenderer', () => ContentListRenderer);

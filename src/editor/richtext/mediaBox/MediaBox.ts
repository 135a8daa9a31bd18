/**
 * The thumbnails below the text of an update post. Its items are stored as a `div.media-box` after the text, and are
 * never part of the editor's content.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { createTextEl } from '~/ui/util/elements';
import { parseStored } from '~/ui/util/inertHtml';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { moveItem } from '~/ui/widgets/sortable/moveItem';
import { SortableList } from '~/ui/widgets/sortable/SortableList';
import { editAttachmentTitle } from '../plugins/attachment/editAttachmentTitle';
import { renderUploadProgress } from '../uploads/renderUploadProgress';
import type { UploadBatch } from '../uploads/UploadBatch';
import { type MediaBoxItem, readItems, writeItem } from './MediaBoxItem';
import { renderThumbnail } from './renderThumbnail';
import './mediaBox.css';

/**
 * Keeps an ordered array of entries, each pairing an item's data with the thumbnail that shows it.
 * Both load and add pass elements to append, which reads them into items and renders them, while
 * toHTML writes from the array alone and never from the thumbnails. A change therefore has to
 * reach both the array and the elements. Edits and removals do this themselves, then call update
 * for the state classes and onChange for the owner; load doesn't call onChange.
 */
interface Entry {
  id: number;
  item: MediaBoxItem;
  thumbnail: HTMLElement;
}

export class MediaBox {
  private readonly element: HTMLElement;
  private readonly uploads: HTMLElement;
  private readonly sortable: SortableList;
  private entries: Entry[] = [];
  /**
   * The highest id given so far. It isn't reset by load, so ids don't repeat within one box.
   */
  private lastId = 0;

  /** `onChange` is called whenever the user adds, edits, moves or removes an item. */
  constructor(
    parent: HTMLElement,
    private readonly onChange: () => void,
  ) {
    parent.classList.add('with-media-box');
    this.element = domUtil.createEl('div', 'media-box', null, null, parent);
    this.sortable = new SortableList(this.element, {
      items: '.item',
      handle: '.drag-handle',
      onMove: (from, to) => {
        // The stored order comes from this array, so it has to follow the move. The count stays
        // the same, so update isn't needed.
        this.entries = moveItem(this.entries, from, to);
        onChange();
      },
    });
    if (App.isMobile) this.renderSortingSwitch();
    // Stays the last child, because append inserts thumbnails before it. It has to exist before
    // the first update, which counts its children.
    this.uploads = domUtil.createEl('div', 'uploads', null, null, this.element);
    this.update();
  }

  /** Loads the media box of a stored value, and returns the value without it. */
  load(html: string): string {
    for (const { thumbnail } of this.entries) thumbnail.remove();
    this.entries = [];
    const content = parseStored(html);
    const stored = content.querySelector('.media-box');
    // Runs even without a stored box, because append also updates the classes after the old
    // entries are gone. The children are copied into an array first.
    this.append([...(stored?.children ?? [])] as HTMLElement[]);
    // Returns the given string itself, so a value without a box isn't changed by parsing and
    // serialising it.
    if (!stored) return html;
    stored.remove();
    return content.innerHTML;
  }

  /** Returns the stored form; empty if there are no items. */
  toHTML(): string {
    const items = this.entries.map(({ item }) => writeItem(item)).join('');
    return items && `<div class="media-box">${items}</div>`;
  }

  /** Accepts images, galleries, videos and attachments, in the same markup as in a text. */
  add(...contents: (Element | string)[]) {
    // Only the first element of a string is used. A string without any element gives null, which
    // is filtered out below.
    const elements = contents.map(each =>
      typeof each === 'string' ? parseStored(each).firstElementChild : each,
    );
    this.append(elements.filter(Boolean) as HTMLElement[]);
    this.onChange();
  }

  /** Shows the progress of the batch until the returned function is called. */
  showProgress(batch: UploadBatch): () => void {
    const progress = renderUploadProgress(batch, this.uploads);
    // The progress element now counts as a child of the uploads, which switches the box to its
    // loading state, even if it has no items yet.
    this.update();
    progress.scrollIntoView({ block: 'nearest' });
    return () => {
      progress.remove();
      this.update();
    };
  }

  dispose() {
    this.entries = [];
    for (const thumbnail of this.element.querySelectorAll('.item')) thumbnail.remove();
    this.sortable.destroy();
    this.element.remove();
  }

  private append(elements: HTMLElement[]) {
    // One element can give several items: a gallery with two figures adds two entries.
    for (const item of elements.flatMap(readItems)) {
      // Uses the time, but counts on when items arrive within the same millisecond. Three items
      // added at 1000 get 1000, 1001 and 1002.
      this.lastId = Math.max(Date.now(), this.lastId + 1);
      const entry = this.createEntry(item, this.lastId);
      this.entries.push(entry);
      this.uploads.before(entry.thumbnail);
    }
    this.update();
  }

  private createEntry(item: MediaBoxItem, id: number): Entry {
    // The callbacks refer to this very object, and replace and confirmRemoval find it in the array
    // by identity. So an entry is exchanged for a new one and not copied.
    const entry: Entry = {
      id,
      item,
      thumbnail: renderThumbnail(item, id, {
        onEdit: () => editAttachmentTitle(item.title, title => this.replace(entry, { ...item, title })),
        onRemove: () => this.confirmRemoval(entry),
      }),
    };
    return entry;
  }

  private replace(old: Entry, item: MediaBoxItem) {
    // Renders a new thumbnail instead of changing the old one, so that its callbacks hold the new
    // item. Id and position are kept.
    const replacement = this.createEntry(item, old.id);
    this.entries = this.entries.map(entry => (entry === old ? replacement : entry));
    old.thumbnail.replaceWith(replacement.thumbnail);
    this.update();
    this.onChange();
    // Deferred until the dialog has closed, because the button that opened it no longer exists.
    queueMicrotask(() => replacement.thumbnail.querySelector<HTMLElement>('.action-edit')?.focus());
  }

  private confirmRemoval(removed: Entry) {
    new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('editor.field.rich-text.plugin.mediabox.remove.title'),
        content: we.i18n.get('editor.field.rich-text.plugin.mediabox.remove.warning'),
        cancelButtonText: we.i18n.get('editor.field.rich-text.plugin.mediabox.remove.cancel'),
        okButtonText: we.i18n.get('editor.field.rich-text.plugin.mediabox.remove.ok'),
        okButtonClass: 'negative',
      },
      () => {
        // Read before the entry is filtered out, because the next entry then moves to this index.
        // Removing B from A, B, C gives index 1 and focuses C; removing C gives index 2, which is
        // now free, so the last entry B is focused. With no entries left, nothing is.
        const index = this.entries.indexOf(removed);
        this.entries = this.entries.filter(entry => entry !== removed);
        removed.thumbnail.remove();
        this.update();
        this.onChange();
        const neighbour = this.entries[index] ?? this.entries.at(-1);
        queueMicrotask(() => neighbour?.thumbnail.querySelector<HTMLElement>('.action-remove')?.focus());
      },
    );
  }

  /** On phones, dragging a thumbnail scrolls the page until sorting is switched on. */
  private renderSortingSwitch() {
    const button = createTextEl('button', 'toggle-sorting', '', { type: 'button' });
    const setSorting = (isOn: boolean) => {
      this.sortable.disabled = !isOn;
      this.element.classList.toggle('draggable', isOn);
      button.textContent = isOn
        ? we.i18n.get('editor.field.rich-text.plugin.mediabox.sorting.off')
        : we.i18n.get('editor.field.rich-text.plugin.mediabox.sorting.on');
    };
    setSorting(false);
    // The current disabled state is the new sorting state: disabled means that the click turns
    // sorting on.
    button.addEventListener('click', () => setSorting(this.sortable.disabled));
    this.element.prepend(button);
  }

  private update() {
    const { classList, dataset } = this.element;
    const count = this.entries.length;
    const isLoading = this.uploads.childElementCount > 0;
    classList.toggle('loading', isLoading);
    // A running upload keeps the box from counting as empty.
    classList.toggle('empty', !count && !isLoading);
    // Exactly one of these classes is set, and count-3 stands for three or more. Five entries give
    // count-3, while data-count says 5.
    for (const each of [0, 1, 2, 3]) classList.toggle(`count-${each}`, each === Math.min(count, 3));
    dataset.count = String(count);
    this.sortable.refresh();
  }
}

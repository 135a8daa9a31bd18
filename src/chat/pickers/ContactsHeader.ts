/** The header of the contact picker: back, title, the mode button, and on a phone search and progress. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Header, type HeaderButtonSpec } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { createPanelButton } from '../panel';

interface ContactsHeaderOptions {
  title: string;
  groupMode: boolean;
  editMode: boolean;
  headless: boolean;
  onBack(event: Event): void;
  onMode(): void;
  /** Undefined if there is no search. */
  onSearch?: () => void;
}

/**
 * In milliseconds.
 */
const DONE_MARK_DURATION = 800;

/**
 * The layout is chosen once, in the constructor. The view later changes the header through
 * `setConfirmable` and `showProgress`, both of which tolerate a layout without the element
 * concerned.
 */
export class ContactsHeader {
  readonly widget: HTMLElement;
  private pageHeader?: Header;
  /**
   * Created as a field, since the constructor already needs it to build the phone header. It is
   * inserted there in edit mode; elsewhere it stays detached and `showProgress` has no visible
   * effect.
   */
  private readonly progress = domUtil.createEl('span', 'loading-wrapper right right-2 we-icon');

  constructor(private readonly options: ContactsHeaderOptions) {
    this.widget = App.isMobile ? this.renderForMobile() : this.renderForBrowser();
  }

  /**
   * Outside group mode the same button opens the group panel and must work without a selection. A
   * headless header has no button, hence the optional call.
   */
  setConfirmable(isConfirmable: boolean) {
    if (this.options.groupMode)
      this.widget.querySelector('.group-mode')?.toggleAttribute('disabled', !isConfirmable);
  }

  showProgress(state: 'loading' | 'done' | 'none') {
    const { progress } = this;
    // Emptied first, so overlapping changes do not stack up spinners.
    progress.replaceChildren();
    progress.classList.toggle('done', state === 'done');
    if (state === 'loading') new Spinner({ parent: progress }, { radius: 4, length: 3 });
    if (state === 'done') setTimeout(() => progress.classList.remove('done'), DONE_MARK_DURATION);
  }

  dispose() {
    this.pageHeader?.dispose();
  }

  private get modeLabel() {
    return we.i18n.get(
      this.options.groupMode ? 'widget.chat.contacts.done' : 'widget.chat.conversation.create.group.label',
    );
  }

  private renderForBrowser() {
    const { title, groupMode, headless, onBack, onMode } = this.options;
    const header = domUtil.createEl('div', 'header');
    // The empty element is still returned, because the view inserts the header in either case.
    if (headless) return header;
    const text = we.i18n.get(groupMode ? 'widget.chat.contacts.done' : 'widget.chat.contacts.group');
    const mode = createPanelButton('group-mode custom', text, onMode);
    mode.ariaLabel = this.modeLabel;
    const back = createPanelButton('back', we.i18n.get('widget.chat.contacts.back'), onBack);
    header.append(back, createTextEl('strong', 'title', title), mode);
    return header;
  }

  private renderForMobile() {
    const { title, groupMode, editMode, onBack, onMode, onSearch } = this.options;
    // In edit mode the progress element takes the outer place with `right-2`, so the search button
    // does without it.
    const search: HeaderButtonSpec = {
      type: `search-button we-icon right${editMode ? '' : ' right-2'}`,
      text: IconChar.search,
      label: we.i18n.get('chat.inbox.search'),
      action: onSearch,
    };
    const mode: HeaderButtonSpec = {
      type: 'group-mode we-icon right',
      text: groupMode ? IconChar.checkmark : IconChar.group,
      label: this.modeLabel,
      action: onMode,
    };
    const searches = onSearch ? [search] : [];
    // Edit mode has no mode button: each tap takes effect at once and there is nothing to confirm.
    this.pageHeader = new Header({
      title: { text: title },
      buttons: [{ action: onBack }, ...(editMode ? [this.progress, ...searches] : [...searches, mode])],
      asOverlay: true,
      bypassComponent: true,
    });
    return this.pageHeader.getWidget();
  }
}

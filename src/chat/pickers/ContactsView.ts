/** The elements of the contact picker: header, search bar, selection summary and list. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { getOverlayTransition } from '~/navigation/pages/pageButtons';
import { classNames } from '~/ui/util/classNames';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { AutocompleteSearch } from './AutocompleteSearch';
import { ContactList } from './ContactList';
import type { ContactsOptions } from './Contacts';
import { ContactsHeader } from './ContactsHeader';
import { getChatSourceNames } from './chatSources';
import type { Participants } from './Participants';
import './contacts.css';

interface ContactsViewOptions extends ContactsOptions {
  title: string;
  getParticipants(): Participants;
  onBack(event: Event): void;
  onMode(): void;
  onTap(id: string): void;
}

/**
 * Holds no selection of its own. Header, summary and list are redrawn from the participants that
 * the picker supplies.
 */
export class ContactsView {
  readonly widget: HTMLElement;
  readonly header: ContactsHeader;
  readonly list: ContactList;
  /**
   * Undefined if the search API is unavailable; the list then shows its hint and has no source.
   */
  readonly search?: AutocompleteSearch;
  private readonly metaArea = domUtil.createEl('div', 'meta-area', null, { role: 'status' });

  constructor(private readonly options: ContactsViewOptions) {
    const { groupMode = false, editMode = false, headless = false, renderMe, installationID } = options;
    const hasSearch = we.api.search.available;
    const className = classNames(
      'contacts chat-panel',
      App.isMobile ? `page ${getOverlayTransition()}` : hasSearch && 'with-search',
      groupMode && 'with-multi-select',
    );
    this.widget = domUtil.createEl('div', className);
    // The search is created further down, so the header and the list get functions that look it up
    // when they are called.
    const onSearch = hasSearch ? () => this.search?.show() : undefined;
    // The named values come after the spread, so an option that is undefined is replaced by its
    // default of false.
    this.header = new ContactsHeader({ ...options, groupMode, editMode, headless, onSearch });
    this.list = new ContactList({
      ...options,
      groupMode,
      editMode,
      getSource: () => this.search?.autocomplete,
    });
    this.widget.append(this.header.widget);
    if (hasSearch) {
      this.search = new AutocompleteSearch({
        installationID,
        framed: App.isMobile,
        activeByDefault: !App.isMobile,
        types: getChatSourceNames(groupMode),
        // Hides the signed-in user unless `renderMe` is set. The user is looked up per item, not
        // captured when the view is built.
        itemFilter: ({ id }) => renderMe || id !== we.authMgr.getUser()?.id,
        onRefresh: (items, isNextPage) => this.list.render(items, isNextPage),
      });
      this.widget.append(this.search.getWidget());
    }
    this.widget.append(this.metaArea, this.list.content);
    // Moves the summary above the header; an element has one place in the page, so it leaves its
    // spot above the list.
    if (editMode && !App.isMobile) this.widget.prepend(this.metaArea);
  }

  /** Before the first results, the spinner is shown in the list instead of the field. */
  showLoading() {
    if (!this.search) return this.list.showBlankSlate();
    this.list.showLoading();
    this.search.setInputLoaderVisibility(false);
  }

  renderSelection() {
    const participants = this.options.getParticipants();
    // Setting the text also removes a spinner that `setCreating` put here.
    this.metaArea.textContent = participants.getSummary();
    this.header.setConfirmable(participants.size > 0);
  }

  setCreating(isCreating: boolean) {
    this.list.list.classList.toggle('loading', isCreating);
    // Must run before the spinner is added, because it replaces the content of the summary. With
    // `isCreating` false, this alone takes the spinner away.
    this.renderSelection();
    if (isCreating) new Spinner({ parent: this.metaArea }, { radius: 4, length: 3 });
  }

  dispose() {
    this.list.dispose();
    this.search?.dispose();
    this.header.dispose();
    this.widget.remove();
  }
}

/** The header of a conversation: its name and the button for its settings, on a phone also the back button. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Header, type HeaderButtonSpec } from '~/navigation/shell/header/Header';
import { IconChar } from '~/ui/icons/IconChar';
import { createTextEl } from '~/ui/util/elements';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { type ConversationEntity, getConversationName } from '../ConversationEntity';

interface HeaderActions {
  onBack(event: Event): void;
  onSettings(): void;
}

interface HeaderState {
  name: string;
  isMuted: boolean;
  type?: ConversationEntity['type'];
  glyph: string;
}

export class ConversationHeader {
  /**
   * Not constant: on phones each effective render puts the element of a new page header here, so
   * read it afresh instead of keeping a reference.
   */
  widget: HTMLElement = domUtil.createEl('div', 'header');
  private pageHeader?: Header;
  /**
   * The JSON of the last state shown. No state serializes to an empty string, so the first render
   * goes through even without a conversation.
   */
  private renderedState = '';

  constructor(private readonly actions: HeaderActions) {}

  /** Does nothing if the header would not change. */
  render(conversation?: ConversationEntity) {
    // Decides only the glyph, not whether there is a button. A direct conversation gets the
    // settings glyph even without an update link, a group without that link gets the info glyph,
    // and so does a missing conversation.
    const mayChange = conversation?.type === 'direct' || !!conversation?.settings?.links?.update;
    const state: HeaderState = {
      name: conversation ? getConversationName(conversation) : '',
      isMuted: !!conversation?.status?.muted,
      type: conversation?.type,
      glyph: mayChange ? IconChar.settings2 : IconChar.info,
    };
    // Comparing strings works because the literal above lists its keys in a fixed order. Whatever
    // a renderer is to show has to be part of the state, or a change to it alone would stop here.
    if (JSON.stringify(state) === this.renderedState) return;
    this.renderedState = JSON.stringify(state);
    if (App.isMobile) this.renderForMobile(state);
    else this.renderForBrowser(state);
  }

  dispose() {
    this.pageHeader?.dispose();
  }

  private renderForBrowser({ name, type, glyph }: HeaderState) {
    const label = we.i18n.get('widget.chat.conversation.settings');
    const button = createTextEl('button', 'light right we-icon no-styles', glyph, {
      type: 'button',
      'aria-label': label,
      title: label,
    });
    button.addEventListener('click', this.actions.onSettings);
    const settings = domUtil.createEl('span', type === 'group' ? 'info edit-group' : 'info internal-link');
    settings.append(button);
    // Replacing the children also drops the previous button together with its click listener, so
    // repeated renders do not add up handlers.
    this.widget.replaceChildren(createTextEl('strong', 'user-name', name), settings);
  }

  private renderForMobile({ name, isMuted, type, glyph }: HeaderState) {
    const { onBack, onSettings } = this.actions;
    const label = we.i18n.get('widget.chat.conversation.settings');
    const settings: HeaderButtonSpec = {
      type: 'info right we-icon',
      text: glyph,
      label,
      action: onSettings,
      position: 'right',
      component: (
        <IconButton
          className={`header-button-conversation-${type}`}
          char={glyph}
          label={label}
          onClick={onSettings}
        />
      ),
    };
    // Each phone render builds a new page header, so the former one is disposed of first. On the
    // first render there is none, and this does nothing.
    this.dispose();
    this.pageHeader = new Header({
      title: { text: name, icon: isMuted ? IconChar.mute : undefined },
      buttons: [{ action: onBack }, ...(type ? [settings] : [])],
      asOverlay: true,
    });
    const widget = this.pageHeader.getWidget();
    widget.classList.toggle('muted', isMuted);
    // The old element has to be replaced while the field still refers to it. With the assignment
    // first, the new element would be asked to replace itself and never reach the page.
    this.widget.replaceWith(widget);
    this.widget = widget;
  }
}

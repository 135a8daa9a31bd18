/**
 * A mention ("@" and a name) that links to the user's profile. Comments and feeds contain many of them, so the link is
 * plain markup without a view to load; its styles are in `ui/theme/base.css`.
 */
import { App } from '~/foundation/app/App';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { toPlainText } from '~/ui/util/text/plainText';
import { name } from '~/ui/util/ui/people/names';
import { editorMarkup } from '../../editorMarkup';
import type { BlockDefinition } from '../BlockDefinition';
import { removeBlockMarkers } from '../BlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';

const attributes = ['user-id', 'label'];

/**
 * A mention of the signed-in user shows the name from the current user record, so it can differ
 * from the stored label. Other mentions show the label as plain text, without a request for the
 * user.
 */
function createMention({ userId, label }: { userId: string; label: string }): HTMLElement {
  const isSelf = we.authMgr.getUserId() === userId;
  // The ID is encoded so that a character such as "/" stays within one path segment.
  const href = `/profile/${encodeURIComponent(userId)}`;
  const text = isSelf ? `@${name(we.authMgr.getUser())}` : toPlainText(label);
  const classes = classNames('user-mention', isSelf && 'user-mention-self');
  // Without profile pages there is nothing to open, so the mention becomes a span with the same
  // classes but no `href` and no click handler.
  if (App.getWhitelabelOption('disableProfile')) return createTextEl('span', classes, text);
  const link = createTextEl('a', `${classes} clickable internal-link`, text, { href });
  // The default action is cancelled before the checks, so the browser does not follow the `href`
  // in the editor or when the click is suppressed either. In the remaining case the app navigates
  // itself, without loading the page again.
  link.addEventListener('click', event => {
    event.preventDefault();
    event.stopPropagation();
    if (!Accessibility.cancelEventIfPrevented(event) && !ContentBlockUtil.isInEditor(link))
      NavigationMgr.goTo(href);
  });
  return link;
}

export const MentionBlockDefinition: BlockDefinition = {
  name: 'mention-block',
  attributes,
  blockLevel: 'inline',
  configurationSchema: {},
  // A custom element must extend the `HTMLElement` of the window that registers it, so the class
  // is created per window, for example for an editor frame.
  factory: (win = window) =>
    class MentionBlock extends win.HTMLElement {
      static observedAttributes = attributes;

      get props() {
        return { userId: this.getAttribute('user-id') ?? '', label: this.getAttribute('label') ?? '' };
      }

      /**
       * The marker class is set after the first render, and `attributeChangedCallback` relies on
       * it.
       */
      connectedCallback() {
        this.renderBlockView();
        this.classList.add(editorMarkup.connected);
      }

      /**
       * The browser also reports the initial attributes, before the element is connected. Those
       * calls are ignored, since `connectedCallback` renders with all attributes present.
       */
      attributeChangedCallback() {
        if (this.isConnected && this.classList.contains(editorMarkup.connected)) this.renderBlockView();
      }

      renderBlockView() {
        if (this.props.userId && ContentBlockUtil.shouldRender(this))
          this.replaceChildren(createMention(this.props));
        else this.unmount();
      }

      /**
       * Writing the label as text and reading it back as markup escapes it: "R&D" becomes
       * "R&amp;D". It reads the attribute directly because `restoreStoredForm` may call it on a
       * copy without the `props` getter.
       */
      getStoredHTML() {
        return createTextEl('span', '', this.getAttribute('label') ?? '').innerHTML;
      }

      /**
       * Replaces the link with the bare label, so the name stays readable when there is no user ID
       * or the block should not render.
       */
      unmount() {
        this.textContent = this.props.label;
        removeBlockMarkers(this);
      }
    },
};

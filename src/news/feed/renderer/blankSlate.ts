/** Messages shown instead of posts: there are none, or they could not be loaded. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { retryWhileShown } from '~/foundation/runtime/retryLoads';
import type { TextKey } from '~/foundation/state/i18n/TextKey';
import { createTextEl } from '~/ui/util/elements';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { onClickPublicAreaLoginHint } from '~/ui/util/ui/signInHint';
import type { FeedRenderer } from './FeedRenderer';
import '~/ui/widgets/pageContent/pageContent.css';

export function _showBlankSlate(this: FeedRenderer, content = createDefaultContent()) {
  // The first message stays until `_hideBlankSlate` removes it; further calls change nothing.
  if (this.blankSlate) return;
  this.blankSlate = content;
  this.root.append(content);
  // While `total` is null, `hasMore` depends on this flag alone, so it reports false as long as
  // the message is shown.
  this.isEOF = true;
}

export function _hideBlankSlate(this: FeedRenderer) {
  // Without a message `isEOF` keeps its value, which is why `empty` resets the flag separately
  // after `forget`.
  if (!this.blankSlate) return;
  this.blankSlate.remove();
  this.blankSlate = null;
  this.isEOF = false;
}

/** Replaces the whole content. With `retry`, a button is shown. */
export function showError(this: FeedRenderer, retry?: (() => unknown) | null) {
  const slate = domUtil.createEl('div', 'blank-slate');
  slate.append(createTextEl('p', '', we.i18n.get('feed.error')));
  if (App.isPublic) {
    slate.append(createTextEl('p', 'public-error', we.i18n.get('feed.error.public')));
    slate.append(createButton('default', 'feed.public.login.button', onClickPublicAreaLoginHint));
  }
  if (typeof retry === 'function') {
    // Empties first, so that `retry` starts with the message gone, `offset` at 0 and `total` at
    // null.
    const reload = () => {
      this.empty();
      retry();
    };
    retryWhileShown(slate, reload);
    slate.append(createButton(App.isPublic ? 'light' : 'default', 'feed.error.reload', reload));
  }
  // Must come before the new message is shown. It removes an earlier message, which would
  // otherwise block the new one, and in the reverse order it would remove the new one too.
  this.empty();
  this._showBlankSlate(slate);
}

function createButton(className: string, textKey: TextKey, onClick: (event: Event) => unknown) {
  const button = createTextEl('button', className, we.i18n.get(textKey), { type: 'button' });
  button.addEventListener('click', onClick);
  return button;
}

/** Includes links to the channel and group managers, if the user has them. */
export function createDefaultContent(): HTMLElement {
  const slate = createTextEl('div', 'blank-slate', we.i18n.get('feed.blank-slate'));
  const links = [
    we.authMgr.hasGroups() && createLink('groups'),
    we.authMgr.hasFlag(FeatureFlag.PREVIEW_CHANNEL_SUBSCRIPTIONS) && createLink('channels'),
  ].filter(link => !!link);
  // Without a user or without any available manager, the sentence about subscriptions is left out.
  if (!we.authMgr.hasUser() || !links.length) return slate;

  // The links take the place of `{0}`: for `Choose {0} here`, `before` is `Choose ` and `after` is
  // ` here`. If a translation lacks the placeholder, `after` is empty and the links end the
  // sentence.
  const [before, after = ''] = we.i18n.get('feed.blank-slate.subscriptions').split('{0}');
  const separator = links.length > 1 ? we.i18n.get('feed.blank-slate.subscriptions.separator') : '';
  // With both links the separator stands between groups and channels. With one link, the separator
  // is an empty string and `slice(1)` adds nothing.
  slate.append(' ', before, links[0], separator, ...links.slice(1), after);
  return slate;
}

function createLink(name: 'groups' | 'channels'): HTMLAnchorElement {
  const className = name === 'groups' ? 'group-subscriptions' : 'channel-subscriptions';
  const text = we.i18n.get(`feed.blank-slate.subscriptions.${name}`);
  if (App.isMobile) return createTextEl('a', className, text, { href: `/settings/${name}` });
  // Opens the manager in a dialog on desktops.
  const link = createTextEl('a', className, text, { role: 'button', tabindex: 0 });
  // The link has no `href`, so the click does all the work. It is also kept from handlers on
  // surrounding elements.
  link.addEventListener('click', event => {
    event.preventDefault();
    event.stopPropagation();
    // The manager's code is only loaded on the click, so the import can fail. Nothing awaits the
    // promise, so the rejection has to be handled here.
    openManager(name).catch(defaultOnError);
  });
  return link;
}

async function openManager(name: 'channels' | 'groups') {
  if (name === 'channels') (await import('../../channels/ChannelManager')).channelManager.show();
  else (await import('../../groups/GroupManager')).groupManager.show();
}

/** Copies or moves several posts to another channel. */
import { createTextEl } from '~/ui/util/elements';
import { BulkDialog } from './BulkDialog';
import { type BulkChannel, type BulkPost, getSelectedPosts, type PostSelection } from './BulkPost';
import { ChannelSelect } from './ChannelSelect';

/**
 * Sends the selected posts to a chosen channel, either as new articles or by changing the channel
 * ID of the existing ones. createTransfer takes the action first and returns the function that
 * opens the dialog, so copying and moving share one flow. The dialog gets its target from the
 * channel select, passes it to send with a post, and hands it to onDone at the end. Its OK button
 * stays disabled until the channels have loaded.
 */
const getCopyTexts = (isSingle: boolean) => ({
  headline: isSingle ? we.i18n.get('posts.copy.headline.single') : we.i18n.get('posts.copy.headline'),
  text: isSingle ? we.i18n.get('posts.copy.text') : we.i18n.get('posts.copy.text.all'),
  okButtonText: we.i18n.get('posts.copy'),
  cancelButtonText: we.i18n.get('posts.copy.cancel'),
  loadingText: we.i18n.get('posts.copy.loading'),
  doneText: we.i18n.get('posts.copy.done'),
});

const getMoveTexts = (isSingle: boolean) => ({
  headline: isSingle ? we.i18n.get('posts.move.headline.single') : we.i18n.get('posts.move.headline'),
  text: isSingle ? we.i18n.get('posts.move.text') : we.i18n.get('posts.move.text.all'),
  okButtonText: we.i18n.get('posts.move'),
  cancelButtonText: we.i18n.get('posts.move.cancel'),
  loadingText: we.i18n.get('posts.move.loading'),
  doneText: we.i18n.get('posts.move.done'),
});

export const openChannelAdministration = (channelID: string) =>
  void NavigationMgr.goTo(`/admin/plugin/news/${channelID}/`, { ignoreHasChanged: true });

/** Direct links lead to the original, and only work for posts in the public area. */
function createCopy(post: BulkPost, channel: BulkChannel, isTargetPublic: boolean) {
  const { acknowledgingEnabled, channelID, commentingEnabled, contents, highlighted, likingEnabled } = post;
  // With the content type "pages" and the post ID "7", this looks for "page/7" in the default URL.
  // A post without that URL has no direct link.
  const isDirect = !!post.sharingURLs?.default?.includes(`${channel.contentType?.slice(0, -1)}/${post.id}`);
  const sharingEnabled = !!post.sharingEnabled && (!isDirect || isTargetPublic);
  // Spreading false adds nothing, so a copy without sharing has no sharingURLs at all. A direct
  // link is not carried over, because it contains the ID of the original.
  return {
    acknowledgingEnabled,
    channelID,
    commentingEnabled,
    contents,
    highlighted,
    likingEnabled,
    sharingEnabled,
    ...(sharingEnabled && { sharingURLs: isDirect ? { default: '' } : post.sharingURLs }),
  };
}

const createTransfer =
  (action: 'copy' | 'move') =>
  (
    selection: PostSelection,
    channel: BulkChannel,
    onSameChannel?: () => void,
    beforeAction?: () => unknown,
  ) => {
    const posts = getSelectedPosts(selection);
    // An empty selection opens no dialog. Exactly one post selects the singular headline and text.
    if (!posts.length) return;
    const { text, ...texts } = (action === 'copy' ? getCopyTexts : getMoveTexts)(posts.length === 1);
    const paragraph = createTextEl('p', '', text);
    const select = new ChannelSelect(text);
    const content = document.createElement('div');
    content.append(paragraph, select.element);

    const dialog = new BulkDialog({
      ...texts,
      posts,
      content,
      cssClass: 'post-transfer',
      okButtonClass: 'disableButton',
      beforeAction,
      getTarget: () => select.value,
      send: (post, target) =>
        action === 'copy'
          ? we.api.createArticle(target, createCopy(post, channel, select.isPublic(target)))
          : we.api.updateArticle(post.id, { channelID: target }),
      // If the target is the channel the posts came from, the caller can refresh its view through
      // onSameChannel. Any other target leads to that channel's administration page.
      onDone: target => (target === channel.id ? onSameChannel?.() : openChannelAdministration(target)),
    });
    dialog.okButton?.setAttribute('aria-disabled', 'true');
    // Loading is not awaited, so the button must be disabled before this line. The class and the
    // ARIA attribute have to be removed together. The position is recalculated in both cases,
    // since the content may have changed its size.
    void select.load(channel, action === 'copy').then(hasChannels => {
      if (hasChannels) {
        dialog.okButton?.classList.remove('disableButton');
        dialog.okButton?.removeAttribute('aria-disabled');
      } else paragraph.remove();
      dialog.recalcPos();
    });
  };

export const copyPosts = createTransfer('copy');
export const movePosts = createTransfer('move');

/** Publishes the drafts among several posts, or unpublishes the published ones. */
import { domUtil } from '~/foundation/app/domUtil';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { createTextEl } from '~/ui/util/elements';
import { Switch } from '~/ui/widgets/controls/Switch';
import { Growl } from '~/ui/widgets/growl/Growl';
import { BulkDialog } from './BulkDialog';
import { type BulkChannel, getSelectedPosts, type PostSelection } from './BulkPost';

interface NotificationChoice {
  /**
   * Sent to the backend unchanged, so the exact wording matters, including the comma and space in
   * "push, email".
   */
  notificationChannels: string;
  /** Inserted into "All readers of the channel will be notified …". */
  how: string;
}

/**
 * Returns undefined if the channel allows neither kind or has no list of allowed ones. The dialog
 * then has no switch, and the request says nothing about notifications.
 */
function getNotificationChoice(channel: BulkChannel): NotificationChoice | undefined {
  const push = channel.notificationChannelsAllowed?.includes('push');
  const email = channel.notificationChannelsAllowed?.includes('email');
  if (push && email)
    return { notificationChannels: 'push, email', how: we.i18n.get('posts.publish.text.notify.both') };
  if (push) return { notificationChannels: 'push', how: we.i18n.get('posts.publish.text.notify.push') };
  if (email) return { notificationChannels: 'email', how: we.i18n.get('posts.publish.text.notify.email') };
  return undefined;
}

/** Returns the element that contains the switch. */
function renderNotificationChoice(content: HTMLElement, how: string, onToggle: (isOn: boolean) => void) {
  const hint = createTextEl('p', 'notification-hint', we.i18n.get('posts.publish.text.notify', how));
  const caption = we.i18n.get('posts.publish.text.notify.send');
  content.append(hint);
  const row = domUtil.createEl('div', 'input-group notification-switch', null, null, content);
  row.append(createTextEl('span', '', caption));
  const holder = domUtil.createEl('div', null, null, null, row);
  // Keeps the hint in step with the switch, so that the dialog does not announce a notification
  // that will not be sent.
  const toggle = (isOn: boolean) => {
    hint.classList.toggle('hide-hint', !isOn);
    onToggle(isOn);
  };
  mount(holder, <Switch status label={caption} touchActiveState onToggle={toggle} />);
  // The caller needs this element to unmount the switch when the dialog is hidden.
  return holder;
}

/**
 * The case of a single post is checked first because 1 of 1 would also match the second condition.
 * 3 of 3 gives the text for all, and 1 of 2 the one that names both numbers.
 */
function getPublishText(affected: number, given: number): string {
  if (given === 1) return we.i18n.get('posts.publish.text.single', [affected, given]);
  if (affected === given) return we.i18n.get('posts.publish.text.all', [affected, given]);
  return we.i18n.get('posts.publish.text', [affected, given]);
}

function getUnpublishText(affected: number, given: number): string {
  if (given === 1) return we.i18n.get('posts.unpublish.text.single', [affected, given]);
  if (affected === given) return we.i18n.get('posts.unpublish.text.all', [affected, given]);
  return we.i18n.get('posts.unpublish.text', [affected, given]);
}

/** `onDone` is also called after an error, with that error, because some posts may have been changed. */
export function publishPosts(
  selection: PostSelection,
  channel?: BulkChannel | null,
  onDone?: (error?: unknown) => void,
) {
  // Without a channel nothing happens, not even a message, because the notification choice depends
  // on it.
  if (!selection || !channel) return;
  // Kept separately from the drafts, because the text of the dialog compares the two numbers.
  const given = getSelectedPosts(selection);
  const posts = given.filter(post => !post.published);
  // Also reached with an empty selection. `onDone` is not called, as nothing has changed.
  if (!posts.length) return void new Growl(we.i18n.get('posts.publish.no-drafts'), { type: 'info' });

  const content = document.createElement('div');
  content.append(createTextEl('p', '', getPublishText(posts.length, given.length)));
  const choice = getNotificationChoice(channel);
  // Read when the requests are sent and not when the dialog is created. If the user changes the
  // switch before a retry, the remaining posts use the new setting, while those already published
  // are not sent again.
  let shallNotify = true;
  const holder =
    choice &&
    renderNotificationChoice(content, choice.how, isOn => {
      shallNotify = isOn;
    });
  new BulkDialog({
    posts,
    content,
    cssClass: 'post-push',
    headline:
      posts.length === 1
        ? we.i18n.get('posts.publish.headline.single')
        : we.i18n.get('posts.publish.headline'),
    okButtonText: we.i18n.get('posts.publish'),
    okButtonClass: 'positive',
    cancelButtonText: we.i18n.get('posts.publish.cancel'),
    loadingText: we.i18n.get('posts.publish.loading'),
    doneText: we.i18n.get('posts.publish.done'),
    // For a channel that allows push, the field is "push" or, with the switch off, null. Without a
    // choice, the spread adds nothing and the field is absent.
    send: ({ id }) =>
      we.api.updateArticle(id, {
        published: true,
        ...(choice && { notificationChannels: shallNotify ? choice.notificationChannels : null }),
      }),
    // The wrapper drops the target that `BulkDialog` passes. Handed on directly, that string would
    // arrive as the `error` argument and make a success look like a failure.
    onDone: () => onDone?.(),
    onFailure: onDone,
    // The switch is mounted separately from the dialog, so it has to be unmounted separately too.
    // Doing this on hiding covers cancelling as well as success, and keeps the switch usable while
    // the dialog stays open after an error.
    onHide: () => safeUnmount(holder),
  });
}

/** Calls `onDone` like `publishPosts`. */
export function unpublishPosts(selection: PostSelection, onDone?: (error?: unknown) => void) {
  // Unlike `publishPosts`, an empty selection ends silently here. The message appears only if
  // posts are selected but none of them is published.
  const given = getSelectedPosts(selection);
  if (!given.length) return;
  const posts = given.filter(post => post.published);
  if (!posts.length) return void new Growl(we.i18n.get('posts.unpublish.no-publishs'), { type: 'info' });

  new BulkDialog({
    posts,
    content: createTextEl('p', '', getUnpublishText(posts.length, given.length)),
    headline:
      posts.length === 1
        ? we.i18n.get('posts.unpublish.headline.single')
        : we.i18n.get('posts.unpublish.headline'),
    okButtonText: we.i18n.get('posts.unpublish'),
    okButtonClass: 'negative',
    cancelButtonText: we.i18n.get('posts.unpublish.cancel'),
    loadingText: we.i18n.get('posts.unpublish.loading'),
    doneText: we.i18n.get('posts.unpublish.done'),
    // Contains no notification field, so this operation needs neither a channel nor a switch.
    send: ({ id }) => we.api.updateArticle(id, { published: false }),
    // Called without arguments for the same reason as in `publishPosts`.
    onDone: () => onDone?.(),
    onFailure: onDone,
  });
}

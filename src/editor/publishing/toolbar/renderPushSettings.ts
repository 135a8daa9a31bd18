/** The notification settings of the toolbar: whether readers are notified about the post by push or e-mail. */
import type { NotificationChannel } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { classNames } from '~/ui/util/classNames';
import { createIcon, createTextEl } from '~/ui/util/elements';
import type { BoxContext } from './BoxContext';
import { appendBlock, appendRow, appendSwitch, createHelpMarker } from './elements';
import { isDue } from './isDue';
import type { ToolbarPost } from './ToolbarPost';

const getTexts = (kind: NotificationChannel) =>
  kind === 'push'
    ? {
        title: we.i18n.get('editor.toolbar.notifications.push'),
        description: we.i18n.get('editor.toolbar.notifications.push.tooltip'),
      }
    : {
        title: we.i18n.get('editor.toolbar.notifications.email'),
        description: we.i18n.get('editor.toolbar.notifications.email.tooltip'),
      };

/**
 * The order matters: a post that already has a publication date gets the text about notifying
 * again, whatever its channel's type. The text for articles is the fallback, also when there is no
 * channel.
 */
function getUnpublishedWarning({ published, channel }: ToolbarPost): string {
  if (published) return we.i18n.get('editor.notification.unpublished.repush');
  if (channel?.type === 'pictures') return we.i18n.get('editor.notification.unpublished.pictures');
  if (channel?.type === 'updates') return we.i18n.get('editor.notification.unpublished.updates');
  return we.i18n.get('editor.notification.unpublished.articles');
}

/**
 * Describes the channels stored with a scheduled post, not the switches. Without stored channels
 * the text says that none is set.
 */
function getPendingText({ notificationChannels = [] }: ToolbarPost): string {
  const [push, email] = [notificationChannels.includes('push'), notificationChannels.includes('email')];
  if (push && email) return we.i18n.get('editor.toolbar.notifications.set.both');
  if (push) return we.i18n.get('editor.toolbar.notifications.set.push');
  if (email) return we.i18n.get('editor.toolbar.notifications.set.email');
  return we.i18n.get('editor.toolbar.notifications.set.none');
}

function createHeading(post: ToolbarPost): HTMLElement {
  const heading = createTextEl('h3', '', we.i18n.get('editor.toolbar.notifications.title'));
  // The warning depends on the channel, not the post. It has the same condition as the disabled
  // switches in `renderSwitch`, so it explains why they cannot be used.
  if (post.channel?.published) return heading;
  const marker = createIcon(IconChar.attention);
  marker.classList.add('warning');
  heading.classList.add('tooltip-parent');
  // Lets keyboard users focus the heading to read the tooltip.
  heading.tabIndex = 0;
  heading.append(marker, createTextEl('span', 'tooltip left', getUnpublishedWarning(post)));
  return heading;
}

function renderSwitch(
  context: BoxContext,
  list: HTMLElement,
  kind: NotificationChannel,
  onChange?: () => void,
) {
  const { post, settings, isClient } = context;
  const disabled = !post.channel?.published;
  const { title, description } = getTexts(kind);
  // A choice made earlier wins over the channel's default. As `??` skips only null and undefined,
  // an explicit false is kept: with `{ push: false }` stored and push among the defaults, the
  // switch starts off.
  const status =
    settings.notifications?.[kind] ?? !!post.channel?.notificationChannelsDefault?.includes(kind);
  // Copies the other kind's value, so toggling push does not lose the choice for e-mail.
  const store = (isOn: boolean) => {
    settings.notifications = { ...settings.notifications, [kind]: isOn };
  };
  // Stores the initial status without a click, since `reportPush` reads only the settings. A
  // default of push that nobody touches is thus still reported as "push".
  store(status);
  // A disabled switch has no marker, as the heading already carries the warning.
  const hasHelp = !isClient && !disabled;
  appendSwitch(context, appendRow(context, list, disabled ? 'disabled' : ''), {
    title,
    description,
    status,
    disabled,
    help: hasHelp ? createHelpMarker(description, `/admin/img/${kind}_notification.png`) : undefined,
    onToggle: isOn => {
      // Must come before `onChange`, so that the callback reads the new value.
      store(isOn);
      onChange?.();
    },
  });
}

export function renderPushSettings(context: BoxContext, body: HTMLElement, onChange?: () => void) {
  const { post, host, isClient } = context;
  // In the client, the settings are offered only for a post that has neither been published nor
  // updated.
  if (isClient && (post.published || post.updated)) return;
  const group = appendBlock(body, classNames('notifications', isClient && 'ma-list'));
  group.append(createHeading(post));
  const list = appendBlock(group, 'rows');

  const since = post.channel?.published;
  // The channel's value is either a date, which must be due, or a flag that is taken as it is.
  const isChannelDue = typeof since === 'string' ? isDue(since) : !!since;
  // There are three cases: post and channel are both out, the post is scheduled, or anything else.
  // A post that is out in a channel starting tomorrow falls into the last case and gets switches.
  if (isChannelDue && isDue(post.published)) {
    const button = createTextEl('button', 'light resend', we.i18n.get('editor.notification.resend'), {
      type: 'button',
    });
    // Does nothing if the host does not provide the method.
    button.addEventListener('click', () => void host._showPushOptions?.(true));
    list.append(button);
  } else if (post.published && !isDue(post.published)) {
    list.append(createTextEl('div', 'option-wrapper', getPendingText(post)));
  } else {
    // Kinds that the channel does not allow get no switch and no entry in the settings. If none is
    // allowed, the heading stands above an empty list.
    for (const kind of ['push', 'email'] as const)
      if (post.channel?.notificationChannelsAllowed?.includes(kind))
        renderSwitch(context, list, kind, onChange);
  }
}

/** Picture and texts of a notification. */
import { memo } from 'react';
import type { IconRecord, NotificationEntry } from '~/foundation/server/records';
import { MediaServerImage } from '~/ui/media/MediaServerImage';
import { limitText, toPlainText } from '~/ui/util/text/plainText';
import { RoundIconAvatar } from '~/ui/widgets/avatar/RoundIconAvatar';
import { UserAvatarById } from '~/ui/widgets/avatar/UserAvatarById';
import { isSafePicture } from '~/ui/written/pictures';
import { NOTIFICATION_BELL_ICON } from './NotificationCenterConstants';
import { RelativeTime } from './RelativeTime';

/** Any colleague's text can be part of a notification. */
const MAX_TEXT = 500;

/**
 * Reduces a notification's content to one picture, a caption, a text and a line with its source
 * and age. Texts, images and icons arrive as maps, of which only the first value is used; an
 * absent or empty map gives nothing, and the parts then fall back or stay empty. Pictures are
 * requested in a size that suits their place in the row.
 */
const firstValue = <T,>(map?: Record<string, T>): T | undefined => Object.values(map ?? {})[0];
/**
 * The text is cut after its conversion, so that the limit is not spent on markup and no tag is
 * split.
 */
const firstText = (map?: Record<string, string>) => limitText(toPlainText(firstValue(map)), MAX_TEXT);

const resize = (href: string, width: number, height: number) =>
  MediaServerImage.resizeImage(href, { cMode: 'limit', width, height, adjustToRetina: true });

/**
 * The entry is compared by reference: a changed entry has to be a new object, or the old content
 * stays on screen.
 */
export const EntryContent = memo(({ entry: { id, createdAt, content } }: { entry: NotificationEntry }) => {
  const source = firstText(content.source);
  return (
    <div className="entry-content">
      <div className="entry-picture">
        <Picture image={firstValue(content.image)} author={content.author} />
      </div>
      <div className="entry-texts">
        <div id={`notification-${id}-label`} className="entry-caption">
          {firstText(content.caption) || we.i18n.get('notifications.entry.default-caption')}
        </div>
        <div id={`notification-${id}-description`} className="entry-text">
          {firstText(content.text)}
        </div>
        <div className="entry-meta">
          <SourceIcon icon={firstValue(content.icon)} />
          <RelativeTime createdAt={createdAt} />
          {source && ` - ${source}`}
        </div>
      </div>
    </div>
  );
});

/**
 * The first match wins: icon character, picture, the author's avatar, then the bell. A picture
 * that fails the check is skipped, and the author is tried next.
 */
function Picture({ image, author }: { image?: IconRecord; author?: NotificationEntry['content']['author'] }) {
  if (image?.type === 'font') return <RoundIconAvatar char={image.char} fontFamily={image.fontFamily} />;
  if (image?.type === 'image' && image.href && isSafePicture(image.href))
    return <img className="entry-image" src={resize(image.href, 60, 100)} alt="" aria-hidden />;
  if (author?.type === 'user') return <UserAvatarById userId={author.id} />;
  return <RoundIconAvatar char={NOTIFICATION_BELL_ICON} />;
}

function SourceIcon({ icon }: { icon?: IconRecord }) {
  if (icon?.type === 'image' && icon.href)
    return <img className="entry-icon" src={resize(icon.href, 20, 15)} alt="" aria-hidden />;
  // Also reached by an image without an address. Unlike the large picture, the small icon has no
  // substitute.
  if (icon?.type !== 'font') return null;
  return (
    <span className="entry-icon we-icon" style={{ fontFamily: icon.fontFamily }} aria-hidden>
      {icon.char}
    </span>
  );
}

/** Shares a post with the system's share sheet or, if there is none, by mail or on one of several websites. */
import { App } from '~/foundation/app/App';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import { limitText } from '~/ui/util/text/plainText';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { openLink } from '~/ui/util/ui/openLink';
import type { PostModel, ShareInfo } from '../models/PostModel';

const MAIL = 'email';
const WINDOW_FEATURES = 'width=600,height=300,left=400,top=200';

/** Truncating a text can split a surrogate pair, which cannot be encoded in a URL. */
const encode = (text: string) => encodeURIComponent(text.replace(/\p{Surrogate}/gu, ''));

const track = ({ id, channelId }: PostModel, provider?: string) =>
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.SHARE_ARTICLE, {
    article: id,
    channel: channelId,
    ...(provider && { provider }),
  });

export async function sharePost(post: PostModel) {
  const info = post.shareInfoNative;
  if (!info || !post.shareUrl) return;
  if (getRuntimeAdapter().isShareAvailable()) return shareWithSystem(post, info);
  return shareMenu(
    post,
    post.shareUrl,
    post.shareUrlPointsToSelf ? post.shareContent({ length: 100 }) : undefined,
  );
}

export async function shareWithSystem(post: PostModel, { url, subject, text }: ShareInfo) {
  track(post);
  const texts = subject !== undefined && { title: subject, text: text ?? '' };
  try {
    await getRuntimeAdapter().share({ url, ...texts });
  } catch (error) {
    // Closing the share sheet is not an error.
    if ((error as Error | null)?.name !== 'AbortError') defaultOnError(error as object);
  }
}

function getProviders(post: PostModel, url: string, shortText?: string) {
  const link = encode(url);
  const subject = encode(limitText(post.shareSubject, 200));
  const isOwn = shortText !== undefined;
  const text = isOwn ? `&text=${encode(shortText)}` : '';
  const summary = isOwn ? `&title=${subject}&summary=${encode(post.shareContent({ length: 256 }))}` : '';
  const links = {
    facebook: `https://www.facebook.com/sharer/sharer.php?u=${link}`,
    twitter: `https://twitter.com/intent/tweet?url=${link}${text}`,
    linkedin: `https://www.linkedin.com/shareArticle?url=${link}${summary}`,
    [MAIL]: `mailto:?subject=${subject}&body=${encode(we.i18n.get('post.share.email'))}${link}`,
  };
  return Object.entries(links).map(([id, link]) => ({
    id,
    link,
    text: we.i18n.getMarkup(`post.share.provider.${id}`),
  }));
}

/** Pass `shortText` only if the URL leads to the post itself; other URLs are shared without texts. */
export async function shareMenu(post: PostModel, url: string, shortText?: string) {
  const items = getProviders(post, url, shortText);
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  new Dialog({ type: 'select', headline: we.i18n.get('post.share.action'), items }, (event, id) => {
    track(post, id);
    const link = items.find(item => item.id === id)?.link;
    if (App.isMobile) openLink({ useDefault: true }, event ?? link);
    else if (id === MAIL && link) {
      event?.preventDefault();
      // Only opens the mail program: the page stays.
      location.assign(link);
    } else {
      event?.preventDefault();
      const opened = window.open(link, `${id}-share-dialog`, WINDOW_FEATURES);
      // Prevents the website from controlling the app's window.
      if (opened) opened.opener = null;
    }
    return false;
  });
}

/** Passes a post on: through the system's own way of sharing, else through one of a few sites or by mail. */
import { App } from '~/foundation/app/App';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { ActivityTracker } from '~/foundation/server/ActivityTracker';
import type { Post } from '~/foundation/server/records';
import { limitStringLength, stripTags } from '~/ui/util/text/plainText';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { decodeHTML } from '~/ui/util/ui/html';
import { getShareURL } from '~/ui/util/ui/links';
import { openLink } from '~/ui/util/ui/openLink';
import { toSingular } from '../../models/contentTypes';
import { PostModel } from '../../models/PostModel';
import { canShare } from '../../models/postState';
import type { LegacyPostPage } from '../LegacyPostPage';
import { getContents } from './shownPost';

const SUMMARY_LENGTH = 200;
const MAIL = 'email';
const WINDOW_FEATURES = 'width=600,height=300,left=400,top=200';

/** As markup; what is shared is plain text. */
export function _getPostSubject(this: LegacyPostPage): string {
  return this.post ? new PostModel(this.post).shareSubject : '';
}

export function _getPostContent(this: LegacyPostPage, options?: { length?: number }): string {
  return this.post ? new PostModel(this.post).shareContent(options) : '';
}

/** Cutting a text can leave half a character behind, which no address can hold. */
const encode = (text: string) => encodeURIComponent(text.replace(/\p{Surrogate}/gu, ''));
const toPlainText = (markup: string) => decodeHTML(markup) ?? '';
const encodeMarkup = (markup: string) => encode(toPlainText(markup));

export async function _onShareClick(this: LegacyPostPage) {
  const post = this.post;
  const ownURL = post ? getShareURL(post) : undefined;
  const url = post?.sharingURLs?.default || ownURL;
  if (!post || !url || !canShare(post)) return;
  const isOwn = url.includes(`${toSingular(post.channel?.contentType)}/${post.id}`);
  const runtime = getRuntimeAdapter();
  if (!runtime.isShareAvailable()) return showProviders(this, post, isOwn ? (ownURL ?? url) : url, isOwn);

  track(post);
  const texts = isOwn && {
    url: ownURL,
    title: toPlainText(this._getPostSubject()),
    text: toPlainText(this._getPostContent({ length: SUMMARY_LENGTH })),
  };
  try {
    await runtime.share({ url, ...texts });
  } catch (error) {
    // Whoever has changed their mind knows it.
    if ((error as Error | null)?.name !== 'AbortError') defaultOnError(error as object);
  }
}

const track = ({ id, channel }: Post, provider?: string) =>
  ActivityTracker.trackActivity(ActivityTracker.EVENTS.SHARE_ARTICLE, {
    article: id,
    channel: channel?.id,
    ...(provider && { provider }),
  });

function getProviders(page: LegacyPostPage, post: Post, url: string, isOwn: boolean) {
  const address = encode(url);
  const subject = encodeMarkup(limitStringLength(page._getPostSubject(), 200));
  const title = stripTags(getContents(post).title, { cleanWhitespace: true });
  const tweet = isOwn ? `&text=${encodeMarkup(limitStringLength(title, 100))}` : '';
  const summary = isOwn
    ? `&title=${subject}&summary=${encodeMarkup(page._getPostContent({ length: 256 }))}`
    : '';
  const mail = `subject=${subject}&body=${encode(we.i18n.get('post.share.email'))}${address}`;
  const links = {
    facebook: `https://www.facebook.com/sharer/sharer.php?u=${address}`,
    twitter: `https://twitter.com/intent/tweet?url=${address}${tweet}`,
    linkedin: `https://www.linkedin.com/shareArticle?url=${address}${summary}`,
    [MAIL]: `mailto:?${mail}`,
  };
  return Object.entries(links).map(([id, link]) => ({
    id,
    link,
    text: we.i18n.get(`post.share.provider.${id}`),
  }));
}

async function showProviders(page: LegacyPostPage, post: Post, url: string, isOwn: boolean) {
  const items = getProviders(page, post, url, isOwn);
  const { Dialog } = await import('~/ui/widgets/dialog/Dialog');
  new Dialog({ type: 'select', headline: we.i18n.get('post.share.action'), items }, (event, id) => {
    track(post, id);
    const link = items.find(item => item.id === id)?.link;
    if (App.isMobile) openLink({ useDefault: true }, event ?? link);
    else if (id === MAIL) openLink(null, event ?? link);
    else {
      event?.preventDefault();
      const opened = window.open(link, `${id}-share-dialog`, WINDOW_FEATURES);
      // The site needs no hold on the app.
      if (opened) opened.opener = null;
    }
    return false;
  });
}

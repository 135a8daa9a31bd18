/** Converts the result of the embed lookup to a video record and its block for the rich-text editor. */
import { domUtil } from '~/foundation/app/domUtil';
import type { OEmbed } from '~/foundation/server/records';
import { removeNoneValues } from '~/ui/util/common';
import { cssUrl, parseStored } from '~/ui/util/inertHtml';
import { toPlainText, toStoredText } from '~/ui/util/text/plainText';
import { sanitizeURL } from '~/ui/util/ui/links';
import type { EditorVideoValue } from '../../FormContents';

/**
 * `html` is a live element, so it has to be removed before the video is stored.
 */
export type EmbeddedVideo = EditorVideoValue & { html?: HTMLElement };

const DEFAULT_BLOCK_HEIGHT = 270;
/**
 * The ending must be the last part of the URL, so a query string after it prevents a match.
 */
const videoFileEnding = /\.(ogg|ogv|mp4|webm)$/i;

/**
 * The URL is set as an attribute on the parsed element instead of being joined into the markup, so
 * quotes in it are escaped when the markup is read back. A URL that sanitizeURL() rejects gives an
 * empty `src`.
 */
function getFilePlayer(url: string): string {
  const root = parseStored('<video class="video" controls></video>');
  root.firstElementChild?.setAttribute('src', sanitizeURL(url) ?? '');
  return root.innerHTML;
}

function adjustEmbed(html: string, poster?: string): string {
  const root = parseStored(html);
  root.querySelector('iframe')?.classList.add('video');
  const relative = root.querySelector('[src^="//"]');
  relative?.setAttribute('src', `https:${relative.getAttribute('src')}`);
  const first = root.firstChild;
  // The poster is added only if the embed starts with a video element, and an existing poster is
  // kept.
  if (poster && first instanceof HTMLVideoElement && !first.hasAttribute('poster'))
    first.setAttribute('poster', poster);
  return root.innerHTML;
}

/**
 * The embed code is kept only as encoded text in `data-html`; the element itself shows just the
 * thumbnail as its background.
 */
function createBlock(video: EditorVideoValue, embed: string, provider?: string): HTMLElement {
  const thumbnail = video.thumbnail?.url;
  const background = thumbnail ? ` background-image: ${cssUrl(thumbnail)};` : '';
  const block = domUtil.createEl(
    'div',
    `mceNonEditable video ${provider?.toLowerCase() ?? ''}`.trim(),
    null,
    {
      title: video.title || video.url,
      style: `height: ${Number(video.height) || DEFAULT_BLOCK_HEIGHT}px;${background}`,
      'data-url': video.url,
      'data-html': encodeURIComponent(embed),
      'data-mce-contenteditable': 'false',
      contenteditable: 'false',
    },
  );
  domUtil.createEl('span', 'blocker', null, null, block);
  return block;
}

/** Returns undefined if the URL is not a video. */
export function applyEmbed(data: EditorVideoValue, response: OEmbed): EmbeddedVideo | undefined {
  // A shallow copy, so the caller's record keeps its own title, size and thumbnail.
  const video = { ...data };
  let embed = response.html ?? '';
  // A link titled "Video" is accepted even without embed code, which gives a block with an empty
  // embed.
  const isVideo = response.type === 'video' || (response.type === 'link' && response.title === 'Video');
  if (!isVideo) {
    const url = data.url || response.url || '';
    if (!videoFileEnding.test(url)) return undefined;
    embed = getFilePlayer(url);
    // The record's own size comes first, and a missing or zero value is filled from the response.
    Object.assign(
      video,
      removeNoneValues({ width: data.width || response.width, height: data.height || response.height }),
    );
  }
  // The response fills only the gaps: with an own width of 4 and no height, a response of 9 by 9
  // gives 4 by 9. Without a thumbnail in the response, the record's own one stays unchanged.
  if (response.thumbnail_url)
    video.thumbnail = {
      url: response.thumbnail_url,
      width: response.thumbnail_width,
      height: response.thumbnail_height,
      ...removeNoneValues(data.thumbnail ?? {}),
    };
  const title = toStoredText(toPlainText(response.title || response.description));
  // An empty title and description leave the existing title in place.
  if (title) video.title = title;
  return {
    ...video,
    html: createBlock(video, adjustEmbed(embed, video.thumbnail?.url), response.provider_name),
  };
}

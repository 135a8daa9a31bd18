/**
 * Reads the player of a video, which is stored as encoded markup. Any colleague can write it, so only a single video
 * file or frame is accepted, without styles and ids.
 */
import { parseInert } from '../util/inertHtml';
import { sanitize } from '../util/ui/html';
import { sanitizeURL } from '../util/ui/links';

/** What the players of video services need, but not navigating the app's window. */
export const playerRights = [
  'allow-scripts allow-same-origin allow-forms allow-popups allow-popups-to-escape-sandbox allow-presentation',
  'allow-downloads allow-orientation-lock allow-storage-access-by-user-activation',
].join(' ');

/** Not width and height: services embed small players, and the dialog has its own size. */
const keptAttributes = /^(?:allowfullscreen|controls.*|disablepictureinpicture|poster|src|title)$/;

/** Deeply nested ones would block the page for seconds. */
const MAX_TAGS = 100;

export function parsePlayer(encoded: string | null | undefined) {
  let html: string;
  try {
    html = decodeURIComponent(encoded ?? '');
  } catch {
    return undefined; // invalid percent-encoding
  }
  if (html.split('<', MAX_TAGS + 2).length > MAX_TAGS + 1) return undefined;
  const root = parseInert(sanitize(html, 'basic', { allowIFrame: true }));
  const player = root.querySelector<HTMLVideoElement | HTMLIFrameElement>('video, iframe');
  if (!player) return undefined;
  const providers = [...player.classList].filter(name => /^(?:vimeo|wistia|youtube)$/.test(name));
  for (const name of player.getAttributeNames()) if (!keptAttributes.test(name)) player.removeAttribute(name);
  if (providers.length) player.classList.add(...providers);
  if (player.localName === 'iframe') {
    player.setAttribute('src', sanitizeURL(player.getAttribute('src')) ?? 'about:blank');
    player.setAttribute('sandbox', playerRights);
  }
  // A frame inside a video would load without a sandbox.
  player.replaceChildren(...player.querySelectorAll('source, track'));
  return player;
}

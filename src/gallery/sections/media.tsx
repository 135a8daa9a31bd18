/** The gallery's players and viewers for video, audio and documents, and the upload fields. */

import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { setMarkup } from '~/foundation/app/markup';
import { replaceAudioAttachments } from '~/ui/media/audio/replaceAudioAttachments';
import { attachPdfPreviews } from '~/ui/media/pdf/attachPdfPreviews';
import { getCardPadding } from '~/ui/media/postMedia';
import { hostedVideos } from '~/ui/media/video/hostedVideos';
import { PostVideo, PostVideoStyling } from '~/ui/media/video/PostVideo';
import VideoElementHandler from '~/ui/media/video/VideoElementHandler';
import { VideoView } from '~/ui/media/video/VideoView';
import { sanitize } from '~/ui/util/ui/html';
import accounts from '../../../demo/accounts.json';
import { Column, Example, MarkupExample } from '../Example';
import type { GallerySection } from '../GallerySection';
import { installHostedVideoPlatform } from '../hostedVideoPlatform';

/**
 * Called with 'video' and 'videos/flight.jpg' it returns the CDN's address followed by
 * /media/video/upload/v1/videos/flight.jpg. The constants below call it while the module loads, so
 * App.secureCdnURL must be set before this module is imported.
 */
const mediaUrl = (kind: string, file: string) => `${App.secureCdnURL}/media/${kind}/upload/v1/${file}`;
const flight = {
  url: mediaUrl('video', 'videos/flight.webm'),
  thumbnail: { url: mediaUrl('video', 'videos/flight.jpg') },
};
const hosted = `https://${hostedVideos.embedHost}/?video-id=flight`;

/**
 * Builds the link that showText later finds by its class. Only 'pdf' goes under 'raw'; sound
 * shares the kind 'video', so 'wav' and 'Hangar-choir' lead to
 * /media/video/upload/v1/files/Hangar-choir.wav. The ending also becomes a class of the link.
 */
function attachment(ending: string, name: string, title: string, size: string) {
  const href = mediaUrl(ending === 'pdf' ? 'raw' : 'video', `files/${name}.${ending}`);
  return `<p><a class="attachment ${ending}" href="${href}" target="_blank"><span class="inner">
    <span class="title">${title}</span><small>${name}.${ending}</small><span class="size">${size}</span></span></a></p>`;
}

/**
 * Encoded because it ends up inside a quoted attribute of the text below: '<' turns into '%3C', so
 * no bracket of the player is left in the markup.
 */
const player = encodeURIComponent('<video controls><source></video>');
const text = `
  <p>Two minutes above the valley:</p>
  <div class="video" style="background-image: url('${flight.thumbnail.url}')" data-url="${flight.url}" data-html="${player}"><div class="blocker"></div></div>
  ${attachment('pdf', 'Safety-report', 'Safety report', '3 KB')}
  ${attachment('pdf', 'Lost-report', 'A report that is no longer there', '3 KB')}
  ${attachment('wav', 'Hangar-choir', 'The hangar choir rehearses', '48 KB')}
  ${attachment('wav', 'Morning-signal', 'Morning signal', '')}`;

/**
 * The markup has to be in place first, as the later steps work on its elements. The attachments
 * are looked up once, and both functions get the same fixed list with documents and sounds.
 * Neither is awaited, so they work side by side and the links can be seen until then.
 */
function showText(target: HTMLElement) {
  setMarkup(target, sanitize(text));
  new VideoElementHandler(target);
  const attachments = target.querySelectorAll('.attachment');
  void replaceAudioAttachments(attachments);
  void attachPdfPreviews(attachments);
}

/** Uploads need a session. The flag makes the backend host videos on the external platform. */
async function signIn() {
  // An error status doesn't make fetch reject, so the sign-in goes on after one. A failed
  // connection does reject, and then showUploads builds no field.
  await fetch(`${App.system.baseURL}/demo/control`, {
    method: 'POST',
    body: JSON.stringify({ flags: '+moving_image' }),
  });
  const [{ userName, password }] = accounts.accounts;
  // Whoever is signed in already stays signed in; the first demo account is only used without a
  // session.
  if (!we.authMgr.hasUser()) await we.api.login(userName, password);
}

/**
 * Signs in before anything else, then loads the upload code on demand. The size limit for videos
 * is thus read after the sign-in.
 */
async function showUploads(parent: HTMLElement) {
  await signIn();
  const { FileUpload } = await import('~/ui/media/upload/FileUpload');
  new FileUpload({ parent, accepts: 'image/*', confirmRemoval: true });
  new FileUpload({
    parent,
    accepts: 'image/*',
    previewType: 'figure',
    previewSrc: mediaUrl('image', 'photos/cat.jpg'),
  });
  new FileUpload({
    parent,
    accepts: 'video/*',
    movingImageUploadEnabled: true,
    allowedFileSize: we.util.text.getMaxVideoUploadSize(),
    resultProperty: 'resourceInfo',
    autoUpdatePreview: false,
  });
  new FileUpload({ parent, useMediaAPI: true, resultProperty: 'resourceInfo', disabled: true });
}

const Media = () => (
  <Column>
    <Example title="Videos of posts: large, small, on the outside platform, with an address that nothing plays">
      <BigCard>
        <PostVideo video={flight} styling={PostVideoStyling.LARGE} />
      </BigCard>
      <div>
        <PostVideo video={flight} styling={PostVideoStyling.SMALL} />
        The small one stands beside the text of its card.
      </div>
      <VideoView url={hosted} thumbnailUrl={flight.thumbnail.url} width={320} />
      <VideoView url="https://elsewhere.example/video" thumbnailUrl={flight.thumbnail.url} width={320} />
    </Example>
    <Example title="Video, documents and sound in a text">
      <MarkupExample build={showText} />
    </Example>
    <Example title="Uploads: picture, group logo, video, closed field">
      <MarkupExample build={showUploads} />
    </Example>
  </Column>
);

/** Has the padding of a post's card, because the large video extends to the card's edges. */
const BigCard = styled.div`
  padding: ${getCardPadding}px;
  overflow: hidden;
`;

export const media: GallerySection = {
  title: 'Players and uploads',
  render: () => {
    installHostedVideoPlatform(flight.url);
    return <Media />;
  },
};

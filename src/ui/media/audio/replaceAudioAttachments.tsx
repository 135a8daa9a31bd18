/** Replaces the audio files attached to a text with players. */
import { mount } from '~/foundation/state/dom/mount';
import { sanitizeURL } from '../../util/ui/links';
import { isAudioAttachment } from './isAudioAttachment';

export async function replaceAudioAttachments(elements?: Iterable<Element> | null) {
  const attachments = [...(elements ?? [])].filter(isAudioAttachment);
  if (!attachments.length) return;
  const { AudioPlayer } = await import('./AudioPlayer');
  for (const attachment of attachments) {
    const read = (selector: string) => attachment.querySelector(`.inner > ${selector}`)?.textContent?.trim();
    const player = document.createElement('div');
    attachment.replaceWith(player);
    // Without providers: they subscribe to the theme, which would keep each player after its text has been removed.
    mount(
      player,
      <AudioPlayer
        src={sanitizeURL(attachment.getAttribute('href')) ?? ''}
        title={read('.title') ?? ''}
        subTitle={read('small')}
        size={read('.size') ?? ''}
        allowDownload
      />,
    );
    // Here the link opens the file instead of downloading it.
    player.querySelector('a[download]')?.removeAttribute('download');
  }
}

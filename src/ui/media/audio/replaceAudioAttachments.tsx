/** Replaces the audio files attached to a text with players. */
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '../../BaseProviders';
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
    mount(
      player,
      <BaseProviders>
        <AudioPlayer
          src={sanitizeURL(attachment.getAttribute('href')) ?? ''}
          title={read('.title') ?? ''}
          subTitle={read('small')}
          size={read('.size') ?? ''}
          allowDownload
        />
      </BaseProviders>,
    );
    // Here the link opens the file instead of downloading it.
    player.querySelector('a[download]')?.removeAttribute('download');
  }
}

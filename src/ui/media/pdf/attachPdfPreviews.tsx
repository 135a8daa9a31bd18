/** Opens the PDF files attached to a text in the viewer when their preview is clicked. */
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '../../BaseProviders';
import { sanitizeURL } from '../../util/ui/links';
import { MediaServerImage } from '../MediaServerImage';

/**
 * Adds a click listener to each attachment with the PDF class, which mounts the viewer for that
 * file. The viewer's code is only loaded if there is such an attachment, and the listeners are
 * attached after that, so callers should await the result.
 */
export async function attachPdfPreviews(elements?: Iterable<Element> | null) {
  const attachments = [...(elements ?? [])].filter(({ classList }) => classList.contains('pdf'));
  if (!attachments.length) return;
  const { PDFViewer } = await import('./PDFViewer');
  for (const attachment of attachments) {
    const file = sanitizeURL(attachment.getAttribute('href')) ?? '';
    const target = attachment.querySelector<HTMLElement>('span.preview') ?? (attachment as HTMLElement);
    const documentName = attachment.querySelector('.inner > small')?.textContent?.trim() ?? '';
    // One mount point per attachment serves every opening: closing unmounts the viewer from it,
    // and the next click mounts a new one there.
    const domNode = document.createElement('div');
    target.append(domNode);
    target.addEventListener('click', event => {
      // Keeps a click on the link from also following its address.
      event.preventDefault();
      event.stopPropagation();
      mount(
        domNode,
        <BaseProviders>
          <PDFViewer
            domContainer={document.body}
            domNode={domNode}
            file={file}
            documentName={documentName}
            width={MediaServerImage.getMaxScreenContentDimensions(0.8).width}
            closeOnOverlayClick
          />
        </BaseProviders>,
      );
    });
  }
}

/** Renders the texts of legal documents and welcome pages like those of posts, with pictures that open full screen. */
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';

export type RenderRichText = (element: HTMLElement, content: string) => void;

/** Load it before showing a screen, so that the text is rendered immediately. */
export async function loadRichText(): Promise<RenderRichText> {
  const { RichText } = await import('~/content/richText/RichText');
  return (element, content) =>
    mount(
      element,
      <BaseProviders>
        <FullscreenPreviewWrapper>
          <RichText content={content} />
        </FullscreenPreviewWrapper>
      </BaseProviders>,
    );
}

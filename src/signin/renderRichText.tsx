/** Texts of legal documents and of the welcome pages show as those of posts do; their pictures open full screen. */
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';

export type RenderRichText = (element: HTMLElement, content: string) => void;

/** Screens load it before they show, so that the text is there with them. */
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

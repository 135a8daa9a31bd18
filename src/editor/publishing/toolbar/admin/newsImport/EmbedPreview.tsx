/** Preview of an import from a web page: its first picture, title and the beginning of its text. */
import { styled } from 'styled-components';
import type { PageEmbed } from '~/foundation/server/records';
import { ThemeColors } from '~/ui/theme/palette';
import { limitText, toPlainText } from '~/ui/util/text/plainText';
import { sanitizeURL } from '~/ui/util/ui/links';

/**
 * The text is limited after the conversion, so markup does not use up the limit.
 */
const toShortText = (value: string | undefined, limit: number) => limitText(toPlainText(value), limit);

export function EmbedPreview({ embed: { title, teaser, content, images } }: { embed: PageEmbed }) {
  const image = images?.[0];
  // If there is no picture, or no URL remains, the container for the picture is left out as well.
  const src = sanitizeURL(image?.url);
  // An empty teaser also falls back to the content, which `??` would not do.
  return (
    <EmbedContainer>
      {src && (
        <EmbedMetaContainer>
          <EmbedImage src={src} alt={image?.caption ?? ''} />
        </EmbedMetaContainer>
      )}
      <EmbedMetaContainer>
        <p>
          <strong>{toShortText(title, 80)}</strong>
        </p>
        <Teaser>{toShortText(teaser || content, 150)}</Teaser>
      </EmbedMetaContainer>
    </EmbedContainer>
  );
}

const EmbedContainer = styled.div`
  display: flex;
  gap: 12px;
  margin-top: 1em;
`;

/**
 * `min-width: 0` lets the text shrink within the flex row instead of overflowing it. The picture's
 * container is never the last child, so it keeps its size.
 */
const EmbedMetaContainer = styled.div`
  min-width: 0;
  text-align: left;

  &:not(:last-child) {
    flex: none;
  }
`;

/**
 * Two maximum sizes without a fixed one keep the proportions of the picture.
 */
const EmbedImage = styled.img`
  display: block;
  max-width: 100px;
  max-height: 70px;
  border-radius: var(--radius-field);
`;

const Teaser = styled.p`
  color: ${ThemeColors.textGreyBase};
  font: var(--font-meta);
`;

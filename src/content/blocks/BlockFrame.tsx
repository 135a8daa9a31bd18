/** A block's optional title and card. */
import type { ReactNode } from 'react';
import { css, styled } from 'styled-components';
import { sanitizeURL } from '~/ui/util/ui/links';
import { contentBlockConstants } from './contentBlockConstants';

const { classes } = contentBlockConstants;

export interface BlockFrameProps {
  widgetTitle: string;
  titleLink: string;
  isOnCard: boolean;
  /** Whether a widget around the block already renders title and card. */
  isLegacyWrapped: boolean;
  isInEditor?: boolean;
  children?: ReactNode;
}

export function BlockTitle({
  title,
  link,
  isInEditor,
}: {
  title: string;
  link: string;
  isInEditor?: boolean;
}) {
  const href = sanitizeURL(link);
  return (
    <Title className={classes.title} $looksLikeLink={!!href && !!isInEditor}>
      {href && !isInEditor ? (
        <a href={href} target="_blank" rel="noreferrer noopener">
          {title}
        </a>
      ) : (
        title
      )}
    </Title>
  );
}

export const BlockFrame = ({
  widgetTitle,
  titleLink,
  isOnCard,
  isLegacyWrapped,
  isInEditor,
  children,
}: BlockFrameProps) => (
  <>
    {widgetTitle && !isLegacyWrapped && (
      <BlockTitle title={widgetTitle} link={titleLink} isInEditor={isInEditor} />
    )}
    <Card className={classes.card} $isOnCard={isOnCard && !isLegacyWrapped}>
      {children}
    </Card>
  </>
);

const linkLook = css`
  color: var(--branch-dark);

  &:hover {
    text-decoration: underline;
  }
`;

const Title = styled.h2<{ $looksLikeLink: boolean }>`
  && {
    margin: 0 0 10px;
    font: var(--font-first-card-title);
    text-align: start;
  }

  && > a:not(:hover) {
    text-decoration: none;
  }

  ${({ $looksLikeLink }) => $looksLikeLink && linkLook}
`;

/** Same look as a widget's card: full width on narrow screens. */
const cardLook = css`
  padding: 15px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);

  :where(:root.compact) & {
    margin-inline: calc(-1 * var(--page-inset, 0px));
    padding-inline: var(--page-inset, 15px);
    border-radius: 0;
    box-shadow: none;
  }
`;

const Card = styled.div<{ $isOnCard: boolean }>`
  ${({ $isOnCard }) => $isOnCard && cardLook}
`;

/** A colleague in the search results, as a card. */
import { styled } from 'styled-components';
import { ellipsis } from '~/ui/theme/StyleHelpers';
import { classNames } from '~/ui/util/classNames';
import { parseInternalLink } from '~/ui/util/ui/links';
import { DescriptionStyled, EntryStyled, getEntryTitle, SearchResultContent } from '../entries/entryParts';
import { getThumbnailShape, ThumbnailStyled } from '../entries/thumbnails';
import { type ResultProps, useResultActivation } from '../entries/useResultActivation';

/**
 * Renders a user as one focusable card with a thumbnail, a title and the content. The search entry
 * specification in the props provides the thumbnail component. `useResultActivation` provides the
 * ref, the handlers and the decision whether the card is a link, and all of these end up on a
 * single anchor.
 */
export function UserEntry(props: ResultProps) {
  const { result, className } = props;
  const { ThumbnailComponent } = props.searchEntrySpecification;
  const { isLink, linkRef, onClick, onKeyDown } = useResultActivation(props);
  const id = `aria-${result.id}`;
  // If there is no link, `href` becomes undefined and React omits the attribute. An anchor without
  // it cannot be reached with the keyboard by default, so `tabIndex` is set explicitly.
  return (
    <UserEntryStyled
      as="a"
      ref={linkRef}
      id={id}
      aria-describedby={id}
      className={classNames(className, 'search-result-item')}
      data-result-id={result.id}
      href={(isLink && parseInternalLink(null, result.link)) || undefined}
      tabIndex={0}
      onClick={onClick}
      onKeyDown={onKeyDown}
    >
      <ThumbnailStyled className={getThumbnailShape(result)}>
        <ThumbnailComponent result={result} />
      </ThumbnailStyled>
      <DescriptionStyled>
        <span className="search-entry-user-title">{getEntryTitle(result)}</span>
        <SearchResultContent content={result.content} />
      </DescriptionStyled>
    </UserEntryStyled>
  );
}

/**
 * `min-width: 0` lets the card shrink to its grid column, so that a long title is cut off instead
 * of widening the card.
 */
const UserEntryStyled = styled(EntryStyled)`
  align-items: center;
  min-width: 0;
  height: 80px;
  margin: 0;
  padding: 0 12px;
  border: 1px solid var(--hairline);

  .search-entry-user-title {
    ${ellipsis}
    font-size: 14px;
    font-weight: 600;
  }
`;

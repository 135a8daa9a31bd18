/** One search result as a row, in the flyout and in every result list. */
import type { MouseEventHandler } from 'react';
import { styled } from 'styled-components';
import type { BreadcrumbClickHandler } from '~/navigation/desktop/BreadcrumbItem';
import { lazyComponent } from '~/ui/lazyComponent';
import { ellipsis } from '~/ui/theme/StyleHelpers';
import { classNames } from '~/ui/util/classNames';
import { formatDate } from '~/ui/util/text/dates';
import { parseInternalLink, sanitizeURL } from '~/ui/util/ui/links';
import { DescriptionStyled, EntryStyled, getEntryTitle, SearchResultContent } from './entryParts';
import { getThumbnailShape, ThumbnailStyled } from './thumbnails';
import { type ResultProps, useResultActivation } from './useResultActivation';

/**
 * Defined once at module level, so the component stays the same between renders. The import waits
 * until a row with breadcrumbs is rendered.
 */
const Breadcrumbs = lazyComponent(async () => (await import('~/navigation/desktop/Breadcrumbs')).Breadcrumbs);

const DATE_FORMAT = { relative: false, includeTime: false, shortMonth: true, showYear: true };

/**
 * The row takes the keyboard focus and the keys, while its two links take the clicks. Both kinds
 * of input go through `useResultActivation`.
 */
export function SearchResultItem(props: ResultProps & { showLastModifiedDate?: boolean }) {
  const { result, searchEntrySpecification, showLastModifiedDate, closeFlyout, className } = props;
  const { isLink, linkRef, onClick, onKeyDown } = useResultActivation(props);
  // Without an `href` the anchors are plain text to the browser. That is the case for results that
  // are no links, such as colleagues in a branch without profiles, and for script links.
  const href = isLink ? sanitizeURL(result.link) : undefined;
  const titleId = `aria-${result.id}`;

  // `Breadcrumbs` calls this with a breadcrumb and gets the click handler for it.
  const openBreadcrumb: BreadcrumbClickHandler =
    ({ link }) =>
    event => {
      // Keeps the browser from following the breadcrumb's link itself, as the navigation below
      // does that within the app.
      event.preventDefault();
      event.stopPropagation();
      // Outside the flyout there is nothing to close, so the callback is optional.
      closeFlyout?.();
      const path = parseInternalLink(null, link);
      // A link that gives no internal path leaves the current page open.
      if (path) NavigationMgr.goTo(path);
    };

  // Breadcrumbs take precedence over the content, which appears only if the list is missing or
  // empty. The date needs both the flag and a value. `linkRef` belongs to the title link, not to
  // the thumbnail.
  return (
    <EntryStyled
      className={classNames('search-result-item', className)}
      data-result-id={result.id}
      tabIndex={0}
      aria-describedby={titleId}
      onKeyDown={onKeyDown}
    >
      <SearchResultThumbnail
        result={result}
        href={href}
        searchEntrySpecification={searchEntrySpecification}
        onClick={onClick}
      />
      <DescriptionStyled>
        <TitleLine className="search-entry-description-title">
          <ResultLink href={href} ref={linkRef} id={titleId} onClick={onClick}>
            {getEntryTitle(result)}
          </ResultLink>
          {showLastModifiedDate && result.updatedAt && (
            <time dateTime={result.updatedAt}>{formatDate(result.updatedAt, DATE_FORMAT)}</time>
          )}
        </TitleLine>
        {result.breadcrumbs?.length ? (
          <TrailStyled>
            <Breadcrumbs breadcrumbs={result.breadcrumbs} clickHandler={openBreadcrumb} color="#bbb" />
          </TrailStyled>
        ) : (
          <SearchResultContent content={result.content} />
        )}
      </DescriptionStyled>
    </EntryStyled>
  );
}

/**
 * Leads to the same place as the title, so it is hidden from screen readers, which would otherwise
 * announce the link twice.
 */
const SearchResultThumbnail = ({
  result,
  searchEntrySpecification: { ThumbnailComponent },
  href,
  onClick,
}: Pick<ResultProps, 'result' | 'searchEntrySpecification'> & {
  href?: string;
  onClick?: MouseEventHandler;
}) => (
  <ResultLink href={href} aria-hidden onClick={onClick}>
    <ThumbnailStyled className={getThumbnailShape(result)}>
      <ThumbnailComponent result={result} />
    </ThumbnailStyled>
  </ResultLink>
);

/** The row itself can be focused, so its links are skipped by the Tab key. */
const ResultLink = styled.a.attrs({ target: '_blank', rel: 'noopener noreferrer', tabIndex: -1 })`
  color: inherit;
`;

/**
 * The `::after` of the link fills the nearest positioned ancestor, which has to be the row. Giving
 * this line or the link a position of its own would shrink the clickable area to it. The link
 * takes the free width and the date keeps its size, so a long title is shortened rather than the
 * date.
 */
const TitleLine = styled.div`
  display: flex;
  align-items: baseline;
  gap: 16px;

  a {
    ${ellipsis}
    flex: 1;
    font-weight: 600;
  }

  .mouse & a:hover {
    text-decoration: none;
  }

  /* Makes the whole row clickable. */
  a::after {
    position: absolute;
    inset: 0;
    content: '';
  }

  time {
    flex: none;
    color: var(--text-tertiary);
    font: var(--font-meta);
  }
`;

/** Keeps the height of the line while the breadcrumbs load. */
const TrailStyled = styled.div`
  min-height: 18px;
  padding-top: 2px;
`;

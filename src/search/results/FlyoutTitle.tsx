/** The heading of a section with the number of its results. */
import { styled } from 'styled-components';

interface FlyoutTitleProps {
  /** The translated title. */
  type: string;
  /**
   * The total found, which can be higher than the number of rows loaded so far.
   */
  results: number;
  showLastModifiedDate?: boolean;
}

/**
 * `type` is compared with the translated section title, so the "last modified" label appears only
 * if the caller passes exactly that text. Only a count of 1 uses the singular; 0 takes the other
 * text.
 */
export const FlyoutTitle = ({ type, results, showLastModifiedDate }: FlyoutTitleProps) => (
  <>
    <HeadlineStyled className="search-flyout-headline">
      <h2>
        {type} <span>{we.i18n.get(results === 1 ? 'search.result.single' : 'search.result', [results])}</span>
      </h2>
      {showLastModifiedDate && type === we.i18n.get('search.content-section') && (
        <span className="search-flyout-headline-last-modified">{we.i18n.get('search.last-modified')}</span>
      )}
    </HeadlineStyled>
    <Rule />
  </>
);

export const Rule = styled.hr.attrs({ 'aria-hidden': true })`
  margin: 0 0 4px;
  border: none;
  border-top: 1px solid var(--hairline);
`;

/**
 * The direct child `span` is the "last modified" label; the count sits inside the `h2`.
 */
const HeadlineStyled = styled.div`
  display: flex;
  align-items: baseline;
  justify-content: space-between;
  padding: 14px 0 8px;

  span {
    color: var(--text-tertiary);
    font-weight: 400;
  }

  > span {
    font: var(--font-meta);
  }
`;

/** The bar that searches the text of a page and steps through the matches. */
import type { RefObject } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { Icon } from '~/ui/icons/Icon';
import { ellipsis } from '~/ui/theme/StyleHelpers';
import { Button } from '~/ui/widgets/controls/Button';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { useMatchNavigation } from './onPage/useMatchNavigation';
import { usePageMatches } from './onPage/usePageMatches';
import './onPage/onPageSearch.css';

/**
 * The parent must render again when the term changes or the root element is attached, as changing
 * a ref renders nothing by itself.
 */
export interface OnPageSearchProps {
  searchTerm: string;
  /** The element whose text is searched. */
  pageRootRef: RefObject<HTMLElement | null>;
}

/**
 * Has three states: nothing, a summary while there are matches but no marks, and the stepper as
 * soon as `marks` is not empty.
 */
export function OnPageSearch({ searchTerm, pageRootRef }: OnPageSearchProps) {
  // Called before the early return below, because React needs the same hooks in the same order on
  // every render. The root is null until the element is attached.
  const { count, marks, showMatches } = usePageMatches(pageRootRef.current, searchTerm);
  if (!searchTerm || !count) return null;
  return (
    <BarStyled className="on-page-search" aria-label={we.i18n.get('search.page.overlay.label')}>
      {marks.length ? (
        <MatchStepper term={searchTerm} marks={marks} />
      ) : (
        <Summary term={searchTerm} onShow={showMatches} />
      )}
      <Divider />
      <IconButton name="cancel" label={we.i18n.get('search.page.button.close')} onClick={close} />
    </BarStyled>
  );
}

/** Moves the focus first, as it would be lost with the bar. */
function close() {
  // Without `preventScroll` the browser would scroll the content element into view, and the reader
  // would lose the match they had stepped to.
  document.getElementById('content')?.focus({ preventScroll: true });
  // Changes the address only. The bar holds no open or closed state of its own and disappears once
  // `searchTerm` arrives empty.
  NavigationMgr.removeURLParameter('search');
}

function Summary({ term, onShow }: { term: string; onShow: () => void }) {
  const label = we.i18n.get('search.page.button.show-results');
  if (App.isMobile)
    return (
      <>
        <TextStyled>
          <small>{we.i18n.get('search.page.results-summary.mobile')}</small>
          <strong>{term}</strong>
        </TextStyled>
        <IconButton name="search" label={label} onClick={onShow} />
      </>
    );
  // Splits the sentence at the term, which is inserted as text.
  const [before, after] = we.i18n.get('search.page.results-summary.desktop').split('<strong>{0}</strong>');
  // "Found <strong>{0}</strong> here" would give "Found " and " here". JSX drops the line breaks
  // between the parts, so the spaces around the term have to come from the sentence. If a
  // translation lacks the exact placeholder, `before` is the whole sentence, `after` is undefined
  // and renders nothing, and the term follows at the end.
  return (
    <>
      <TextStyled>
        {before}
        <strong>{term}</strong>
        {after}
      </TextStyled>
      <Button text={label} onClick={onShow} />
    </>
  );
}

/**
 * A component of its own, so that `useMatchNavigation` runs only while there are marks.
 */
function MatchStepper({ term, marks }: { term: string; marks: HTMLElement[] }) {
  const { position, selectNext, selectPrevious } = useMatchNavigation(marks);
  // `position` counts from 0, so the first of five marks shows as "1/5". The status role lets
  // screen readers announce each step while the focus stays on the button.
  return (
    <>
      {App.isMobile && <Icon name="search" />}
      <TextStyled>
        {!App.isMobile && `${we.i18n.get('search.page.search-for')} `}
        <strong>{term}</strong>
      </TextStyled>
      <PositionStyled role="status">
        {position + 1}/{marks.length}
      </PositionStyled>
      <Divider />
      <IconButton name="upArrow" label={we.i18n.get('search.page.button.prev')} onClick={selectPrevious} />
      {/* Takes the focus from the button that showed the results, which is removed. */}
      <IconButton name="down" label={we.i18n.get('search.page.button.next')} autoFocus onClick={selectNext} />
    </>
  );
}

/**
 * The left inset and the auto margins centre the bar in the area beside the frame. With a 200px
 * frame, a 700px window gives a width of 700 - 200 - 32 = 468px, and a 1000px window reaches the
 * cap of 560px. In the native rule, `content-box` adds the safe area to the minimum height instead
 * of taking it from the 56px.
 */
const BarStyled = styled.section`
  position: fixed;
  z-index: 20;
  inset: auto 0 24px var(--frame-left, 0px);
  display: flex;
  align-items: center;
  gap: 4px;
  width: min(560px, 100% - var(--frame-left, 0px) - 32px);
  min-height: 56px;
  margin: 0 auto;
  padding: 6px 8px 6px 20px;
  border-radius: 28px;
  background: var(--card);
  box-shadow: var(--shadow-raised);
  color: var(--text);
  font: var(--font-text);

  > .we-icon {
    flex: none;
    font-size: 18px;
  }

  .mobile & {
    position: absolute;
    inset: auto 0 0;
    width: auto;
    padding-left: 16px;
    border-top: 1px solid var(--hairline);
    border-radius: 0;
    box-shadow: none;
  }

  .native:not(.with-toolbar) &,
  .native .overlay & {
    box-sizing: content-box;
    padding-bottom: var(--custom-safe-area-inset-bottom, 0px);
  }
`;

/**
 * The line clamp works only together with the `-webkit-box` display and the vertical orientation,
 * so these three belong together. `anywhere` also breaks a long term without spaces.
 */
const TextStyled = styled.p`
  ${ellipsis}
  flex: 1;
  margin-right: 8px;

  /* Otherwise the term at the end of the German sentence would be cut off. */
  .desktop & {
    display: -webkit-box;
    overflow-wrap: anywhere;
    white-space: normal;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 3;
  }

  small {
    display: block;
    color: var(--text-tertiary);
    font: var(--font-meta);
  }
`;

/**
 * Digits of equal width keep the buttons in place when 1/9 becomes 2/9.
 */
const PositionStyled = styled.span`
  font-variant-numeric: tabular-nums;
  font-weight: 700;
`;

/**
 * The flex container turns this empty span into a block, without which the height would not apply.
 */
const Divider = styled.span`
  flex: none;
  height: 24px;
  margin: 0 4px 0 8px;
  border-left: 1px solid var(--hairline);
`;

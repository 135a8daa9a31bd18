/** An entry in a drop-down of the mega menu. For a folder, a flyout with its contents opens beside it. */
import { useContext, useEffect, useMemo } from 'react';
import { useDispatch } from 'react-redux';
import { styled } from 'styled-components';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { desktopNavTheme } from '../../menus/desktopNavTheme';
import type { MenuItem } from '../../menus/MenuItem';
import { isLeafMenuItem, isNewsFolder } from '../../menus/menuItemUtil';
import type { NavigationItemProps } from '../../menus/NavigationItem';
import { DropdownItemLink } from './DropdownItemLink';
import { FLYOUT_ITEM_HEIGHT, FLYOUT_PADDING, getFlyoutLayout, getRowsPerColumn } from './getFlyoutLayout';
import { flyoutClass, MenuAimContext } from './MenuAimContext';
import { useSubMenuItems } from './menuLists';
import { ShowAllLink } from './ShowAllLink';
import { setDropdownUnderlayVisibility } from './underlay';

/**
 * Renders one row of a drop-down and, while the shared MenuAim marks the row as shown, the flyout
 * beside it. Rows only report pointer and focus events to the aim; the aim decides and changes
 * `shown` in the context, which renders the rows again. An open flyout switches on the underlay
 * through the store and takes its size and place from getFlyoutLayout.
 */
interface DropdownItemProps {
  item: MenuItem;
  onClick: NavigationItemProps['onClick'];
  /** The drop-down's inner element. */
  container: HTMLElement | null;
  /** The entry's position in the drop-down. */
  index: number;
  newsChannel: boolean;
}

export function DropdownItem({ item, onClick, container, index, newsChannel }: DropdownItemProps) {
  const shared = useContext(MenuAimContext);
  // Leaf entries report to the aim too, so moving onto one closes the flyout of its neighbour, but
  // they never open one themselves. Without a provider `shared` is null and the entry stays
  // closed.
  const isOpen = shared?.shown === item.id && !isLeafMenuItem(item);
  return (
    <EntryStyled
      data-id={item.id}
      data-space-id={item.spaceId}
      onMouseEnter={event => shared?.aim.enter(item.id, event)}
      onMouseLeave={event => shared?.aim.leave(item.id, event)}
      onFocus={() => shared?.aim.settle(item.id)}
    >
      <DropdownItemLink item={item} onClick={onClick} newsChannel={newsChannel} />
      {isOpen && <Flyout folder={item} onClick={onClick} container={container} index={index} />}
    </EntryStyled>
  );
}

type FlyoutProps = Pick<DropdownItemProps, 'onClick' | 'container' | 'index'> & { folder: MenuItem };

/**
 * Mounted only while its entry is the shown one, so the underlay can simply follow mounting and
 * unmounting.
 */
function Flyout({ folder, onClick, container, index }: FlyoutProps) {
  const items = useSubMenuItems(folder.id);
  const dispatch = useDispatch();
  // When one flyout replaces another, React runs the old one's cleanup before the new one's
  // effect, so the flag ends as true.
  useEffect(() => {
    dispatch(setDropdownUnderlayVisibility(true));
    return () => void dispatch(setDropdownUnderlayVisibility(false));
  }, [dispatch]);

  // Kept until the container changes, so a render caused by arriving entries does not measure the
  // page again.
  const sideRoom = useMemo(() => getSideRoom(container), [container]);
  // While the entries are loading, the list counts as one entry. The loader therefore gets a
  // single column of 48 + 16 = 64px instead of only the padding.
  const { height, columns, marginTop, shouldShowMore } = getFlyoutLayout(items ?? [null], index);
  // In a window 800px high this is floor((800 - 105 - 16) / 48) = 14 rows. A folder with 30
  // entries then needs two columns with 28 cells: 27 entries are shown and the last cell is left
  // for the link.
  const rows = getRowsPerColumn();
  // Two columns use the full height, so they start at the top of the drop-down.
  const place = columns === 2 ? { top: -index * FLYOUT_ITEM_HEIGHT - FLYOUT_PADDING / 2 } : { marginTop };
  // The "show all" link replaces the last entry.
  const shown = shouldShowMore ? items?.slice(0, rows * 2 - 1) : items;
  // A single column is centred on its entry and shifted by the margin. For two columns the inline
  // `top` replaces the centring, for example -3 * 48 - 8 = -152px for index 3, and "wide" removes
  // the transform that would move it again.
  return (
    <FlyoutStyled
      className={columns === 2 ? `${flyoutClass} wide` : flyoutClass}
      style={{ ...place, maxHeight: height, maxWidth: sideRoom }}
    >
      {shown ? (
        <ul className="drop-down-ul" style={{ gridTemplateRows: `repeat(${rows}, ${FLYOUT_ITEM_HEIGHT}px)` }}>
          {shown.map(item => (
            <FlyoutEntryStyled key={item.id} data-id={item.id} data-space-id={item.spaceId}>
              <DropdownItemLink item={item} onClick={onClick} newsChannel={isNewsFolder(folder)} />
            </FlyoutEntryStyled>
          ))}
        </ul>
      ) : (
        <Loader asRelative />
      )}
      {shouldShowMore && <ShowAllLink folder={folder} onClick={onClick} />}
    </FlyoutStyled>
  );
}

const MARGIN = 5;
/** The flyout overlaps the drop-down by its corner radius. */
const OVERLAP = 8;

/** Free width between the drop-down and the window's edge, on the side where flyouts open. */
function getSideRoom(container: HTMLElement | null): number | undefined {
  // On the first render the container is not attached yet; undefined then leaves the width
  // unlimited.
  if (!container) return undefined;
  const { left, right } = container.getBoundingClientRect();
  // The overlap is added because that strip lies beneath the drop-down and needs no free room.
  // With the right edge at 700 in a window 1200px wide, the result is 500 - 5 + 8 = 503.
  return (container.closest('.mirrored') ? left : window.innerWidth - right) - MARGIN + OVERLAP;
}

/**
 * The flyout is positioned relative to this element. The fixed height has to match the constant
 * that getFlyoutLayout calculates with, or the rows no longer align.
 */
const EntryStyled = styled.li`
  position: relative;
  height: ${FLYOUT_ITEM_HEIGHT}px;
`;

/**
 * Without the zero minimum width, a long title could keep the entry wider than its grid column.
 */
const FlyoutEntryStyled = styled.li`
  position: relative;
  min-width: 0;
  height: ${FLYOUT_ITEM_HEIGHT}px;
`;

/** Lies beneath the drop-down, so that it appears to slide out of it. */
const FlyoutStyled = styled.div`
  position: absolute;
  z-index: -1;
  top: 50%;
  left: calc(100% - ${OVERLAP}px);
  width: max-content;
  min-width: 100px;
  padding: ${FLYOUT_PADDING / 2}px 0 ${FLYOUT_PADDING / 2}px ${OVERLAP}px;
  overflow: hidden;
  border-radius: 0 8px 8px 0;
  background: ${desktopNavTheme.white};
  box-shadow: ${desktopNavTheme.navBoxShadow};
  transform: translateY(-50%);

  .mirrored & {
    right: calc(100% - ${OVERLAP}px);
    left: auto;
    padding-right: ${OVERLAP}px;
    padding-left: 0;
    border-radius: 8px 0 0 8px;
  }

  .drop-down-ul {
    min-width: 200px;
    padding: 0;
  }

  &.wide {
    width: 520px;
    transform: none;
  }

  &.wide .drop-down-ul {
    display: grid;
    grid-auto-columns: minmax(0, 1fr);
    grid-auto-flow: column;
    max-width: none;
  }
`;

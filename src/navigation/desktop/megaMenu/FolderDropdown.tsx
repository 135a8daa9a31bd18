/** The drop-down of a folder in the mega menu: a preview of the folder and its first entries. */
import { type MouseEvent, useLayoutEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { styled } from 'styled-components';
import type { RootState } from '~/foundation/state/store/store';
import { classNames } from '~/ui/util/classNames';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { desktopNavTheme } from '../../menus/desktopNavTheme';
import type { MenuItem } from '../../menus/MenuItem';
import { isNewsFolder, onMenuItemClick } from '../../menus/menuItemUtil';
import { clampDropdownPosition } from './clampDropdownPosition';
import { DropdownItem } from './DropdownItem';
import { getDropdownLimit } from './getFlyoutLayout';
import { MenuAimContext, useMenuAim } from './MenuAimContext';
import { useSubMenuItems } from './menuLists';
import { ShowAllLink } from './ShowAllLink';
import { UnderlayStyled } from './underlay';

/**
 * Shows as many entries of a folder as the window's height allows, beside an optional preview, and
 * links to the rest. It creates the one MenuAim that its entries share through the context, and
 * feeds it the pointer's movements. The flyouts report back through the store, which tells the
 * drop-down when to render the underlay. The position is corrected after each render.
 */
interface FolderDropdownProps {
  folder: MenuItem;
  close: () => void;
  /** Whether flyouts open to the left. */
  mirrored?: boolean;
}

export function FolderDropdown({ folder, close, mirrored = false }: FolderDropdownProps) {
  const items = useSubMenuItems(folder.id);
  const hasUnderlay = useSelector((state: RootState) => state.menu.dropdownUnderlayVisibility);
  const dropdown = useRef<HTMLDivElement>(null);
  // State instead of a ref, because the aim and the flyouts need the inner element, and only a
  // state change renders them again once it is attached.
  const [container, setContainer] = useState<HTMLElement | null>(null);
  // The aim is rebuilt when the container changes from null to the element; the first one could
  // not find any flyout.
  const shared = useMenuAim(container);
  // Has no dependency list on purpose: the width changes when the entries replace the loader. As a
  // layout effect it runs before painting, so the correction is not visible as a jump.
  useLayoutEffect(() => {
    if (dropdown.current) clampDropdownPosition(dropdown.current);
  });

  const isNews = isNewsFolder(folder);
  // News folders have no preview even if they have an image or a description. For other folders
  // either of the two is enough.
  const hasPreview = !isNews && !!(folder.image || folder.description);
  // In a window 800px high, 20 entries give a limit of 13, because the bottom edge grows from 185
  // in steps of 48 and passes 800 after 13 steps.
  const limit = getDropdownLimit(items?.length ?? 0);
  // With few entries the limit can be one higher than their number, for example 4 for 3 entries.
  // Comparing with `>` keeps the link away in that case, and `slice` ignores the excess.
  const hasMore = !!items && items.length > limit;
  // Passed to the entries, their flyouts and the "show all" link alike, so following any of these
  // also closes the drop-down.
  const open = (event: MouseEvent) => {
    onMenuItemClick(event);
    close();
  };

  // Movements are observed on the outer element, so those over the preview and the flyouts reach
  // the aim as well.
  return (
    <DropdownStyled
      ref={dropdown}
      className={classNames(hasPreview && 'with-preview', mirrored && 'mirrored')}
      data-folder-id={folder.id}
      data-space-id={folder.spaceId}
      onMouseMove={event => shared.aim.move(event)}
    >
      <ContainerStyled
        ref={setContainer}
        className={classNames('second-level-flyout', hasMore && 'with-more')}
      >
        {hasPreview && <Preview folder={folder} />}
        {items ? (
          <MenuAimContext value={shared}>
            <ul className="drop-down-ul">
              {items.slice(0, limit).map((item, index) => (
                <DropdownItem
                  key={item.id}
                  item={item}
                  onClick={open}
                  container={container}
                  index={index}
                  newsChannel={isNews}
                />
              ))}
            </ul>
          </MenuAimContext>
        ) : (
          <Loader asRelative />
        )}
        {hasMore && <ShowAllLink folder={folder} onClick={open} />}
      </ContainerStyled>
      {hasUnderlay && <UnderlayStyled />}
    </DropdownStyled>
  );
}

/**
 * The container around the description is needed for measuring: clampDropdownPosition derives the
 * number of visible lines from its height.
 */
const Preview = ({ folder: { title, image, description } }: { folder: MenuItem }) => (
  <PreviewStyled>
    {image && <img src={image} alt={title} />}
    <strong>{title}</strong>
    {description && (
      <div className="preview-desc-container">
        <p>{description}</p>
      </div>
    )}
  </PreviewStyled>
);

/** "fixed", because the bar clips its content. Without `left`, it keeps its position below the folder. */
const DropdownStyled = styled.div`
  position: fixed;
  z-index: 1;
  top: calc(var(--top-bar-height) + 55px);
  min-width: 250px;

  &.with-preview:not(.mirrored) {
    margin-left: -274px;
  }
`;

/**
 * The "mirrored" class is read from the parent, since it can come from the prop or be added by
 * clampDropdownPosition. The bottom padding makes room for the "show all" link, which is
 * positioned absolutely.
 */
const ContainerStyled = styled.div`
  display: flex;
  border-radius: 0 0 8px 8px;
  background: ${desktopNavTheme.white};
  box-shadow: ${desktopNavTheme.navBoxShadow};

  &.with-more {
    padding-bottom: 32px;
  }

  .mirrored > & {
    flex-direction: row-reverse;
  }

  .mirrored > & > .more-detail {
    right: auto;
    left: 16px;
  }

  > .loader {
    flex: 1;
  }

  .drop-down-ul {
    flex: 1;
    min-width: 220px;
    max-width: 320px;
    margin: 0;
    list-style: none;
  }

  > .drop-down-ul {
    padding: 8px 0 8px 4px;
  }

  .mirrored > & > .drop-down-ul {
    padding: 8px 4px 8px 0;
  }
`;

/**
 * Width and side margins add up to 270px. With the list's padding of 4px this gives the 274px by
 * which the drop-down is shifted to the left, so these values must change together. The line
 * height of 18px must likewise match LINE_HEIGHT in clampDropdownPosition; the minimum height of
 * 54px holds three lines.
 */
const PreviewStyled = styled.div`
  display: flex;
  flex: none;
  flex-direction: column;
  gap: 8px;
  width: 230px;
  margin: 18px 18px 18px 22px;
  color: var(--text);

  .mirrored & {
    margin: 18px 22px 18px 18px;
  }

  img {
    width: 230px;
    height: 115px;
    border-radius: 8px;
    background: var(--hover);
    object-fit: cover;
  }

  strong {
    font-weight: ${desktopNavTheme.weightSemiBold};
  }

  .preview-desc-container {
    flex: 1 1 0;
    min-height: 54px;
    overflow: hidden;
    /* The lightest text colour with enough contrast. */
    color: var(--text-tertiary);
    font-size: 13px;
    line-height: 18px;
  }

  p {
    display: -webkit-box;
    overflow: hidden;
    -webkit-box-orient: vertical;
  }
`;

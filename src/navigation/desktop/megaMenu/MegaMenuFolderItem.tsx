/** A folder in the mega menu. Its drop-down opens on hover, or with the button next to the title. */
import { type MouseEvent, useState } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { onFocusLeave } from '~/ui/widgets/dialog/onFocusLeave';
import { useEscape } from '~/ui/widgets/dialog/useEscape';
import { isFolderClickable } from '../../menus/menuItemUtil';
import { NavigationItem } from '../../menus/NavigationItem';
import { FolderDropdown } from './FolderDropdown';
import { type MegaMenuItemProps, RootEntryStyled } from './MegaMenuItem';
import { useHoverDelay } from './useHoverDelay';

/**
 * Combines the ways to open and close a folder's drop-down in one `isOpen` state: delayed
 * hovering, the arrow button, a click on a title that is not a link of its own, Escape, and focus
 * leaving the entry. Hovering is also reported through `onHover`, so that the list can dim the
 * other entries. The element is kept in state because its position decides the side on which
 * flyouts open.
 */
interface MegaMenuFolderItemProps extends MegaMenuItemProps {
  onHover: (isHovered: boolean) => void;
}

const DROPDOWN_WIDTH = 250;
/** Width of a flyout with one column. */
const FLYOUT_WIDTH = 320;

export function MegaMenuFolderItem({ item, selected, onClick, onHover }: MegaMenuFolderItemProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [element, setElement] = useHoverDelay<HTMLLIElement>({
    mouseenter: () => {
      setIsOpen(true);
      onHover(true);
    },
    mouseleave: () => {
      setIsOpen(false);
      onHover(false);
    },
  });
  const close = () => setIsOpen(false);
  // A mouse click never closes it, because hovering has already opened it.
  const toggle = ({ detail }: MouseEvent) => setIsOpen(detail > 0 || !isOpen);

  const isClickable = isFolderClickable(item);
  // Runs in the capture phase, before the link's own handler. The drop-down is inside this element
  // too, so the check for the folder's own id lets clicks on its entries pass.
  const openInstead = (event: MouseEvent) => {
    if (isClickable || !(event.target as Element).closest(`[data-menu-item-id="${CSS.escape(item.id)}"]`))
      return;
    // Stops the link from being followed. A click by keyboard has a `detail` of 0, so in `toggle`
    // it can also close the drop-down.
    event.preventDefault();
    toggle(event);
  };
  // Closing removes the focused entry from the page, so focus moves to the button instead of being
  // lost.
  useEscape(isOpen, () => {
    close();
    // If the folder was opened by hovering, the user may be typing elsewhere.
    if (element?.contains(document.activeElement)) element.querySelector('button')?.focus();
  });

  return (
    <FolderStyled
      ref={setElement}
      data-id={item.id}
      className={selected ? 'selected' : undefined}
      aria-current={selected ? 'page' : undefined}
      onClickCapture={openInstead}
      onBlur={onFocusLeave(close)}
    >
      <NavigationItem item={item} maxWidth={140} inMegaMenu clickable={isClickable} onClick={onClick} />
      <button type="button" aria-label={item.title} aria-expanded={isOpen} onClick={toggle}>
        <Icon name="dropdownArrow" />
      </button>
      {isOpen && <FolderDropdown folder={item} close={close} mirrored={opensToTheLeft(element)} />}
    </FolderStyled>
  );
}

function opensToTheLeft(element: Element | null): boolean {
  const left = element?.getBoundingClientRect().left ?? 0;
  const right = window.innerWidth - left - DROPDOWN_WIDTH;
  // Flyouts only switch sides if the left has more room. In a window 1200px wide, an entry at 800
  // leaves 150 on the right and switches; one at 500 leaves 450 and does not.
  return right < FLYOUT_WIDTH && left > right;
}

/**
 * The padding keeps the title clear of the button, which is positioned absolutely.
 */
const FolderStyled = styled(RootEntryStyled)`
  padding-right: 16px;

  > button {
    position: absolute;
    top: 8px;
    right: 2px;
    width: 24px;
    height: 40px;
    color: inherit;
    font-size: 7px;
  }

  > button:focus-visible {
    border-radius: 4px;
    outline-offset: -3px;
    box-shadow: none;
  }
`;

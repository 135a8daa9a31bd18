/**
 * Parts for selects with a search: the list of chosen options, and a menu that shows when there are more results or
 * the search has failed.
 */
import { useEffect, useRef } from 'react';
import { components, type GroupBase, type MenuListProps } from 'react-select';
import { styled } from 'styled-components';
import { Icon } from '../../icons/Icon';
import { ThemeColors } from '../../theme/palette';
import type { OptionGroup } from './options';

/**
 * Rendered without children by useResultList, which hands its element to getComponents.
 */
export const ResultList = styled.div`
  display: flex;
  flex-direction: column;
  font-size: 14px;
  line-height: 20px;
`;

/**
 * In pixels. With a scrollHeight of 1000 and a clientHeight of 300, a scrollTop of 641 leaves 59
 * and counts as the end; 640 leaves 60 and does not.
 */
const END_DISTANCE = 60;

function MenuList<Option, IsMulti extends boolean, Group extends GroupBase<Option>>(
  props: MenuListProps<Option, IsMulti, Group>,
) {
  const { inputValue, renderMoreOptionsAvailableLabel, onMenuEnd, onRetry } = props.selectProps;
  const hasMore = (props.options as readonly Partial<OptionGroup<Option>>[]).some(group => group.hasMore);
  const getText = () => we.i18n.get(inputValue ? 'autocomplete.has-more.search' : 'autocomplete.has-more');
  const end = useRef<HTMLDivElement>(null);
  // Runs on each scroll event and after each render, so onMenuEnd may be called repeatedly for the
  // same end and its handler must tolerate that.
  const checkEnd = () => {
    // The empty div is rendered as the last child of the library's list, so its parent is the
    // element that scrolls.
    const list = end.current?.parentElement;
    // A list without layout has only zero sizes; 0 - 0 - 0 is below the limit and would count as
    // the end, hence the check of clientHeight.
    if (list?.clientHeight && list.scrollHeight - list.scrollTop - list.clientHeight < END_DISTANCE)
      onMenuEnd?.();
  };
  // Without the chosen options, a page may be too short to scroll.
  useEffect(checkEnd);
  // After a failure, the children stay only while an option is focused; otherwise the notice for
  // an empty list would stand beside the failure.
  return (
    <components.MenuList {...props} innerProps={{ ...props.innerProps, onScroll: checkEnd }}>
      {(!onRetry || props.focusedOption) && props.children}
      {onRetry && (
        <Failure role="option" aria-selected={false} onClick={onRetry}>
          {we.i18n.get('selects.load-failed')} <b>{we.i18n.get('error.page.button')}</b>
        </Failure>
      )}
      {hasMore && (
        <MoreOptionsHint>
          <Icon name="more" />
          <span>{renderMoreOptionsAvailableLabel?.(inputValue, we.i18n) ?? getText()}</span>
        </MoreOptionsHint>
      )}
      <div ref={end} />
    </components.MenuList>
  );
}

export const selectMenuComponents = { ResultList, MenuList };

const MoreOptionsHint = styled.div`
  display: flex;
  align-items: center;
  gap: 8px;
  min-height: 40px;
  padding: 8px 12px;
  color: ${ThemeColors.textTertiary};
  font-size: 13px;
  line-height: 18px;
`;

/** Stays visible below the options of earlier pages. */
const Failure = styled.div`
  position: sticky;
  bottom: 0;
  padding: 10px 12px;
  background: var(--card);
  color: ${ThemeColors.textSecondary};
  text-align: center;
  cursor: pointer;

  b {
    color: var(--branch-dark);
    font-weight: 600;
    white-space: nowrap;
  }
`;

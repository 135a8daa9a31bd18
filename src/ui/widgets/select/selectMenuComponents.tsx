/** Parts for selects with a search: the list of what was chosen, and a menu that says when there is more to find. */
import { components, type GroupBase, type MenuListProps } from 'react-select';
import { styled } from 'styled-components';
import { Icon } from '../../icons/Icon';
import { ThemeColors } from '../../theme/palette';
import type { OptionGroup } from './options';

export const ResultList = styled.div`
  display: flex;
  flex-direction: column;
  font-size: 14px;
  line-height: 20px;
`;

function MenuList<Option, IsMulti extends boolean, Group extends GroupBase<Option>>(
  props: MenuListProps<Option, IsMulti, Group>,
) {
  const { inputValue, renderMoreOptionsAvailableLabel } = props.selectProps;
  const hasMore = (props.options as readonly Partial<OptionGroup<Option>>[]).some(group => group.hasMore);
  const getText = () => we.i18n.get(inputValue ? 'autocomplete.has-more.search' : 'autocomplete.has-more');
  return (
    <components.MenuList {...props}>
      {props.children}
      {hasMore && (
        <MoreOptionsHint>
          <Icon name="more" />
          <span>{renderMoreOptionsAvailableLabel?.(inputValue, we.i18n) ?? getText()}</span>
        </MoreOptionsHint>
      )}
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

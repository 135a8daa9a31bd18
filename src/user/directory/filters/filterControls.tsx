/** Controls shared by the filter bar and the filter overlays. */
import { styled } from 'styled-components';
import { TextButton } from '~/search/parts/filterParts';
import { Switch } from '~/ui/widgets/controls/Switch';
import type { FilterSwitchItem } from './FiltersProps';

/** Disabled without `onClick`, but still focusable, so that keyboard users do not lose the focus after clearing. */
export const ClearAllButton = ({ onClick }: { onClick?: () => void }) => (
  <ClearButton aria-disabled={!onClick} onClick={onClick}>
    {we.i18n.get('network.clear-all')}
  </ClearButton>
);

export const FilterSwitch = ({ title, status, onToggle }: FilterSwitchItem) => (
  <SwitchRow>
    {title}
    <Switch label={title} status={status} updateViaProps onToggle={onToggle} />
  </SwitchRow>
);

const ClearButton = styled(TextButton)`
  flex: none;
  white-space: nowrap;

  &&[aria-disabled='true'] {
    color: var(--text-tertiary);
    font-weight: 400;
    text-decoration: none;
    cursor: default;
  }
`;

const SwitchRow = styled.div`
  display: flex;
  align-items: center;
  justify-content: space-between;
  gap: 10px;
  height: 40px;
  color: var(--text-secondary);
  font-size: 14px;
  white-space: nowrap;

  .mobile & {
    height: 60px;
    padding: 0 16px;
    color: var(--text);
    font-size: 16px;
  }
`;

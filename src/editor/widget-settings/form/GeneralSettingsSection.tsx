/** The first section of all settings dialogs: title, and visibility by device and group. */
import { useEffect } from 'react';
import { styled } from 'styled-components';
import { GroupVisibilityType } from '~/content/widgets/visibilityValues';
import { Message } from '../common/Message';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { OptionLoader } from '../common/optionLoaders';
import type { GroupOption } from '../common/WidgetSettingsValues';
import { ConfigRadioField } from '../fields/ConfigRadioField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { DeviceCheckboxWrapper, DeviceVisibilityCheckbox } from '../fields/DeviceVisibilityCheckbox';
import { GroupMultiSelectField } from '../fields/GroupMultiSelectField';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { useField } from './useField';

/**
 * Both optional properties change what is shown: without `loadGroups` the group row is left out
 * even for an admin, and without `titleLabel` the first row has the common label. The title is
 * stored as `widgetTitle` in either case.
 */
export interface GeneralSettingsProps {
  /** Other users do not see the group setting, which is then kept unchanged. */
  isAdmin: boolean;
  loadGroups?: OptionLoader<GroupOption>;
  titleLabel?: string;
}

const t = createTranslator(commonConfigMessages);
const { ALL, SELECTED } = GroupVisibilityType;

/**
 * The group row is a component of its own, so its hooks run only while it is mounted. For a user
 * who is not an admin, the effect that empties the group list therefore does not exist, and the
 * stored groups stay in the form values. Moving that effect up into this section would break this.
 */
export const GeneralSettingsSection = ({ isAdmin, loadGroups, titleLabel }: GeneralSettingsProps) => (
  <ConfigSection title={t('General')}>
    <ConfigFormRow label={titleLabel ?? t('Title')}>
      <ConfigTextField name="widgetTitle" autoComplete="off" />
    </ConfigFormRow>
    <ConfigFormRow
      label={t('Device visibility')}
      hint={{
        content: (
          <b>
            <Message text={t('Set on which devices <0/>this widget should be visible.')} />
          </b>
        ),
        ariaLabel: t('Hint: Set on which devices this widget should be visible.'),
      }}
    >
      <DeviceCheckboxWrapper role="group" aria-label={t('Device visibility')}>
        <DeviceVisibilityCheckbox name="webVisibility" device="desktop" />
        <DeviceVisibilityCheckbox name="mobileVisibility" device="mobile" />
      </DeviceCheckboxWrapper>
    </ConfigFormRow>
    {isAdmin && loadGroups && <GroupVisibilityRow loadGroups={loadGroups} />}
  </ConfigSection>
);

function GroupVisibilityRow({ loadGroups }: { loadGroups: OptionLoader<GroupOption> }) {
  // A missing type counts as not restricted, because only an exact `SELECTED` matches. This flag
  // decides both whether the group select is rendered and whether the effect below empties the
  // list.
  const isRestricted = useField('groupVisibilityType').value === SELECTED;
  const groups = useField<GroupOption[]>('groupVisibility');

  // Runs after every render, because it has no dependency list. The length check is what ends the
  // cycle: with three groups selected, a switch to `ALL` renders with length 3 and sets an empty
  // list, and the render after that finds length 0 and sets nothing. Without the check, each run
  // would write a new array and cause another render.
  useEffect(() => {
    if (!isRestricted && groups.value?.length) groups.setValue([]);
  });

  return (
    <ConfigFormRow label={t('Visibility in the app')}>
      <GroupVisibilityWrapper>
        <div role="radiogroup" aria-label={t('Visibility in the app')}>
          <ConfigRadioField name="groupVisibilityType" value={ALL} label={t('For all users')} />
          <ConfigRadioField name="groupVisibilityType" value={SELECTED} label={t('For selected groups')} />
        </div>
        {isRestricted && (
          <GroupMultiSelectField
            name="groupVisibility"
            loadOptions={loadGroups}
            placeholder={t('Search groups...')}
            loadingMessage={() => t('Loading groups...')}
            noOptionsMessage={() => t('No groups found.')}
          />
        )}
      </GroupVisibilityWrapper>
    </ConfigFormRow>
  );
}

const GroupVisibilityWrapper = styled.div`
  display: grid;
  grid-template-columns: minmax(0, 1fr);
  gap: 12px;
  width: 100%;
  padding-top: 8px;
`;

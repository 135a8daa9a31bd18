/** The settings of a user profile widget: whose profile it shows. */
import { object, string } from 'yup';
import { loadUserOptions, type UserOption } from '~/content/widgets/userProfile/userOptions';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { OptionLabel } from '~/ui/widgets/select/getSimpleSelectProps';
import { canEditWidgets } from '../common/canEditWidgets';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { AsyncSelectField } from '../fields/AsyncSelectField';
import { IconLabel } from '../fields/GroupMultiSelectField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';

export interface UserProfileConfigValues extends WidgetSettingsValues {
  user: UserOption;
}

const userProfileConfigMessages = {
  ...commonConfigMessages,
  'User profile widget': 'widgets.config.user-profile.heading',
  'User profile data': 'widgets.config.user-profile.data-heading',
  User: 'widgets.config.user-profile.user.label',
  'Select user ...': 'widgets.config.user-profile.user.placeholder',
  'Loading ...': 'widgets.config.user-profile.user.loading',
};
const t = createTranslator(userProfileConfigMessages);

const createSchema = () => ({
  user: object({ id: string().required().label(t('User')), name: string().required().label(t('User')) })
    .required()
    .label(t('User')),
});

const UserOptionLabel = ({ user, name }: UserOption) => (
  <IconLabel>
    <UserAvatar user={user} resizeImage={false} />
    <OptionLabel>{name}</OptionLabel>
  </IconLabel>
);

export const UserProfileConfigDialog = (props: ConfigDialogProps<UserProfileConfigValues>) => (
  <ConfigDialog {...props} title={t('User profile widget')} createSchema={createSchema}>
    <ConfigSection title={t('User profile data')}>
      <ConfigFormRow label={t('User')}>
        <AsyncSelectField<UserOption>
          name="user"
          placeholder={t('Select user ...')}
          loadingMessage={() => t('Loading ...')}
          loadOptions={(search, loaded) => loadUserOptions(search, loaded, canEditWidgets())}
          getOptionValue={({ id }) => id}
          getOptionLabel={({ name }) => name}
          formatOptionLabel={option => <UserOptionLabel {...option} />}
        />
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);

/** The settings of a user profile widget: the person. */
import type { UserOption } from '~/content/widgets/userProfile/UserOption';
import { UserAvatar } from '~/ui/widgets/avatar/UserAvatar';
import { OptionLabel } from '~/ui/widgets/select/getSimpleSelectProps';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { AsyncSelectField } from '../fields/AsyncSelectField';
import { createOptionSchema } from '../fields/createOptionSchema';
import { IconLabel } from '../fields/GroupMultiSelectField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { loadUsers } from './loadUsers';

/**
 * The form holds the whole option and not just an id, because the label needs the name and the
 * avatar. `toWidgetValues` of the widget dialog later reduces it to `userId`.
 */
export interface UserProfileConfigValues extends WidgetSettingsValues {
  user: UserOption;
}

/**
 * The common texts are spread first, so an entry here wins over a common one with the same key.
 */
const userProfileConfigMessages = {
  ...commonConfigMessages,
  'User profile widget': 'widgets.config.user-profile.heading',
  'User profile data': 'widgets.config.user-profile.data-heading',
  User: 'widgets.config.user-profile.user.label',
  'Select user ...': 'widgets.config.user-profile.user.placeholder',
  'Loading ...': 'widgets.config.user-profile.user.loading',
} as const;
const t = createTranslator(userProfileConfigMessages);

/**
 * A function, so that `t('User')` runs when a schema is asked for and not while the module loads.
 * The key `user` has to match the `name` of the select field below.
 */
const createSchema = () => ({ user: createOptionSchema(t('User'), ['id', 'name']) });

/**
 * The option's properties arrive as props, because `formatOptionLabel` spreads the option into
 * this component.
 */
const UserOptionLabel = ({ user, name }: UserOption) => (
  <IconLabel>
    <UserAvatar user={user} resizeImage={false} />
    <OptionLabel>{name}</OptionLabel>
  </IconLabel>
);

/**
 * The caller's props are spread first, so the title and the schema given here cannot be replaced
 * from outside.
 */
export const UserProfileConfigDialog = (props: ConfigDialogProps<UserProfileConfigValues>) => (
  <ConfigDialog {...props} title={t('User profile widget')} createSchema={createSchema}>
    <ConfigSection title={t('User profile data')}>
      <ConfigFormRow label={t('User')}>
        <AsyncSelectField<UserOption>
          name="user"
          placeholder={t('Select user ...')}
          loadingMessage={() => t('Loading ...')}
          loadOptions={loadUsers}
          getOptionValue={({ id }) => id}
          getOptionLabel={({ name }) => name}
          formatOptionLabel={option => <UserOptionLabel {...option} />}
        />
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);

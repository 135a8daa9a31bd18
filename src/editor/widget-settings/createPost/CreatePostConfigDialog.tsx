/** The settings of the create-post widget: target, display on mobile devices, and prompt. */
import { string } from 'yup';
import { CreatePostConstants } from '~/content/widgets/createPost/CreatePostConstants';
import { AnchoredOnPageIcon, HoversAsOverlayIcon } from '~/ui/icons/InlineIcons/editing';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ErrorLine } from '../fields/FieldErrorMessage';
import { RadioButtonTileField } from '../fields/RadioButtonTileField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { useField } from '../form/useField';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { FieldColumns, FieldComponentWrapper } from '../layout/frame';
import {
  ConfigSourceType,
  createSourceSchema,
  NewsSourceField,
  type NewsSourceValues,
} from '../news/NewsSourceField';
import { t } from './createPostConfigMessages';

/**
 * Builds the form for where a post goes, how the widget is placed on mobile devices and which
 * prompt it shows. The form state lives in `ConfigDialog`; the rows reach it by field name, so the
 * names "type" and "promptText" must match the properties here. The mobile visibility switch
 * controls both the position row and its validation, which have to stay in step. The submitted
 * values are converted in `createPostWidgetDialog`.
 */
export interface CreatePostConfigValues extends WidgetSettingsValues, NewsSourceValues {
  /**
   * Optional because a position is only required while the widget is visible on mobile devices.
   */
  type?: CreatePostConstants;
  promptText?: string;
}

/**
 * Depends on the current values: with `mobileVisibility` off, spreading `false` adds no rule for
 * `type`. Were the rule kept, an empty position would block saving while `PositionRow` is hidden
 * and the user could not fix it.
 */
const createSchema = (values: CreatePostConfigValues) => ({
  ...createSourceSchema(values, t),
  ...(values.mobileVisibility && { type: string().required().label(t('Widget Position on Mobile')) }),
});

/**
 * Shows the two positions as radio tiles that share the field "type", and nothing while the widget
 * is hidden on mobile devices.
 */
function PositionRow() {
  // Read before the early return below, so that the same hooks run in the same order on every
  // render, as React requires.
  const field = useField<CreatePostConstants>('type');
  if (!useField<boolean>('mobileVisibility').value) return null;
  // The group, not a single tile, carries the field's error props. Its `tabIndex` of -1 lets
  // scripts focus it without adding a tab stop.
  return (
    <ConfigFormRow
      label={t('Widget Position on Mobile')}
      hint={{
        content: t('Select how the widget will display<0/>for users on mobile devices'),
        ariaLabel: t('Select how the widget will display for users on mobile devices'),
      }}
    >
      <FieldComponentWrapper>
        <FieldColumns
          role="radiogroup"
          aria-label={t('Widget Position on Mobile')}
          tabIndex={-1}
          {...field.errorProps}
        >
          <RadioButtonTileField
            name="type"
            value={CreatePostConstants.Field}
            title={t('Anchored on Page')}
            icon={<AnchoredOnPageIcon width={40} height={40} aria-hidden />}
          />
          <RadioButtonTileField
            name="type"
            value={CreatePostConstants.Fab}
            title={t('Hovers as Overlay')}
            icon={<HoversAsOverlayIcon width={40} height={40} aria-hidden />}
          />
        </FieldColumns>
        <ErrorLine {...field} />
      </FieldComponentWrapper>
    </ConfigFormRow>
  );
}

/**
 * The caller's props are spread first, so the title, width, defaults and schema set here take
 * precedence. A post goes to a news page by default. The source field gets this dialog's `t`, the
 * same translator that `createSchema` passes to the source schema.
 */
export const CreatePostConfigDialog = (props: ConfigDialogProps<CreatePostConfigValues>) => (
  <ConfigDialog
    {...props}
    title={t('Create Post Widget')}
    width={640}
    defaults={{ sourceType: ConfigSourceType.PAGE }}
    createSchema={createSchema}
  >
    <ConfigSection title={t('Settings')}>
      <ConfigFormRow
        label={t('Post to')}
        hint={{
          content: t('Choose where you would like the<0/>user to share their post'),
          ariaLabel: t('Choose where you would like the user to share their post'),
        }}
      >
        <NewsSourceField t={t} />
      </ConfigFormRow>
      <PositionRow />
      <ConfigFormRow
        label={t('Prompt Text')}
        hint={{
          content: t('Customize the text that will appear for<0/>users in the widget input field.'),
          ariaLabel: t('Customize the text that will appear for users in the widget input field.'),
        }}
      >
        <ConfigTextField name="promptText" />
      </ConfigFormRow>
    </ConfigSection>
  </ConfigDialog>
);

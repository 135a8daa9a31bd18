/** The settings of the navigation widget: the folder and the display options. */
import { boolean, string } from 'yup';
import { Message } from '../common/Message';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ConfigToggleField } from '../fields/ConfigToggleField';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';

/**
 * Defines the form of the navigation widget: its values, texts, schema and fields. `ConfigDialog`
 * receives the title, defaults and schema, and the fields inside it refer to the values by name.
 * The switches come from one table, so they share the same row markup. Texts are translated while
 * the dialog renders, not when the module loads.
 */
export interface NavigationConfigValues extends WidgetSettingsValues {
  /** Empty for the whole menu. */
  folderId?: string;
  highlightCurrentPage: boolean;
  showIcons: boolean;
  expandableFolders: boolean;
}

/**
 * The English texts are the keys passed to `t`, and the values are translation keys. A text that
 * is reworded here has to be changed in the same way where it is used, including the long hints.
 */
const navigationConfigMessages = {
  ...commonConfigMessages,
  'Navigation widget': 'widgets.config.navigation.heading',
  'Navigation widget settings': 'widgets.config.navigation.settings-heading',
  'Folder ID': 'widgets.config.navigation.folder-id.label',
  'To display menu items with the navigation widget,<0/>you need the ID of the folder for which the child items should be displayed.<0/>The ID is the last part of the folder URL.<0/>Leave this field empty if you want the entire menu to be displayed in the widget':
    'widgets.config.navigation.folder-id.hint',
  'To display menu items with the navigation widget, you need the ID of the folder for which the child items should be displayed. The ID is the last part of the folder URL. Leave this field empty if you want the entire menu to be displayed in the widget':
    'widgets.config.navigation.folder-id.hint.aria-label',
  'Highlight current page': 'widgets.config.navigation.highlight-current-page.label',
  'Show icons': 'widgets.config.navigation.show-icons.label',
  'Expandable folders': 'widgets.config.navigation.expandable-folders.label',
} as const;
const t = createTranslator(navigationConfigMessages);

/**
 * The order here is the order in the dialog. `as const` keeps names and labels as literal types
 * instead of plain strings. Another switch also needs a value in the interface, a default, a
 * schema entry and a line in `toWidgetValues`.
 */
const switches = [
  ['highlightCurrentPage', 'Highlight current page'],
  ['showIcons', 'Show icons'],
  ['expandableFolders', 'Expandable folders'],
] as const;

/**
 * Nothing is required, so an empty folder ID passes validation.
 */
const createSchema = () => ({
  folderId: string(),
  highlightCurrentPage: boolean(),
  showIcons: boolean(),
  expandableFolders: boolean(),
});

/**
 * The hint exists twice because an ARIA label is plain text: the visible version has `<0/>`
 * placeholders for `Message`, the other one has spaces in their place. Both must be kept in step.
 */
const getFolderHint = () => ({
  content: (
    <b>
      <Message
        text={t(
          'To display menu items with the navigation widget,<0/>you need the ID of the folder for which the child items should be displayed.<0/>The ID is the last part of the folder URL.<0/>Leave this field empty if you want the entire menu to be displayed in the widget',
        )}
      />
    </b>
  ),
  ariaLabel: t(
    'To display menu items with the navigation widget, you need the ID of the folder for which the child items should be displayed. The ID is the last part of the folder URL. Leave this field empty if you want the entire menu to be displayed in the widget',
  ),
});

/**
 * The props are spread first, so the title, defaults and schema given here win over props of the
 * same name. The defaults are meant for new widgets; a switch missing in existing markup is off.
 */
export const NavigationConfigDialog = (props: ConfigDialogProps<NavigationConfigValues>) => (
  <ConfigDialog
    {...props}
    title={t('Navigation widget')}
    defaults={{ highlightCurrentPage: true, showIcons: true, expandableFolders: true }}
    createSchema={createSchema}
  >
    <ConfigSection title={t('Navigation widget settings')}>
      <ConfigFormRow label={t('Folder ID')} hint={getFolderHint()}>
        <ConfigTextField name="folderId" placeholder={t('Folder ID')} autoComplete="off" />
      </ConfigFormRow>
      {switches.map(([name, label]) => (
        <ConfigFormRow key={name} label={t(label)}>
          <ConfigToggleField name={name} ariaLabel={t(label)} />
        </ConfigFormRow>
      ))}
    </ConfigSection>
  </ConfigDialog>
);

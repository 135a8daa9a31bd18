/** The settings of an embedded plugin: type, installation, frame heights, and permitted interaction. */
import { DEFAULT_PLUGIN_HEIGHT } from '~/content/blocks/plugin/pluginProps';
import { commonConfigMessages, createTranslator } from '../common/messages';
import type { LabeledOption } from '../common/optionLoaders';
import { AsyncSelectField } from '../fields/AsyncSelectField';
import { createOptionSchema } from '../fields/createOptionSchema';
import { createFrameSchema, FrameSettingsRows, type FrameSettingsValues } from '../fields/FrameSettingsRows';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { useField } from '../form/useField';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { loadInstallationOptions, loadPluginTypeOptions } from './pluginOptions';

/**
 * Shows the form for an embedded plugin, in which the installation depends on the plugin type.
 * `PluginRows` loads both lists and resets the installation when the type changes; `createSchema`
 * asks for an installation only once there is a type. The type itself just narrows the choice,
 * since the block stores the installation's id alone. Frame heights and interaction come from
 * shared rows with their own schema.
 */
export interface PluginConfigValues extends FrameSettingsValues {
  pluginType: LabeledOption;
  installationId: LabeledOption;
}

/**
 * Hints exist in two versions: one to display, and one without line breaks for the accessible
 * label. "<0/>" marks the place where the name of the chosen plugin type is inserted.
 */
export const pluginConfigMessages = {
  ...commonConfigMessages,
  'Plugin widget': 'widgets.config.plugin.heading',
  'Plugin widget settings': 'widgets.config.plugin.settings-heading',
  Plugin: 'widgets.config.plugin.plugin.label',
  'Select Plugin': 'widgets.config.plugin.select-plugin.placeholder',
  'Select a <0/>': 'widgets.config.plugin.select-value.placeholder',
  Height: 'widgets.config.plugin.height.label',
  'Height mobile': 'widgets.config.plugin.height-mobile.label',
  'Enable interaction': 'widgets.config.plugin.enable-interaction.label',
  'Interaction hint': 'widgets.config.plugin.enable-interaction.hint',
  'Interaction hint without breaks': 'widgets.config.plugin.enable-interaction.hint.aria-label',
  'Enable scrolling': 'widgets.config.plugin.enable-scrolling.label',
  'Scrolling hint': 'widgets.config.plugin.enable-scrolling.hint',
  'Scrolling hint without breaks': 'widgets.config.plugin.enable-scrolling.hint.aria-label',
} as const;
const t = createTranslator(pluginConfigMessages);

const defaults = {
  height: DEFAULT_PLUGIN_HEIGHT,
  heightMobile: DEFAULT_PLUGIN_HEIGHT,
  enableInteraction: true,
  enableScrolling: true,
};

/**
 * Shared by the schema and the rows, so that an error message names a field just as its label
 * does. A function, because the texts are looked up when needed and not when the module is loaded.
 */
const getHeightLabels = () => ({ heightLabel: t('Height'), heightMobileLabel: t('Height mobile') });

/**
 * Without a type there is no installation select that could show an error, nor a name for its
 * message. Only the type is reported as missing then.
 */
const createSchema = (values: PluginConfigValues) => ({
  ...createFrameSchema(values, getHeightLabels()),
  pluginType: createOptionSchema('Plugin'),
  ...(values.pluginType && { installationId: createOptionSchema(values.pluginType.label) }),
});

/**
 * The types arrive in one piece, so there is never a further page to request.
 */
const loadPluginTypes = async () => ({ options: await loadPluginTypeOptions(), hasMore: false });

function PluginRows() {
  const typeField = useField<LabeledOption>('pluginType');
  const installationField = useField<LabeledOption>('installationId');
  const { value: type } = typeField;

  const chooseType = (option: LabeledOption | null) => {
    // Choosing the same type again must not discard the selected installation. Clearing an already
    // empty select also ends here, as both sides are undefined.
    if (option?.value === type?.value) return;
    typeField.setValue(option ?? undefined);
    // An installation belongs to one type, so the old one is dropped. Resetting `touched` keeps
    // the newly emptied select from counting as already visited.
    installationField.setValue(undefined);
    installationField.setTouched(false);
  };

  // The key remounts the installation select for each type, so that options loaded for the
  // previous type are not kept. The plugin's name is inserted through a function because a
  // replacement string would give a special meaning to sequences such as "$&" in it.
  return (
    <>
      <ConfigFormRow label={t('Plugin')}>
        <AsyncSelectField<LabeledOption>
          name="pluginType"
          isSearchable={false}
          placeholder={t('Select Plugin')}
          loadOptions={loadPluginTypes}
          onChange={chooseType}
        />
      </ConfigFormRow>
      {type && (
        <ConfigFormRow noColon>
          <AsyncSelectField<LabeledOption>
            key={type.value}
            name="installationId"
            isSearchable
            placeholder={t('Select a <0/>').replace('<0/>', () => type.label)}
            loadOptions={(search, _loaded, offset) => loadInstallationOptions(type.value, search, offset)}
          />
        </ConfigFormRow>
      )}
    </>
  );
}

export const PluginConfigDialog = (props: ConfigDialogProps<PluginConfigValues>) => (
  <ConfigDialog {...props} title={t('Plugin widget')} defaults={defaults} createSchema={createSchema}>
    <ConfigSection title={t('Plugin widget settings')}>
      <PluginRows />
      <FrameSettingsRows
        unitName="px"
        {...getHeightLabels()}
        interaction={{
          label: t('Enable interaction'),
          hint: { content: t('Interaction hint'), ariaLabel: t('Interaction hint without breaks') },
        }}
        scrolling={{
          label: t('Enable scrolling'),
          hint: { content: t('Scrolling hint'), ariaLabel: t('Scrolling hint without breaks') },
        }}
      />
    </ConfigSection>
  </ConfigDialog>
);

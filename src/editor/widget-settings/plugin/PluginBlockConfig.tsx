/** The plugin block's settings. */
import { DEFAULT_PLUGIN_HEIGHT, getPluginProps, pluginBlockName } from '~/content/blocks/plugin/pluginProps';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { PluginConfigDialog, type PluginConfigValues } from './PluginConfigDialog';
import { loadPluginSelection } from './pluginOptions';

/**
 * Converts between the attributes of a plugin block and the values of its dialog. Reading fills in
 * missing heights and loads the selected options for the stored installation id; writing turns
 * everything back into strings. The block stores what is disabled while the form asks what is
 * enabled, so both directions negate the flags.
 */
async function getPluginBlockInitialValues(block: Element) {
  const { installationId, disableInteraction, disableScrolling, ...props } = getPluginProps(block);
  const height = props.height || DEFAULT_PLUGIN_HEIGHT;
  return {
    ...(await loadPluginSelection(installationId)),
    height,
    heightMobile: props.heightMobile || height,
    enableInteraction: !disableInteraction,
    enableScrolling: !disableInteraction && !disableScrolling,
  };
}

const dialog: BlockDialog<PluginConfigValues> = {
  blockName: pluginBlockName,
  Dialog: PluginConfigDialog,
  readValues: getPluginBlockInitialValues,
  // The defaults apply from left to right, so `heightMobile` can refer to `height`: with 300 and
  // no mobile height both become "300". The installation must be selected, as its `value` is read
  // without a check.
  toBlockContent: ({ height = DEFAULT_PLUGIN_HEIGHT, heightMobile = height, ...values }) => ({
    attributes: {
      'installation-id': values.installationId.value,
      height: String(height),
      'height-mobile': String(heightMobile),
      'disable-interaction': String(!values.enableInteraction),
      'disable-scrolling': String(!values.enableScrolling),
    },
  }),
};

export const PluginBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;

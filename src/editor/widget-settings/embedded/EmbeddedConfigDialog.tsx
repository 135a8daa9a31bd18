/** The settings of an embedded page: its URL, the frame's heights and what users may do in it. */
import { embeddedDefaults } from '~/content/blocks/embedded/embeddedProps';
import { ConfigTextField } from '../fields/ConfigTextField';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { createFrameSchema, FrameSettingsRows, type FrameSettingsValues } from '../fields/FrameSettingsRows';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';

/**
 * Builds the form for the embedded page's URL and frame. The frame rows and their validation come
 * from shared helpers, and this code adds the URL field and the texts. `EmbeddedBlockConfig`
 * supplies the initial values and turns the submitted ones into attributes.
 */
export interface EmbeddedConfigValues extends FrameSettingsValues {
  url: string;
}

/**
 * A function instead of a constant, so that the texts are looked up when the dialog needs them and
 * not while the module loads. Both the schema and the rows use it, which keeps the names given to
 * validation identical to the visible labels.
 */
const getHeightLabels = () => ({
  heightLabel: we.i18n.get('widgets.config.embedded.height.label'),
  heightMobileLabel: we.i18n.get('widgets.config.embedded.height-mobile.label'),
});

/**
 * Combines the shared frame rules, which receive the current values, with a required URL. The key
 * `url` must equal the name of the text field below, since that is how the rule and the input are
 * matched.
 */
const createSchema = (values: EmbeddedConfigValues) => ({
  ...createFrameSchema(values, getHeightLabels()),
  url: createRequiredTextSchema(we.i18n.get('widgets.config.embedded.target-url.label')),
});

export function EmbeddedConfigDialog(props: ConfigDialogProps<EmbeddedConfigValues>) {
  // Used for both the visible hint and its aria label, unlike the other hints here, which have a
  // separate text for each.
  const scrollingHint = we.i18n.get('widgets.config.embedded.enable-scrolling.hint');
  return (
    <ConfigDialog
      {...props}
      title={we.i18n.get('widgets.config.embedded.heading')}
      defaults={embeddedDefaults}
      createSchema={createSchema}
    >
      <ConfigSection title={we.i18n.get('widgets.config.embedded.heading.display-settings')}>
        <ConfigFormRow
          label={we.i18n.get('widgets.config.embedded.target-url.label')}
          hint={{
            content: we.i18n.get('widgets.config.embedded.target-url.hint'),
            ariaLabel: we.i18n.get('widgets.config.embedded.target-url.hint.aria-label'),
          }}
        >
          <ConfigTextField name="url" inputMode="url" data-testid="embedded-config-url-field" />
        </ConfigFormRow>
        <FrameSettingsRows
          unitName="PX"
          {...getHeightLabels()}
          interaction={{
            label: we.i18n.get('widgets.config.embedded.enable-interaction.label'),
            hint: {
              content: we.i18n.get('widgets.config.embedded.enable-interaction.hint'),
              ariaLabel: we.i18n.get('widgets.config.embedded.enable-interaction.hint.aria-label'),
            },
          }}
          scrolling={{
            label: we.i18n.get('widgets.config.embedded.enable-scrolling.label'),
            hint: { content: scrollingHint, ariaLabel: scrollingHint },
          }}
        />
      </ConfigSection>
    </ConfigDialog>
  );
}

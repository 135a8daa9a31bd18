/** The plugin widget: a plugin block inside a widget's frame. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { DEFAULT_PLUGIN_HEIGHT, pluginBlockName } from '../../blocks/plugin/pluginProps';
import { BlockWidget } from '../BlockWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';

/**
 * Converts the settings of a plugin between stored `data-widget-conf-*` attributes, the values of
 * the dialog and the attributes of the block that is displayed. `createBlock` reads the stored
 * settings through `getOwnValues`, and `getCode` writes values back as markup. Disabled
 * interaction implies disabled scrolling, both in saved markup and in the dialog.
 */
const NAME = 'trovane.content.widgets.Plugin';

export interface PluginValues extends WidgetValues {
  installationId?: string;
  height?: number;
  heightMobile?: number;
  /** Strings when read from markup, booleans from the dialog. */
  disableInteraction?: string | boolean;
  disableScrolling?: string | boolean;
}

/**
 * Comparing as strings accepts both `true` and "true"; `undefined` counts as off.
 */
const isOn = (value?: string | boolean) => String(value) === 'true';

function parseHeight(text: string | undefined, fallback: number) {
  const height = Number.parseInt(text ?? '', 10);
  // The test is for NaN rather than for a falsy value, so a height of 0 is kept. "300px" gives
  // 300, "tall" gives the fallback.
  return Number.isNaN(height) ? fallback : height;
}

export class Plugin extends BlockWidget<PluginValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'plugin-wrapper';
  protected readonly widgetClass = 'plugin-widget';

  protected createBlock() {
    const { installationId, height, heightMobile, disableInteraction, disableScrolling } =
      this.getOwnValues();
    return domUtil.createEl(pluginBlockName, null, null, {
      'installation-id': installationId,
      height,
      'height-mobile': heightMobile,
      'disable-interaction': String(isOn(disableInteraction)),
      'disable-scrolling': String(isOn(disableScrolling)),
    });
  }

  protected override getOwnValues() {
    // Parsed first because it is the fallback for the mobile height: with only "250" stored, both
    // heights are 250.
    const height = parseHeight(this.getSetting('height'), DEFAULT_PLUGIN_HEIGHT);
    return {
      installationId: this.getSetting('installation-id'),
      height,
      heightMobile: parseHeight(this.getSetting('height-mobile'), height),
      disableInteraction: this.getSetting('disable-interaction'),
      disableScrolling: this.getSetting('disable-scrolling'),
    };
  }

  getCode(values: PluginValues) {
    // If interaction is allowed, the scrolling value is passed on as it came, so an unset value
    // stays `undefined` instead of becoming "false".
    return writeWidgetMarkup(NAME, values, {
      'data-widget-conf-installation-id': values.installationId,
      'data-widget-conf-height': values.height,
      'data-widget-conf-height-mobile': values.heightMobile,
      'data-widget-conf-disable-interaction': values.disableInteraction,
      'data-widget-conf-disable-scrolling': isOn(values.disableInteraction) || values.disableScrolling,
    });
  }

  /** The dialog uses an option instead of `installationId`. */
  protected override getDialogValues({
    height,
    heightMobile,
    disableInteraction,
    disableScrolling,
  }: PluginValues) {
    // The dialog asks the opposite question, so the flags are inverted. Scrolling is offered as
    // enabled only if neither flag is on.
    return {
      heightMobile: heightMobile ?? height,
      enableInteraction: !isOn(disableInteraction),
      enableScrolling: !isOn(disableInteraction) && !isOn(disableScrolling),
    };
  }
}

zura.setModule(NAME, Plugin);

/** The portfolio widget: a grid of cards, each with a picture, a title, a description and a link. */
import { nanoid } from 'nanoid';
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { loadImages } from '~/ui/util/ui/images/load';
import { sanitizeURL } from '~/ui/util/ui/links';
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { getCroppedImageUrl, type ImageCrop, parseCrop } from '../imageCrop';
import { writeWidgetMarkup } from '../widgetMarkup';
import { type PanelView, PortfolioView } from './PortfolioView';
import {
  type PortfolioPanel,
  parseShownPanels,
  parseStoredPanels,
  serializePanel,
  withShownTexts,
} from './portfolioPanels';

/**
 * Parses the stored panels once, at construction, and mounts them as cards after `toView` has
 * cleaned their URLs. Texts typed in the editor exist only in the page, not in `panels`. So
 * `getCode` and `getDialogValues` read them from the wrapper's HTML and merge them with the given
 * panels by position.
 */
const NAME = 'trovane.content.widgets.Portfolio';

export interface PortfolioValues extends WidgetValues {
  panels?: PortfolioPanel[];
}

/** Returns the URL of a panel's picture as it is displayed. */
export const urlTransform = (crop: ImageCrop | undefined, url: string) => getCroppedImageUrl(url, crop, 0.5);

function toView({ title, description, url, ...picture }: PortfolioPanel): PanelView {
  const cropInfo = parseCrop(picture.cropInfo);
  // The URL is sanitized before the crop is applied, and a rejected or missing one skips
  // `urlTransform`, so the card has no picture.
  const imageUrl = sanitizeURL(picture.imageUrl);
  return {
    title,
    description,
    cropInfo,
    imageUrl: imageUrl && urlTransform(cropInfo, imageUrl),
    link: sanitizeURL(url),
  };
}

export class Portfolio extends BaseWidget<PortfolioValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'portfolio-wrapper';
  protected override readonly hasNestedEditables = true;
  readonly panels = parseStoredPanels(this.config.innerHTML);

  protected _initUI() {
    const element = domUtil.createEl('div', 'portfolio-widget');
    mount(
      element,
      <BaseProviders>
        <PortfolioView panels={this.panels.map(toView)} isEditor={this.config.isEditor} />
      </BaseProviders>,
    );
    return this.appendOverlayMenu(element);
  }

  afterRender() {
    if (this.widget) loadImages(this.widget, true);
  }

  dispose() {
    // The cards were mounted separately into this element, so removing it from the page would not
    // unmount them.
    safeUnmount(this.widget);
  }

  protected override getOwnValues() {
    return { panels: this.panels };
  }

  /** With `isEdit`, the dialog's texts take precedence over those typed in place. */
  getCode(values: PortfolioValues, wrapperHTML?: string, isEdit = false) {
    // Without panels in `values`, those in the page are used. An empty `shown` list makes
    // `withShownTexts` find no replacement, which is how the dialog's texts win with `isEdit`.
    const shown = parseShownPanels(wrapperHTML);
    const panels = withShownTexts(values.panels ?? shown, isEdit ? [] : shown);
    return writeWidgetMarkup(NAME, values, {}, panels.map(serializePanel).join(''));
  }

  protected override getDialogValues({ panels = [] }: PortfolioValues, wrapperHTML?: string) {
    // Typed texts are merged in first so that the dialog opens with what the page shows. The ids
    // are new each time and are not saved, as `serializePanel` does not write them.
    return {
      panels: withShownTexts(panels, parseShownPanels(wrapperHTML)).map(panel => ({
        ...panel,
        id: nanoid(),
        cropInfo: parseCrop(panel.cropInfo),
      })),
    };
  }
}

zura.setModule(NAME, Portfolio);

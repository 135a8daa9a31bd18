/** The hero image widget: a wide picture with a heading and a description, which are edited in place. */

import { domUtil } from '~/foundation/app/domUtil';
import { getMarkup } from '~/foundation/app/markup';
import { zura } from '~/foundation/app/zura';
import { parseInert, parseStored } from '~/ui/util/inertHtml';
import { loadImages } from '~/ui/util/ui/images/load';
import { BaseWidget } from '../BaseWidget';
import { readTypedHTML } from '../readTypedHTML';
import { writeWidgetMarkup } from '../widgetMarkup';
import type { HeroImageValues } from './HeroImageValues';
import { heroImageValueUtil } from './heroImageValueUtil';
import { readCrop, renderHeroImage } from './renderHeroImage';

/**
 * Moves a hero image between stored markup, view and settings dialog. The two texts are read from
 * the inner markup on construction and the other values from the settings; together they are
 * passed to the renderer. On saving, the settings come from the given values, but the texts come
 * from the wrapper, because they are edited on the page. The table below links reading and
 * writing, so both use the same setting names.
 */
const NAME = 'trovane.content.widgets.HeroImage';

/** Maps each value to the name of its stored setting. */
const settings = Object.entries({
  mobileZone: 'mobile-zone',
  backgroundImageUrl: 'background-image-url',
  cropOriginX: 'crop-origin-x',
  cropOriginY: 'crop-origin-y',
  cropWidth: 'crop-width',
  cropHeight: 'crop-height',
  backgroundOverlayColor: 'background-overlay-color',
  fixedHeightMobile: 'fixed-height-mobile',
  fixedHeightDesktop: 'fixed-height-desktop',
});

export class HeroImage extends BaseWidget<HeroImageValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'hero-image-wrapper';
  protected override readonly hasNestedEditables = true;
  /**
   * Field initialisers run after the base constructor, which must have set `config` by then.
   */
  readonly headingContent = this.readStoredText('data-heading');
  readonly descriptionContent = this.readStoredText('data-description');

  private readStoredText(attribute: string) {
    // Looks only at the top-level elements, so a marked element deeper inside is not found. The
    // result is undefined if there is none.
    const { children } = parseInert(this.config.innerHTML ?? '');
    const text = [...children].find(child => child.hasAttribute(attribute));
    return text && getMarkup(text);
  }

  protected _initUI() {
    const element = domUtil.createEl('div', 'hero-image-widget');
    element.append(renderHeroImage(this.getOwnValues(), this.config.isEditor));
    return this.appendOverlayMenu(element);
  }

  afterRender() {
    if (this.widget) loadImages(this.widget, true);
  }

  /**
   * These values feed the view. Settings are still unparsed strings here; the renderer limits them
   * and supplies defaults.
   */
  protected override getOwnValues(): HeroImageValues {
    return {
      ...Object.fromEntries(settings.map(([field, key]) => [field, this.getSetting(key)])),
      backgroundOverlayOpacity: this.getSetting('background-overlay-opacity'),
      headingContent: this.headingContent,
      descriptionContent: this.descriptionContent,
    };
  }

  /**
   * Ignores the texts in `values`, which can be older than what was typed on the page. Without a
   * wrapper, both elements are written empty, so the stored markup keeps its two parts.
   */
  getCode(values: HeroImageValues, wrapperHTML = '') {
    const wrapper = parseStored(wrapperHTML);
    const texts = ['data-heading', 'data-description'].map(
      name => `<div ${name}>${readTypedHTML(wrapper.querySelector(`div[${name}]`)) ?? ''}</div>`,
    );
    const attributes = settings.map(([field, key]) => [`data-widget-conf-${key}`, values[field]]);
    return writeWidgetMarkup(NAME, values, Object.fromEntries(attributes), texts.join(''));
  }

  /**
   * The dialog uses its own names and needs numbers, so the strings are parsed here. A stored zone
   * of `130` arrives as 100.
   */
  protected override getDialogValues(values: HeroImageValues) {
    return {
      fileUrl: values.backgroundImageUrl,
      overlayColor: values.backgroundOverlayColor,
      cropInfo: readCrop(values),
      mobileZonePercentage: heroImageValueUtil.toMobileZonePercentage(values.mobileZone),
    };
  }

  /**
   * A new widget has no values to convert, so the base method is skipped and the zone starts in
   * the middle.
   */
  override async _prepareInitialValues(values?: HeroImageValues) {
    return values ? super._prepareInitialValues(values) : { mobileZonePercentage: 50 };
  }
}

zura.setModule(NAME, HeroImage);

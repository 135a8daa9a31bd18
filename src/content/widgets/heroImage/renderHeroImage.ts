/** The view of a hero image: picture, colour overlay, heading and description. */

import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import { cssUrl } from '~/ui/util/inertHtml';
import { sanitizeURL } from '~/ui/util/ui/links';
import { getCroppedImageUrl, parseCrop } from '../imageCrop';
import { isBlankText } from '../readTypedHTML';
import type { HeroImageValues } from './HeroImageValues';
import { heroImageValueUtil } from './heroImageValueUtil';
import './heroImage.css';

/**
 * Builds the picture area with its overlay and texts from stored values, passing each number
 * through a parser that limits it or supplies a default. The editor and the reader's page share
 * this path but differ in two points: the editor has a fixed height, and it shows both texts even
 * when they are empty, so that they can be filled in.
 */
const PREFIX = 'ui-commons__hero_image__';
const BASE_HEIGHT = 300;
const COMPACT_BASE_HEIGHT = 200;
const { toFixedHeightCss, toMobileZonePercentage, toOverlayOpacity } = heroImageValueUtil;

/**
 * The settings dialog uses this too, so it starts from the same crop as the view.
 */
export const readCrop = (values: HeroImageValues) =>
  parseCrop({
    x: values.cropOriginX,
    y: values.cropOriginY,
    width: values.cropWidth,
    height: values.cropHeight,
  });

function createText(part: 'heading' | 'description', html: Markup | undefined, placeholder?: string) {
  // The placeholder also switches editing on: without one, or with an empty one, the text is
  // read-only.
  const editing = placeholder && { contenteditable: true, 'data-placeholder': placeholder };
  return domUtil.createEl('div', PREFIX + part, html, { [`data-${part}`]: '', ...editing });
}

function createTexts({ headingContent, descriptionContent }: HeroImageValues, isEditor: boolean) {
  if (isEditor)
    return [
      createText('heading', headingContent, we.i18n.get('widgets.hero-image.placeholder-heading')),
      createText(
        'description',
        descriptionContent,
        we.i18n.get('widgets.hero-image.placeholder-description'),
      ),
    ];
  const heading = createText('heading', headingContent);
  // A stored text can bring its own heading element. The role is added only if it has none, since
  // otherwise one heading would contain another.
  if (!heading.querySelector('h1, h2, h3')) {
    heading.setAttribute('role', 'heading');
    heading.setAttribute('aria-level', '2');
  }
  // Blank texts are dropped here, so readers get no empty heading.
  return [heading, createText('description', descriptionContent)].filter(text => !isBlankText(text));
}

export function renderHeroImage(values: HeroImageValues, isEditor = false): HTMLElement {
  const area = domUtil.createEl('div', `${PREFIX}background`);
  const url = sanitizeURL(values.backgroundImageUrl);
  // The address is checked before the crop is written into it. If it is refused, the area has no
  // picture but keeps its height and texts.
  if (url) area.style.backgroundImage = cssUrl(getCroppedImageUrl(url, readCrop(values)));
  area.style.backgroundPosition = `${toMobileZonePercentage(values.mobileZone)}% 50%`;

  // The mobile height needs both conditions, while the default below depends on compactness alone.
  // A compact window on a device that is not mobile uses the desktop height, or 200px if none is
  // stored.
  const fixedHeight = App.isMobile && App.isCompact ? values.fixedHeightMobile : values.fixedHeightDesktop;
  const height = isEditor
    ? `${BASE_HEIGHT}px`
    : toFixedHeightCss(fixedHeight, App.isCompact ? COMPACT_BASE_HEIGHT : BASE_HEIGHT);
  area.style.setProperty('--hero-height', height);
  // Depends on whether a height is stored, not on the height computed above.
  area.classList.toggle('with-ratio', !fixedHeight);

  const overlay = domUtil.createEl('div', `${PREFIX}overlay`, null, null, area);
  overlay.style.backgroundColor = values.backgroundOverlayColor ?? '';
  // A missing opacity gives 1, a stored `0` gives 0.1.
  overlay.style.opacity = String(toOverlayOpacity(values.backgroundOverlayOpacity));

  domUtil.createEl('div', `${PREFIX}content`, null, null, area).append(...createTexts(values, isEditor));
  return area;
}

/** Reads and writes the panels of a portfolio, in stored markup and in the editor's view. */
import { domUtil } from '~/foundation/app/domUtil';
import { parseStored } from '~/ui/util/inertHtml';
import { sanitize } from '~/ui/util/ui/html';
import type { StoredCrop } from '../imageCrop';
import { readTypedHTML } from '../readTypedHTML';

/**
 * Converts between markup and `PortfolioPanel` objects. `parseStoredPanels` reads the saved form
 * and `parseShownPanels` the rendered grid, sharing `readTextsAndLink` because both mark texts and
 * link with the same attributes. `withShownTexts` merges the two by position, and `serializePanel`
 * produces the saved form again. The class below must be the one that `PortfolioView` puts on its
 * grid, otherwise no shown panels are found.
 */
export const GRID_CLASS = 'ui-commons__portfolio-widget__wrapper';

export interface PortfolioPanel {
  /** `title` and `description` are markup. */
  title?: string;
  description?: string;
  imageUrl?: string;
  url?: string;
  cropInfo?: StoredCrop;
}

/**
 * A missing attribute becomes `undefined`, so that fallbacks with `??` apply, while an empty one
 * stays an empty string.
 */
const read = (panel: Element, name: string) => panel.getAttribute(`data-panel-${name}`) ?? undefined;

const readTextsAndLink = (panel: Element): PortfolioPanel => ({
  title: readTypedHTML(panel.querySelector('[data-panel-title]')),
  description: readTypedHTML(panel.querySelector('[data-panel-description]')),
  url: read(panel, 'link'),
});

/**
 * Only direct children marked as panels count, so stray elements between them are lost at the next
 * save.
 */
export const parseStoredPanels = (html = ''): PortfolioPanel[] =>
  [...parseStored(html).children]
    .filter(child => child.hasAttribute('data-panel'))
    .map(panel => {
      const imageUrl = read(panel, 'image');
      const cropInfo = {
        width: read(panel, 'crop-width'),
        height: read(panel, 'crop-height'),
        x: read(panel, 'crop-origin-x'),
        y: read(panel, 'crop-origin-y'),
      };
      // A crop without a picture has no meaning, so an empty image URL drops it too.
      return { ...readTextsAndLink(panel), imageUrl, cropInfo: imageUrl ? cropInfo : undefined };
    });

/** Reads the panels from the editor's view, including texts typed in place. */
export const parseShownPanels = (wrapperHTML = ''): PortfolioPanel[] =>
  [...(parseStored(wrapperHTML).querySelector(`.${GRID_CLASS}`)?.children ?? [])].map(panel => ({
    ...readTextsAndLink(panel),
    imageUrl: panel.querySelector('img')?.getAttribute('src') ?? undefined,
  }));

/**
 * An empty shown text replaces the old one, because `??` skips only missing values. With three
 * panels and two shown, the third keeps its own texts.
 */
export const withShownTexts = (panels: PortfolioPanel[], shown: PortfolioPanel[]): PortfolioPanel[] =>
  panels.map((panel, index) => ({
    ...panel,
    title: shown[index]?.title ?? panel.title,
    description: shown[index]?.description ?? panel.description,
  }));

/**
 * The image attribute is written even when empty, but an empty link is left out. Texts are
 * sanitized here because they can come straight from the page or the dialog.
 */
export function serializePanel({ title, description, imageUrl, url, cropInfo }: PortfolioPanel): string {
  const panel = domUtil.createEl('div', null, null, {
    'data-panel': '',
    'data-panel-image': imageUrl ?? '',
    'data-panel-crop-width': cropInfo?.width,
    'data-panel-crop-height': cropInfo?.height,
    'data-panel-crop-origin-x': cropInfo?.x,
    'data-panel-crop-origin-y': cropInfo?.y,
    'data-panel-link': url || undefined,
  });
  domUtil.createEl('div', null, sanitize(title), { 'data-panel-title': '' }, panel);
  domUtil.createEl('div', null, sanitize(description), { 'data-panel-description': '' }, panel);
  return panel.outerHTML;
}

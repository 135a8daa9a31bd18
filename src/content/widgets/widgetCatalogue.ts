/**
 * Finds a widget's class by name. All classes are in one bundle, which is loaded when content first contains a widget.
 */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { BlockElement } from '../blocks/BlockElement';
import type { ContentWidgetClass } from './ContentWidget';

/** The blocks that render these widgets for readers. */
const views: Record<string, () => string | false> = {
  'trovane.content.widgets.Accordion': () => 'accordion-block',
  'trovane.content.widgets.Button': () => 'button-block',
  'trovane.content.widgets.FileList': () => 'file-list-block',
  'trovane.content.widgets.Infobox': () => 'infobox-block',
  'trovane.content.widgets.NewsStage': () => FlagMgr.has(FeatureFlag.NEWS_SLIDER) && 'news-slider-block',
  'trovane.content.widgets.Plugin': () => 'plugin-block',
  'trovane.content.widgets.UserProfile': () => 'user-profile-block',
};

/** Other names in content are ignored. */
const widgetName = /^trovane\.content\.(widgets|video)\.(\w+)$/;

function getRegistered(name: string): ContentWidgetClass | undefined {
  const [, area, type] = widgetName.exec(name) ?? [];
  if (!area) return undefined;
  const classes = (trovane.content as Record<string, Record<string, unknown> | undefined>)[area];
  const found = classes && Object.hasOwn(classes, type) ? classes[type] : undefined;
  return typeof found === 'function' ? (found as ContentWidgetClass) : undefined;
}

export async function loadWidgetClass(name: string): Promise<ContentWidgetClass> {
  if (!getRegistered(name)) await import('./widgetClasses');
  const found = getRegistered(name);
  if (!found) throw new Error(`There is no widget "${name}".`);
  return found;
}

/** Preloads the code of several widgets and of their views. Errors are handled when the widgets are rendered. */
export function preloadWidgets(names: Iterable<string>) {
  for (const name of new Set(names)) {
    loadWidgetClass(name).catch(() => undefined);
    const view = Object.hasOwn(views, name) && views[name]();
    const block: Partial<BlockElement> | false = view && document.createElement(view);
    if (block) block.preload?.().catch(() => undefined);
  }
}

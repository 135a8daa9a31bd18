/** Replaces the widget markup in rendered content with live widgets, and disposes of them with the content. */
import { domUtil } from '~/foundation/app/domUtil';
import { isChunkLoadError } from '~/foundation/app/isChunkLoadError';
import { logger } from '~/foundation/app/logger';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { zura } from '~/foundation/app/zura';
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { hasPendingBlocks, whenBlocksRendered } from '../blocks/pendingBlocks';
import type { ContentWidget, WidgetOptions } from './ContentWidget';
import { extractWidgets, type WidgetDescriptor } from './extractWidgets';
import { _onClickLink } from './onClickLink';
import { loadWidgetClass, preloadWidgets } from './widgetCatalogue';
import { getShortType } from './widgetMarkup';
import { readVariables, type WidgetVariables } from './widgetVariables';
import loaderUtil from './widgetVisibility';
import { _hideWidget, _showWidget, startsHidden, wrapWidget } from './wrapWidget';

/** Values of the placeholders, shared by all content. */
let variables: WidgetVariables = {};

/** A block replaces its inner markup when it renders, so the widgets in it have to wait. */
const BLOCK_WITH_WIDGETS = ':has([data-widget-src])';

export class WidgetMgr {
  /** The widgets placed so far. Replaced when their content is removed; pending widgets compare it to stop loading. */
  _widgets: ContentWidget[] = [];
  readonly appResumeID = AppVisibility.subscribeToResume(() => this._onAppResume());
  /** The short type of each placed widget. Class names cannot be used, because the build minifies them. */
  private readonly types = new WeakMap<ContentWidget, string>();
  private readonly roots = new Set<HTMLElement>();
  /** Set if widgets are missing because their code did not arrive. */
  loadFailure?: unknown;

  constructor(
    readonly key?: string | number,
    readonly _isEditor = false,
    /** Only content pages may contain widgets that run external scripts. */
    private readonly isContentPage = false,
  ) {}

  /**
   * Resolves when all widgets inside the element, including nested ones, are placed or dropped, and all blocks have
   * rendered.
   */
  async render(root?: HTMLElement | null): Promise<void> {
    if (!root?.querySelectorAll) return;
    const measure = PerfTracker.start('render_widgets');
    this.loadFailure = undefined;
    this._populateVariables();
    this.watchLinks(root);
    if (!this._isEditor) preloadWidgets(findWidgetNames(root));

    const widgets = this._widgets;
    const placed = await this._renderWidgets(root);
    await whenBlocksRendered(root);
    if (widgets !== this._widgets) return;
    if (this.loadFailure) reportLoadFailure(this.loadFailure);
    this._afterRenderWidgets(root, placed);
    PerfTracker.finishPaint(measure, this._getTrackingInfo());
  }

  refreshWidgets() {
    this._widgets.forEach(this._refreshWidget);
  }

  /** Call it before the rendered content is replaced. */
  disposeWidgets() {
    const widgets = this._widgets;
    this._widgets = [];
    widgets.forEach(disposeWidget);
  }

  /** Call it when the content is removed. */
  dispose() {
    this.disposeWidgets();
    for (const root of this.roots) domUtil.off(root, _onClickLink);
    this.roots.clear();
    AppVisibility.unsubscribe(this.appResumeID);
  }

  _populateVariables() {
    variables = readVariables();
  }

  _extractWidgets(root: HTMLElement): WidgetDescriptor[] {
    return extractWidgets(root, variables, this._isEditor);
  }

  /** Repeats until no widget has rendered further widgets. */
  async _renderWidgets(root: HTMLElement): Promise<ContentWidget[]> {
    const widgets = this._widgets;
    const placed: ContentWidget[] = [];
    while (widgets === this._widgets) {
      if (hasPendingBlocks(root, BLOCK_WITH_WIDGETS)) {
        await whenBlocksRendered(root, BLOCK_WITH_WIDGETS);
        continue;
      }
      const found = this._extractWidgets(root);
      if (!found.length) break;
      const settled = await Promise.all(found.map(descriptor => this._renderWidget(root, descriptor)));
      placed.push(...settled.flatMap(({ widget }) => widget ?? []));
    }
    return placed;
  }

  /** Removes widgets that may not be shown or that fail. */
  async _renderWidget(root: HTMLElement, descriptor: WidgetDescriptor): Promise<WidgetDescriptor> {
    const { el, location, config, opts } = descriptor;
    const widgets = this._widgets;
    let widget: ContentWidget | undefined;
    try {
      await loaderUtil.checkWidgetVisibility({
        opts: opts.visibility,
        variables,
        isEditor: this._isEditor,
        deviceVisibility: config['device-visibility'] as string | undefined,
      });
      config.isContentPage = this.isContentPage;
      if (config['hide-if-empty']) Object.assign(config, { onHide: _hideWidget, onShow: _showWidget });
      widget = await this._loadWidget(location, opts);
      const built = widget.getWidget();
      // Elements are placed synchronously, before the widget can report that it has content.
      const element = 'then' in built ? await built : built;
      if (widgets !== this._widgets || !root.contains(el))
        throw new Error('The content was replaced in the meantime.');
      const wrapper = wrapWidget(element, widget, opts);
      if (startsHidden(widget, config)) _hideWidget(element);
      widget.registerHandler?.({ content: root, scroller: root.firstElementChild });
      wrapper.classList.add(...el.classList);
      el.replaceWith(wrapper);
      widgets.push(widget);
      this.types.set(widget, getShortType(location));
      return Object.assign(descriptor, { widget, success: true });
    } catch (error) {
      logger.info(`The widget "${location}" could not be rendered.`, error);
      if (isChunkLoadError(error)) this.loadFailure = error;
      if (widget) disposeWidget(widget);
      el.remove();
      return Object.assign(descriptor, { success: false });
    }
  }

  async _loadWidget(location: string, { config }: WidgetOptions): Promise<ContentWidget> {
    const Widget = await loadWidgetClass(getFullName(location));
    return new Widget(config);
  }

  _afterRenderWidgets(root: HTMLElement, widgets: ContentWidget[]) {
    for (const widget of widgets) runSafely(() => widget.afterRender?.(root));
  }

  _getTrackingInfo() {
    const types: Record<string, number> = {};
    for (const widget of this._widgets) {
      const name = this.types.get(widget) ?? '';
      types[name] = (types[name] ?? 0) + 1;
    }
    return { total: this._widgets.length, types };
  }

  _onAppResume() {
    this._widgets.forEach(this._refreshWidget);
  }

  _refreshWidget(widget: ContentWidget) {
    if (typeof widget.refresh === 'function') widget.refresh();
  }

  /** Repeated calls for the same element must not add a second click handler. */
  private watchLinks(root: HTMLElement) {
    domUtil.off(root, _onClickLink);
    domUtil.on(root, 'click', 'a', _onClickLink);
    this.roots.add(root);
  }
}

const getFullName = (location: string) => location.replace(/^internal:\/\//, '');

/** Includes nested widgets. */
const findWidgetNames = (root: HTMLElement) =>
  [...root.querySelectorAll<HTMLElement>('[data-widget-src]')].map(({ dataset }) =>
    getFullName(dataset.widgetSrc ?? ''),
  );

/** If one widget fails, the others still run. */
function runSafely(action: () => unknown) {
  try {
    action();
  } catch (error) {
    logger.warn('A widget failed.', error);
  }
}
const disposeWidget = (widget: ContentWidget) => runSafely(() => widget.dispose?.());

declare global {
  interface TrovaneContent {
    widgetMgr?: typeof WidgetMgr;
  }
}
export default zura.deploy('trovane.content.widgetMgr', () => WidgetMgr);

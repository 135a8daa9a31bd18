/** The navigation widget: the app's menu, or the part below a folder, on a content page. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { BaseWidget } from '../BaseWidget';
import type { WidgetConfig, WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';
import { NavigationTree } from './NavigationTree';
import { loadNodes, type NavigationNode } from './navigationNodes';

const NAME = 'trovane.content.widgets.Navigation';

/** Switches read from markup are strings. */
export interface NavigationValues extends WidgetValues {
  rootId?: string;
  showIcons?: string | boolean;
  expandableFolders?: string | boolean;
  highlightCurrentPage?: string | boolean;
}

/**
 * Accepts booleans as well as strings, because the values come from markup or from a config
 * already converted. Anything but true or "true" is off, including a missing value.
 */
const readSwitches = (values: NavigationValues) => ({
  showIcons: String(values.showIcons) === 'true',
  expandableFolders: String(values.expandableFolders) === 'true',
  highlightCurrentPage: String(values.highlightCurrentPage) === 'true',
});

export class Navigation extends BaseWidget<NavigationValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'navigation-wrapper';
  private staticNodes?: NavigationNode[];

  /**
   * Puts the switches into the config as booleans under their camel-case names, where `_initUI`
   * reads them again.
   */
  constructor(config?: WidgetConfig) {
    super(config);
    Object.assign(this.config, readSwitches(this.getOwnValues()));
  }

  /**
   * In the editor the nodes are loaded before the widget is built, so that `_initUI` can pass them
   * on and the tree loads no top level itself. A failure leaves an empty list, which is not
   * nullish, so later calls keep it and do not load again. Outside the editor `staticNodes` stays
   * undefined and the tree does its own loading.
   */
  override async getWidget() {
    // A failing widget would be removed from the content and lost at the next save.
    if (this.config.isEditor)
      this.staticNodes ??= await loadNodes(this.getSetting('root-id')).catch(() => []);
    return super.getWidget();
  }

  /**
   * The current page is read once, when the tree is mounted. `loadNodes` is a module function and
   * therefore the same reference on each render, which matters because the tree's effect depends
   * on it.
   */
  protected _initUI() {
    const element = domUtil.createEl('div', 'navigation-widget');
    mount(
      element,
      <BaseProviders>
        <NavigationTree
          {...readSwitches(this.config)}
          isEditor={this.config.isEditor}
          rootNodeId={this.getSetting('root-id')}
          currentNodeId={NavigationMgr.getPage()?.menuItemID ?? undefined}
          loadNodes={loadNodes}
          staticNodes={this.staticNodes}
        />
      </BaseProviders>,
    );
    return this.appendOverlayMenu(element);
  }

  /**
   * Unmounting runs the cleanup of the tree's effect, so the result of a load still under way is
   * ignored.
   */
  dispose() {
    safeUnmount(this.widget);
  }

  protected override getOwnValues(): NavigationValues {
    return {
      rootId: this.getSetting('root-id'),
      showIcons: this.getSetting('show-icons'),
      expandableFolders: this.getSetting('expandable-folders'),
      highlightCurrentPage: this.getSetting('highlight-current-page'),
    };
  }

  /**
   * Only settings are written, no rows, so the stored markup stays the same when the menu changes
   * or cannot be loaded.
   */
  getCode(values: NavigationValues) {
    return writeWidgetMarkup(NAME, values, {
      'data-widget-conf-root-id': values.rootId,
      'data-widget-conf-show-icons': values.showIcons,
      'data-widget-conf-expandable-folders': values.expandableFolders,
      'data-widget-conf-highlight-current-page': values.highlightCurrentPage,
    });
  }

  /**
   * The dialog calls the root folder `folderId`, and it needs real booleans where markup has
   * strings.
   */
  protected override getDialogValues(values: NavigationValues) {
    return { folderId: values.rootId, ...readSwitches(values) };
  }
}

zura.setModule(NAME, Navigation);

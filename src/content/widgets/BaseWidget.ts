/** Base class of all editable widgets: element, editor values, stored markup and settings dialog. */
import { nanoid } from 'nanoid';
import { classNames } from '~/ui/util/classNames';
import { toPlainText } from '~/ui/util/text/plainText';
import { editorMarkup } from '../editorMarkup';
import { getWidgetSettings, type OverlayMenuOrientation } from '../widgetSettings';
import type {
  ContentWidget,
  WidgetConfig,
  WidgetDialogOptions,
  WidgetDialogValues,
  WidgetOptions,
  WidgetValues,
} from './ContentWidget';
import { fromDeviceVisibility, parseGroupVisibility } from './visibilityValues';
import { renderWidgetOverlayMenu } from './widgetMarkup';
import { serializeWidgetValues } from './widgetValues';

/** `Values` is the type of the class's values record. */
export abstract class BaseWidget<Values extends WidgetValues = WidgetValues> implements ContentWidget {
  /** For example "trovane.content.widgets.Infobox". */
  abstract readonly fullName: string;
  /** For example "infobox-wrapper". */
  protected abstract readonly wrapperClass: string;
  protected readonly hasOverlayMenu: boolean = true;
  /** Whether parts of it are edited in place. */
  protected readonly hasNestedEditables: boolean = false;
  readonly mayBeEmpty: boolean = false;
  readonly widgetId = nanoid();
  widget: HTMLElement | null = null;

  /** The editor creates an instance without configuration to call `getCode` and `renderDialog`. */
  constructor(readonly config: WidgetConfig = {}) {}

  /** Builds the root element. Override `getWidget` if the widget needs to load data first. */
  protected abstract _initUI(): HTMLElement;

  /** `isEdit`: the values come from the settings dialog of an existing widget. */
  abstract getCode(values: Values, wrapperHTML?: string, isEdit?: boolean): string;

  /** Reads the class's own fields of the values record from the settings. */
  protected getOwnValues(): Partial<Values> {
    return {};
  }

  /** Returns the class's own fields for the settings dialog. */
  protected getDialogValues(_values: Values, _wrapperHTML?: string): object | Promise<object> {
    return {};
  }

  /** Returns a setting as stored. */
  protected getSetting(key: string): string | undefined {
    const value = this.config[key];
    return value === undefined ? undefined : String(value);
  }

  getWidget(): HTMLElement | PromiseLike<HTMLElement> {
    this.widget ??= this._initUI();
    return this.widget;
  }

  get wrapperClassName(): string {
    if (!this.config.isEditor) return this.wrapperClass;
    return classNames(
      this.wrapperClass,
      editorMarkup.nonEditable,
      this.hasOverlayMenu && 'widget-overlay-menu-container',
      this.hasNestedEditables && editorMarkup.nestedEditables,
    );
  }

  getWrapperAttributes(options: WidgetOptions): Record<string, string | undefined> | undefined {
    if (!this.config.isEditor) return undefined;
    return {
      'data-react-src': this.fullName,
      'data-react-widget-id': this.widgetId,
      'data-react-values': serializeWidgetValues(this.getValues(options)),
    };
  }

  protected getValues({ title, onCard, visibility }: WidgetOptions): WidgetValues {
    return {
      widgetTitle: toPlainText(title) || undefined,
      onCard,
      deviceVisibility: this.getSetting('device-visibility'),
      groupVisibility: visibility.groups.onlyif,
      ...this.getOwnValues(),
      attributes: this.config.attributes,
    };
  }

  /** Call it at the end of `_initUI`. It does nothing outside the editor. */
  protected appendOverlayMenu(element: HTMLElement, orientation?: OverlayMenuOrientation): HTMLElement {
    const menu = renderWidgetOverlayMenu(this.widgetId, this.config, orientation);
    if (menu) element.append(menu);
    return element;
  }

  async _prepareInitialValues(
    values?: Values,
    wrapperHTML?: string,
  ): Promise<WidgetDialogValues | undefined> {
    if (!values) return undefined;
    const [groups, own] = await Promise.all([
      parseGroupVisibility(values.groupVisibility),
      this.getDialogValues(values, wrapperHTML),
    ]);
    return { ...values, ...fromDeviceVisibility(values.deviceVisibility), ...groups, ...own };
  }

  async renderDialog(
    onSave: (markup: string) => void,
    onClose?: () => void,
    values?: Values,
    options: WidgetDialogOptions = {},
  ) {
    const initialValues = await this._prepareInitialValues(values, options.widgetWrapperHTML);
    await getWidgetSettings()?.openWidgetDialog({ ...options, widget: this, initialValues, onSave, onClose });
  }

  isHidingEnabled(): boolean {
    return !this.config.isEditor && this.mayBeEmpty && this.getSetting('hide-if-empty') === 'true';
  }

  showWidget() {
    if (this.widget && this.isHidingEnabled()) this.config.onShow?.(this.widget);
  }

  hideWidget() {
    if (this.widget && this.isHidingEnabled()) this.config.onHide?.(this.widget);
  }
}

/**
 * Base class of the news stage and the news feed: keeps settings as they were stored, and renders the editor's view.
 */
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { renderEditorWidgetMarkup, writeWidgetMarkup } from '../widgetMarkup';
import type { NewsSource } from './newsSource';
import './newsWidgets.css';

/** Numbers and switches read from markup are strings. */
export interface NewsWidgetValues extends WidgetValues, NewsSource {}

export abstract class NewsWidget extends BaseWidget<NewsWidgetValues> {
  override readonly mayBeEmpty = true;
  /** Maps each field of the values record to the name of its stored setting. */
  protected abstract readonly settingKeys: Record<string, string>;

  /** The posts are in the reader's language, also on a page that is not. The title in the wrapper is the page's. */
  override getWidget() {
    const widget = super.getWidget();
    if (this.widget && !this.config.isEditor) this.widget.lang = document.documentElement.lang;
    return widget;
  }

  protected override getOwnValues() {
    return Object.fromEntries(
      Object.entries(this.settingKeys).map(([field, key]) => [field, this.getSetting(key)]),
    );
  }

  getCode(values: NewsWidgetValues) {
    const attributes = Object.entries(this.settingKeys).map(([field, key]) => [
      `data-widget-conf-${key}`,
      values[field],
    ]);
    return writeWidgetMarkup(this.fullName, values, Object.fromEntries(attributes));
  }

  /** The editor loads no posts but shows a box with the widget's name. */
  protected renderEditorView(className: string, label: string): HTMLElement {
    const view = renderEditorWidgetMarkup(this.fullName, this.widgetId, className, this.config);
    view.firstElementChild?.setAttribute('data-news-label', label);
    return view;
  }
}

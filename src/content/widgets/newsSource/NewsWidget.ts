/** What the news stage and the news feed share: settings that are saved as they were stored, and their editor view. */
import { BaseWidget } from '../BaseWidget';
import type { WidgetValues } from '../ContentWidget';
import { renderEditorWidgetMarkup, writeWidgetMarkup } from '../widgetMarkup';
import type { NewsSource } from './newsSource';
import './newsWidgets.css';

/** Numbers and switches are texts when they come from markup. */
export interface NewsWidgetValues extends WidgetValues, NewsSource {}

export abstract class NewsWidget extends BaseWidget<NewsWidgetValues> {
  override readonly mayBeEmpty = true;
  /** The setting behind each field of the values record. */
  protected abstract readonly settingKeys: Record<string, string>;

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

  /** The editor loads no posts: it shows a box with the widget's name. */
  protected renderEditorView(className: string, label: string): HTMLElement {
    const view = renderEditorWidgetMarkup(this.fullName, this.widgetId, className, this.config);
    view.firstElementChild?.setAttribute('data-news-label', label);
    return view;
  }
}

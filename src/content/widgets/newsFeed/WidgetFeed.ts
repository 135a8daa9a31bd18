/** The interface of the cards in a news feed widget. Each generation of news lists implements it. */
import type { SourcePosts } from '../newsSource/newsSource';

export interface WidgetFeed {
  readonly element: HTMLElement;
  /** Offset of the next page that the widget should load; undefined if there is none. */
  readonly nextOffset?: number;
  /** Called when the element is in the page. A first page replaces all others. */
  render(response: SourcePosts, isFirstPage: boolean): void;
  dispose(): void;
}

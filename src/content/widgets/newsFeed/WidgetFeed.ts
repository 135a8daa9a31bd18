/** The cards inside a news feed widget. The news area has one implementation per generation of its lists. */
import type { SourcePosts } from '../newsSource/newsSource';

export interface WidgetFeed {
  readonly element: HTMLElement;
  /** Where the page begins that the widget should load next; absent when it should load none. */
  readonly nextOffset?: number;
  /** The element stands in the page by then. A first page replaces all others. */
  render(response: SourcePosts, isFirstPage: boolean): void;
  dispose(): void;
}

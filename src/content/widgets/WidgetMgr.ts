/** Turns the widget markup inside rendered content into live widgets, and looks after them until the content goes. */
import { zura } from '../../foundation/app/zura';
import type { ContentWidget } from './ContentWidget';

export class WidgetMgr {
  _widgets: ContentWidget[] = [];

  constructor(
    readonly key?: string | number,
    readonly _isEditor = false,
  ) {}

  /** Resolves when every widget inside the element, nested ones included, is placed or dropped. */
  async render(_root?: HTMLElement | null): Promise<void> {}

  refreshWidgets() {}

  /** Before other content takes the place of what was rendered. */
  disposeWidgets() {}

  /** When the content goes away. */
  dispose() {}
}

declare global {
  interface TrovaneContent {
    widgetMgr?: typeof WidgetMgr;
  }
}
export default zura.deploy('trovane.content.widgetMgr', () => WidgetMgr);

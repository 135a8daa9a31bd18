/** Shows an external page in a frame inside an overlay of the app, with a title and a back button. */
import { domUtil } from '~/foundation/app/domUtil';
import type { StackEntry } from '~/foundation/app/navigationGlobals';
import './frameOverlay.css';
import type { LinkOptions } from './openLink';

/**
 * Just the two methods of the global navigation manager that are used here.
 */
interface OverlayStack {
  showOverlay(page: StackEntry): void;
  hideOverlay(page: StackEntry, options?: object): void;
}

export function showFrameOverlay(address: string, { title = '', animation = '', callback }: LinkOptions) {
  const stack = globalThis.NavigationMgr as unknown as OverlayStack;
  // Trimming removes the space that is left when there is no animation.
  const widget = domUtil.createEl('div', `page iframe frame-overlay ${animation}`.trim());
  const header = domUtil.createEl('header', 'frame-overlay-header', null, null, widget);
  const close = domUtil.createEl('button', null, null, { type: 'button' }, header);
  close.textContent = we.i18n.get('icons.close');
  domUtil.createEl('h1', null, null, null, header).textContent = title;
  domUtil.createEl('iframe', null, null, { src: address, title }, widget);

  const page: StackEntry = {
    id: 'frame',
    widget,
    // Only asks the stack to hide the page; the element stays in the document until dispose is
    // called.
    _onClose: (_event, options) => stack.hideOverlay(page, options),
    dispose() {
      // The element is removed before the callback runs, so the callback finds the overlay gone.
      widget.remove();
      callback?.();
    },
  };
  // The button takes the same way out as other callers of _onClose.
  close.addEventListener('click', event => page._onClose?.(event));
  stack.showOverlay(page);
}

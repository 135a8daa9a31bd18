/** Creates a simple overlay for phones: a header with title and back button, and a scrolling content area. */
import { domUtil } from '~/foundation/app/domUtil';
import { createPageHeader } from './createPageHeader';
import { getOverlayTransition } from './pageButtons';

export function createOverlayFrame(className: string, title: string, onBack: (event: Event) => void) {
  const widget = domUtil.createEl('div', `page ${className} ${getOverlayTransition()}`);
  const headerRef = createPageHeader(title, [{ action: onBack }], true);
  const header = headerRef.getWidget();
  widget.append(header);
  const content = domUtil.createEl('div', 'page-content scrolling', null, null, widget);
  const scroller = domUtil.createEl('div', 'scroller', null, null, content);
  return { widget, headerRef, header, content, scroller };
}

/** The place of the search field in a phone's side menu. It has the field's size while that is still loading. */
import { domUtil } from '~/foundation/app/domUtil';
import { logger } from '~/foundation/app/logger';
import { afterFirstContent } from '../../firstContent';

export function createSearchField() {
  let isDisposed = false;
  let wasTapped = false;
  let unmount: (() => void) | undefined;
  const element = Object.assign(domUtil.createEl('div', 'sidebar-search'), {
    dispose() {
      isDisposed = true;
      unmount?.();
      element.remove();
    },
  });
  element.addEventListener('click', () => {
    wasTapped = true;
  });
  const fill = async () => {
    await afterFirstContent();
    const { mountSidebarSearch } = await import('~/search/mountSidebarSearch');
    if (isDisposed) return;
    unmount = mountSidebarSearch(element);
    // A tap on the outline counts, unless the menu has been closed since.
    if (wasTapped && element.closest('.open')) element.querySelector('input')?.click();
  };
  // Each opening of the menu makes a new field, and so tries again.
  fill().catch(error => {
    element.hidden = true;
    logger.warn('The menu stands without its search field.', error);
  });
  return element;
}

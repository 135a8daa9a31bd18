/** A placeholder for the search field in the phone's side menu. It reserves the field's space while its code loads. */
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
    // Forwards a tap on the placeholder, unless the menu has been closed since.
    if (wasTapped && element.closest('.open')) element.querySelector('input')?.click();
  };
  // Retried whenever the menu opens, because that creates a new field.
  fill().catch(error => {
    element.hidden = true;
    logger.warn('The search field could not be added to the menu.', error);
  });
  return element;
}

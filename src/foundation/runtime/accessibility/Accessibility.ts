/**
 * Keyboard and screen-reader support for all screens: recognising keyboard activation, moving and trapping focus,
 * hiding what is only decoration. In accessibility mode elements with the role of a button are clicked by Enter
 * and Space without listeners of their own.
 */
import { App } from '../../app/App';
import {
  attemptFocus,
  focusFirstDescendant,
  focusLastDescendant,
  focusState,
  isAccessibilityModeEnabled,
  isFocusable,
} from './focus';
import { trapFocus, untrapFocus } from './focusTrap';
import { setupGlobalListeners, shouldActAsButton } from './globalListeners';
import {
  isKeyboardEvent,
  isKeyboardNavEvent,
  isKeyboardSubmitEvent,
  isTriggerEvent,
  isTriggerKey,
} from './keys';

/** Clicks inside an element of this class are swallowed. */
export const preventClicksClass = 'prevent-clicks';

export const Accessibility = {
  /** Selects the element that gets focus when a screen is rendered again. */
  focusElementSelector: '',

  get accessibilityModeEnabled() {
    return isAccessibilityModeEnabled();
  },
  get ignoreFocusChanges() {
    return focusState.ignoreFocusChanges;
  },

  isKeyboardEvent,
  isTriggerKey,
  isTriggerEvent,
  isKeyboardSubmitEvent,
  isKeyboardNavEvent,

  isFocusable,
  attemptFocus,
  focusFirstDescendant,
  focusLastDescendant,
  focusHeader: (header: Node | null | undefined) =>
    App.isIOS && isAccessibilityModeEnabled() && focusFirstDescendant(header),
  restoreFocusElement(root: Element | null | undefined) {
    if (!Accessibility.focusElementSelector) return;
    root?.querySelector<HTMLElement>(Accessibility.focusElementSelector)?.focus();
    Accessibility.focusElementSelector = '';
  },
  trapFocus,
  untrapFocus,

  shouldActAsButton,
  setupGlobalListeners,

  hideFromScreenreader(element: Element) {
    element.setAttribute('aria-hidden', 'true');
    element.setAttribute('tabindex', '-1');
  },
  showToScreenreader(element: Element, focusable = false) {
    element.removeAttribute('aria-hidden');
    if (focusable) element.setAttribute('tabindex', '0');
    else element.removeAttribute('tabindex');
  },

  cancelEventIfPrevented(event: Pick<Event, 'target' | 'stopPropagation' | 'preventDefault'>): boolean {
    const { target } = event;
    if (!(target instanceof Element) || !target.closest(`.${preventClicksClass}`)) return false;
    event.stopPropagation();
    event.preventDefault();
    return true;
  },
};

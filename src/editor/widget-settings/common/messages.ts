/** Texts of the settings dialogs: English message ids, which each dialog maps to keys of the text bundles. */
import type { TextKey } from '~/foundation/state/i18n/TextKey';

/** `args` replace "{0}", "{1}" …; element slots such as "<0/>" are replaced by `Message`. */
export type Translator<Id extends string = string> = (id: Id, args?: unknown) => string;

/**
 * Turns a map from message ids to text keys into a lookup function for one dialog. The bundles are
 * consulted on each call, not when the translator is created, so a translator can be a module
 * constant. `Title`, for instance, leads to 'widgets.config.common.title' and then to that key's
 * text; if `find` returns null or undefined, the key itself is shown.
 */
export const createTranslator =
  <Id extends string>(messages: Record<Id, TextKey>): Translator<Id> =>
  (id, args) => {
    // Covers ids that get past the type check, which are then looked up as if they were keys.
    const key = messages[id] ?? id;
    return we.i18n.find(key, args) ?? key;
  };

/**
 * Dialogs spread these entries into their own map, so one translator serves both. `as const` keeps
 * the literal keys, which lets the compiler check them against `TextKey`.
 */
export const commonConfigMessages = {
  General: 'widgets.config.common.general',
  Title: 'widgets.config.common.title',
  'Device visibility': 'widgets.config.common.device-visibility',
  'Set on which devices <0/>this widget should be visible.': 'widgets.config.common.device-visibility.label',
  'Hint: Set on which devices this widget should be visible.':
    'widgets.config.common.device-visibility.aria-label',
  Desktop: 'widgets.config.common.device-visibility.desktop',
  Mobile: 'widgets.config.common.device-visibility.mobile',
  'Visibility in the app': 'widgets.config.common.group-visibility',
  'For all users': 'widgets.config.common.group-visibility.type.all',
  'For selected groups': 'widgets.config.common.group-visibility.type.selected',
  'Search groups...': 'widgets.config.common.group-visibility.placeholder',
  'Loading groups...': 'widgets.config.common.group-visibility.loading',
  'No groups found.': 'widgets.config.common.group-visibility.no-options',
  'Remove group from selection': 'widgets.config.common.group-visibility.remove-item',
  True: 'widgets.config.common.true',
  False: 'widgets.config.common.false',
  Cancel: 'widgets.config.common.cancel-button',
  OK: 'widgets.config.common.ok-button',
} as const;

/** Decides whether a widget is visible, depending on the device, rules in its markup and the reader's groups. */
import { App } from '~/foundation/app/App';
import { Deferred, type DeferredPromise } from '~/foundation/app/Deferred';
import { zura } from '~/foundation/app/zura';
import type { VisibilityConditions, VisibilityRules } from './ContentWidget';
import type { WidgetVariables } from './widgetVariables';

interface VisibilityCheck {
  opts: VisibilityConditions;
  variables: WidgetVariables;
  isEditor?: boolean;
  /** The setting "device-visibility". */
  deviceVisibility?: string;
}
/**
 * Receives a rule that `_evaluateCondition` has already trimmed and lower-cased.
 */
type Test = (value: string, variables: WidgetVariables) => boolean;

/**
 * Functions rather than values, so that the flags of `App` are read at each check. The keys must
 * be lower case because rules are lower-cased before the lookup.
 */
const environments: Record<string, () => boolean> = {
  android: () => App.isAndroid,
  ios: () => App.isIOS,
  web: () => App.isWeb,
  compact: () => App.isCompact,
  wide: () => !App.isCompact,
  mobile: () => App.isMobile,
  native: () => App.isNative,
  production: () => App.isProduction,
};

/**
 * The value "never" is deliberately no key of `environments`: "none" becomes the rule "never",
 * which matches nothing and so hides the widget.
 */
const rulesOfDevices: Record<string, string> = { desktop: 'web', mobile: 'mobile', none: 'never' };

const loaderUtil = {
  // A rejection is the normal answer for a hidden widget, not only a failure, so callers must
  // handle it.
  checkWidgetVisibility({
    opts,
    variables,
    isEditor,
    deviceVisibility,
  }: VisibilityCheck): DeferredPromise<void> {
    const result = new Deferred<void>();
    const { environment, groups } = opts;
    // The setting counts only if the markup has no device rule of its own. It is written into the
    // caller's `opts`, so a later check with the same object finds it there as a rule.
    if (!isEditor && deviceVisibility && !environment.onlyif && !environment.unless)
      environment.onlyif = loaderUtil._getOnlyIfDefinition(deviceVisibility);
    const isVisible =
      isEditor || (loaderUtil._environmentCheck(environment) && loaderUtil._groupsCheck(groups, variables));
    if (isVisible) result.resolve();
    else result.reject(new Error('visibility conditions not matched'));
    return result.promise();
  },

  _getOnlyIfDefinition: (deviceVisibility: string): string | undefined =>
    Object.hasOwn(rulesOfDevices, deviceVisibility) ? rulesOfDevices[deviceVisibility] : undefined,

  _environmentCheck: (rules: VisibilityRules) =>
    loaderUtil._evaluateCondition(rules, {}, loaderUtil._checkEnvironmentCondition),

  // An unknown token counts as not matched: it hides the widget as `onlyif` and has no effect as
  // `unless`.
  _checkEnvironmentCondition: (token: string): boolean =>
    Object.hasOwn(environments, token) && environments[token](),

  _groupsCheck: (rules: VisibilityRules, variables: WidgetVariables) =>
    loaderUtil._evaluateCondition(rules, variables, loaderUtil._checkGroupsCondition),

  // One shared group is enough: "a,b" matches a user in group "b". Without a user or groups
  // nothing matches.
  _checkGroupsCondition: (value: string, { user }: WidgetVariables): boolean =>
    value.split(',').some(id => !!user?.groupIDs?.includes(id)),

  // A missing or blank rule passes, and if both are set, both must hold: `onlyif` "web" with
  // `unless` "compact" is true on the web only while the layout is wide.
  _evaluateCondition({ onlyif, unless }: VisibilityRules, variables: WidgetVariables, test?: Test): boolean {
    if (!test) return false;
    const [wanted, unwanted] = [onlyif, unless].map(rule => rule?.trim().toLowerCase());
    return (!wanted || test(wanted, variables)) && (!unwanted || !test(unwanted, variables));
  },
};

declare global {
  interface TrovaneContent {
    loader?: { util: typeof loaderUtil };
  }
}
export default zura.deploy('trovane.content.loader.util', () => loaderUtil);

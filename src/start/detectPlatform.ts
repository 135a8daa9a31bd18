/**
 * Detects browser and device before any other module runs. Sets the platform flags on `we` and the classes on the root
 * element that the style sheets use.
 */
import type { Browser, Component } from '~/foundation/app/platform';
import type {} from '~/foundation/runtime/shell';
import type { NativePlatform } from '~/foundation/server/records';
import { startSettings } from './settings';

/**
 * The entries also serve as identities: `detectPlatform` treats a simulated device as compact if
 * its text is one of the `phone` values, so phone and tablet texts must differ.
 */
const phone = { ios: '; iPhone; CPU iPhone OS 8_0', android: '; Android 4.2.1; Mobile' };
const tablet = { ios: '; iPad; CPU iPad OS 8_0', android: '; Android 4.2.1' };

/** What each simulation hash adds to the user agent. */
const simulatedDevices: Record<string, string | undefined> = {
  '#__simulate_ios_phone': phone.ios,
  '#__simulateiosphone': phone.ios,
  '#__simulateios': phone.ios,
  '#__simulate_ios_tablet': tablet.ios,
  '#__simulateiostablet': tablet.ios,
  '#__simulate_android_phone': phone.android,
  '#__simulateandroidphone': phone.android,
  '#__simulateandroid': phone.android,
  '#__simulate_android_tablet': tablet.android,
  '#__simulateandroidtablet': tablet.android,
};

/**
 * The first bridge decides alone if it exists. The second counts only if it reports being native
 * on a platform other than `web`.
 */
function nativePlatform(): NativePlatform | false {
  const { nativeBridgeOne: first, nativeBridgeTwo: second } = globalThis;
  if (first) return first.isIOS ? 'ios' : 'android';
  return second?.isNative && second.platform !== 'web' ? second.platform : false;
}

/**
 * The order matters, because browsers name each other in their user agents. Chrome's contains
 * "Safari" too, so Safari is recognised by the absence of "Chrome", and Edge has to be tested
 * before Chrome.
 */
function browserFamily(userAgent: string): Browser | undefined {
  if (/firefox\//i.test(userAgent)) return 'moz';
  if (/edge\//i.test(userAgent)) return 'edge';
  if (/msie|trident/i.test(userAgent)) return 'msie';
  if (/safari/i.test(userAgent) && !/chrome/i.test(userAgent)) return 'safari';
  return /chrome/i.test(userAgent) ? 'chrome' : undefined;
}

/**
 * iOS comes first because an iPad posing as a Mac has "Macintosh" and the added "iPad" in its
 * text. Android comes before the fallback because its user agents usually contain "Linux" as well.
 */
function operatingSystem(userAgent: string): string {
  if (/iPhone|iPad/.test(userAgent)) return 'ios';
  if (/Android/.test(userAgent)) return 'android';
  if (/Macintosh/.test(userAgent)) return 'mac';
  return /Windows/.test(userAgent) ? 'win' : 'linux';
}

function frontEnd(): Component {
  const [segment] = location.pathname.split('/').filter(Boolean);
  return segment === 'admin' || segment === 'control' || segment === 'access' ? segment : 'client';
}

/** Safari before 16.4 does not, and cannot parse the other bundles, which contain such literals. */
function supportsLookBehind(): boolean {
  try {
    // biome-ignore lint/complexity/useRegexLiterals: With a literal, this file could not be parsed either.
    return new RegExp('(?<=a)b').test('ab');
  } catch {
    // An engine without look-behind throws a SyntaxError when it constructs the expression.
    return false;
  }
}

/** Returns false if the browser is too old; the page then redirects to a notice. */
export function detectPlatform(): boolean {
  const native = nativePlatform();
  // The shell is exempt from the check. In a browser nothing is set on `we` when it fails, so the
  // caller must not go on after false.
  if (!native && !('withCredentials' in XMLHttpRequest.prototype && supportsLookBehind())) {
    location.href = startSettings.outdatedBrowserPage;
    return false;
  }

  const isSimulated = location.hash.startsWith('#__simulate');
  const isPublicSimulation = isSimulated && location.hash.includes('_public');
  // `#__simulate_android_phone_public` is looked up without `_public` and gives the Android phone.
  // An unknown hash gives an empty text: the page still counts as simulated, but the real device
  // is detected.
  const device = simulatedDevices[location.hash.replace('_public', '')] ?? '';
  const touch = 'ontouchstart' in window;
  // Safari on an iPad can identify as a Mac. Touch support or the shell gives it away, and a
  // simulated device takes precedence.
  const isPadAsMac = !device && /Macintosh/.test(navigator.userAgent) && (!!native || touch);
  const userAgent = navigator.userAgent + device + (isPadAsMac ? '; iPad' : '');
  // A simulated device is examined alone, since the real user agent could match first: on an
  // iPhone, a simulated Android phone would otherwise be taken for iOS.
  const os = native || operatingSystem(device || userAgent);
  const system = os === 'ios' || os === 'android' ? os : 'web';
  const parameters = new URLSearchParams(location.search);

  // Without a simulated device the screen's width decides about `compact`: 599 is compact, 600 is
  // not.
  Object.assign(we, {
    native,
    platform: system,
    mobile: system !== 'web' || /Mobile/.test(userAgent),
    compact: device ? Object.values(phone).includes(device) : screen.width < 600,
    touch,
    os,
    browser: native ? undefined : browserFamily(userAgent),
    simulated: isSimulated ? location.hash : undefined,
    publicMode: isPublicSimulation,
    component: frontEnd(),
    minimalUI: parameters.get('minimalUI') === 'true',
  });
  we.adminpanel = we.component === 'admin';

  const isStandalone =
    (navigator as { standalone?: boolean }).standalone || matchMedia('(display-mode: standalone)').matches;
  const classes = [
    isSimulated && 'simulated',
    system !== 'android' && 'not-android',
    system,
    touch ? 'touch' : 'mouse',
    we.mobile ? 'mobile' : 'desktop',
    we.compact ? 'compact' : 'wide',
    devicePixelRatio > 1 ? 'retina' : 'non-retina',
    ...(native ? ['native'] : ['browser', isStandalone && 'standalone', we.browser]),
    'design-v2',
  ];
  // Drops the false and undefined entries, which `classList.add` would turn into class names.
  document.documentElement.classList.add(...classes.filter(name => typeof name === 'string'));
  return true;
}

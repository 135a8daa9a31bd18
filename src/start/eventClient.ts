/** The client's name in usage events: "iPhone (Web)", "Android", "Firefox (Web)" … */
import { App } from '~/foundation/app/App';

/**
 * The first match wins, so the order matters. Edge, Opera and Samsung's browser also name Chrome
 * and Safari in their user agent, and Chrome names Safari: "Chrome/1 Safari/1 Edg/1" must give
 * Edge.
 */
const browserNames: [RegExp, string][] = [
  [/edge?\//i, 'Edge'],
  [/opr\//i, 'Opera'],
  [/samsungbrowser/i, 'Samsung Internet'],
  [/firefox|fxios/i, 'Firefox'],
  [/chrome|crios/i, 'Chrome'],
  [/safari/i, 'Safari'],
];

export function eventClient(userAgent = navigator.userAgent): string {
  const web = App.isNative ? '' : ' (Web)';
  if (App.isMobile && App.isIOS) {
    const device = /iPhone|iPad/.exec(userAgent)?.[0] ?? 'iOS';
    // Safari sets this non-standard property when the page was opened from the home screen.
    const isOnHomeScreen = (navigator as { standalone?: boolean }).standalone;
    return device + (isOnHomeScreen ? ' (Homescreen)' : web);
  }
  if (App.isMobile && App.isAndroid) return `Android${web}`;
  if (App.isMobile) return 'Mobile (Web)';
  return `${browserNames.find(([pattern]) => pattern.test(userAgent))?.[1] ?? 'Web'} (Web)`;
}

/**
 * Finds out what the app runs on before any other module does: writes the platform flags on `we` and the classes
 * of the document root that the style sheets select on.
 */
import type { Browser, Component } from '../foundation/app/platform';
import type { NativePlatform } from '../foundation/server/records';

/** What a simulation hash adds to the user agent. */
const simulatedDevices: Record<string, string> = {
  ios_phone: '; iPhone; CPU iPhone OS 8_0',
  ios_tablet: '; iPad; CPU iPad OS 8_0',
  android_phone: '; Android 4.2.1; Mobile',
  android_tablet: '; Android 4.2.1',
};

function simulatedDevice(hash: string): string {
  const name = hash.replace('#__simulate', '').replace(/^_/, '');
  const [, system, size] = /^(ios|android)_?(phone|tablet)?$/.exec(name) ?? [];
  return system ? simulatedDevices[`${system}_${size ?? 'phone'}`] : '';
}

function nativePlatform(): NativePlatform | false {
  const { nativeBridgeOne: first, nativeBridgeTwo: second } = nativeBridges();
  if (first) return first.isIOS ? 'ios' : 'android';
  return second?.isNative ? (second.platform as NativePlatform) : false;
}

function browserFamily(userAgent: string): Browser | undefined {
  if (/firefox\//i.test(userAgent)) return 'moz';
  if (/edge?\//i.test(userAgent)) return 'edge';
  if (/msie|trident/i.test(userAgent)) return 'msie';
  if (/safari/i.test(userAgent) && !/chrome/i.test(userAgent)) return 'safari';
  return /chrome/i.test(userAgent) ? 'chrome' : undefined;
}

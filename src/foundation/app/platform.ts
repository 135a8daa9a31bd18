/** The platform flags on `we`, written once by the detection before any other module runs. */
import type { NativePlatform, Platform } from '../server/records';

export type Component = 'client' | 'admin' | 'control' | 'access';
export type Browser = 'moz' | 'edge' | 'msie' | 'safari' | 'chrome';

declare global {
  interface We {
    /** The phone system when the app runs inside the native shell. */
    native: NativePlatform | false;
    /** The device's system, also in a phone's browser. */
    platform: Platform;
    mobile: boolean;
    compact: boolean;
    touch: boolean;
    /** "mac", "win", "ios", "android", "linux" … */
    os: string;
    browser?: Browser;
    /** The simulation hash, if the page simulates a device. */
    simulated?: string;
    publicMode: boolean;
    component: Component;
    minimalUI: boolean;
    adminpanel: boolean;
    isPublic?: boolean;
    /** Set by unit tests: the app then uses a built-in configuration. */
    _test?: boolean;
  }
}

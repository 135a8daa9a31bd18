/** The bundle of the phone shell: its runtime adapter and the handlers of the shell's events. */
import { App } from '../../app/App';
import { zura } from '../../app/zura';
import { NativeShell } from './NativeShell';

export { NativeRuntime } from './NativeRuntime';
export { pickNativeFile } from './pickNativeFile';

/** Undefined in a browser, where this bundle is not loaded. */
export const native = (App.isNative ? new NativeShell() : undefined) as NativeShell;

declare global {
  interface WeUtil {
    native?: NativeShell;
  }
}
zura.deploy('we.util.native', () => native);

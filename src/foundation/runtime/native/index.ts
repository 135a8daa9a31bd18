/** The bundle of the phone shell: its runtime adapter and the glue between the shell's events and the app. */
import { App } from '../../app/App';
import { zura } from '../../app/zura';
import { NativeShell } from './NativeShell';

export { NativeRuntime } from './NativeRuntime';
export { pickNativeFile } from './pickNativeFile';

/** Nothing in a browser, where nobody loads this bundle. */
export const native = (App.isNative ? new NativeShell() : undefined) as NativeShell;

declare global {
  interface WeUtil {
    native?: NativeShell;
  }
}
zura.deploy('we.util.native', () => native);

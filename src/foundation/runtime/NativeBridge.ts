/** Everything the app asks of the native phone shell outside the runtime adapter. */
export interface DeviceInfo {
  osVersion: string;
  model: string;
}

export class NativeBridgeAdapter {
  async getDeviceInfo(): Promise<DeviceInfo> {
    return { osVersion: '', model: '' };
  }

  /** Where the app's own files lie, in the shell as in a browser. */
  getLocalFilePath(path: string): string {
    return `/src/${path.replace(/^\//, '')}`;
  }
}

export const NativeBridge = new NativeBridgeAdapter();
export default NativeBridge;

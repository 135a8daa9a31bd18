/** Handles the two text messages of older plugins, which do not use procedure calls. */
import pluginUtil from '../util';

export const LegacyPluginMessage = {
  async createReply(text: unknown): Promise<object | undefined> {
    if (text === 'pluginLoaded') return { state: 'platformInfo', info: pluginUtil.getPluginPlatformInfo() };
    if (text !== 'startImageUploadForPlugin') throw new Error('Unknown message');
    return pluginUtil.nativeFileUpload().then(
      file => ({ state: 'finishedImageUploadForPlugin', file }),
      () => undefined,
    );
  },
};

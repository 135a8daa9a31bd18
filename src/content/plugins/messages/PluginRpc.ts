/** Handles a plugin's handshake and procedure calls, independent of how they are transmitted. */
import { App } from '~/foundation/app/App';
import type { RuntimeTab } from '~/foundation/runtime/RuntimeAdapter';
import pluginUtil from '../util';

type PluginReply = [status: 'SUCCESS' | 'ERROR', id: unknown, value: unknown];

/** The arguments come from the plugin and are not validated. */
type Procedure = (...args: never[]) => unknown;

const handshake = () => ({
  platform: pluginUtil.getPluginPlatformInfo(),
  language: pluginUtil.getPluginLanguageInfo(),
});

const getFailureText = (failure: unknown) => (failure as Partial<Error> | undefined)?.message || failure;

class PluginRpcHandler {
  /** Set while the plugin runs in a tab that can open its links. */
  environmentData?: { nativeTab: RuntimeTab };

  readonly whitelist: Record<string, Procedure> = {
    openLink: pluginUtil.openLink,
    getPluginPlatformInfo: pluginUtil.getPluginPlatformInfo,
    getPluginLanguageInfo: pluginUtil.getPluginLanguageInfo,
    getPreferredContentLocale: pluginUtil.getPreferredContentLocale,
    nativeShareDialog: pluginUtil.nativeShare,
    ...(App.isNative && { nativeFileUpload: pluginUtil.nativeFileUpload }),
  };

  /** Never rejects, and always calls procedures asynchronously. */
  async createReply(request: unknown): Promise<PluginReply> {
    const message: unknown[] = Array.isArray(request) ? request : [];
    const id = message[1];
    await Promise.resolve();
    try {
      const procedure = this.findProcedure(message);
      return ['SUCCESS', id, await procedure(...(this.getArguments(message.at(-1)) as never[]))];
    } catch (failure) {
      return ['ERROR', id, getFailureText(failure)];
    }
  }

  private findProcedure(message: unknown[]): Procedure {
    const [type, , name] = message;
    if (type === 'HELLO') return handshake;
    if (type !== 'INVOCATION' || message.length !== 4) throw new Error('No valid message type.');
    if (typeof name === 'string' && Object.hasOwn(this.whitelist, name)) return this.whitelist[name];
    throw new Error(`Procedure not available: ${name}`);
  }

  private getArguments(list: unknown): unknown[] {
    if (!Array.isArray(list)) throw new Error('The arguments are not a list.');
    const { environmentData } = this;
    // Links opened in a closed tab would be lost.
    if (!environmentData || environmentData.nativeTab.isClosed) return list;
    const [first, options, ...rest] = list;
    return [first, { ...options, ...environmentData }, ...rest];
  }
}

export const PluginRpc = new PluginRpcHandler();

/** Makes one of the app's plugins known to the editor library, which keeps its plugins for the whole run. */
import type { Editor, HugeRTE } from 'hugerte';

export type PluginManager = HugeRTE['PluginManager'];

/** One per editor. The editor exposes it as `editor.plugins[name]`, and calls `init` before it builds its toolbar. */
interface EditorPlugin {
  init(editor: Editor): void;
}

export abstract class EditorPluginRegistration {
  abstract readonly name: string;

  constructor(readonly pluginManager: PluginManager) {}

  protected abstract createPlugin(): EditorPlugin;

  registerPlugin() {
    if (!this.pluginManager.get(this.name)) this.pluginManager.add(this.name, () => this.createPlugin());
  }
}

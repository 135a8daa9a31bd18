/** Registers one of the app's plugins in the editor library, which keeps its plugins until the page is reloaded. */
import type { Editor, HugeRTE } from 'hugerte';

export type PluginManager = HugeRTE['PluginManager'];

/**
 * One instance per editor, available as `editor.plugins[name]`. The editor calls `init` before it builds its toolbar.
 */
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

/**
 * Defines the content blocks as custom elements of a window, and allows their markup in the sanitiser and the editor.
 */
import { logger } from '~/foundation/app/logger';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import type { BlockDefinition, BlockWindow } from './BlockDefinition';
import { blockRegistry } from './blockCatalogue';
import { loadExternalWidgets, registerBlockDefinitionHandlerToWindow } from './external/externalBlocks';

export class ContentBlockRegistry {
  constructor(private readonly win: BlockWindow = window) {}

  async initialize() {
    registerBlockDefinitionHandlerToWindow(definition => this.defineBlock(definition));
    this.defineBlocks();
    await loadExternalWidgets();
  }

  /** If the browser rejects an external definition, the other blocks still work. */
  defineBlocks() {
    for (const definition of blockRegistry.getBlocks()) {
      try {
        this.defineBlock(definition);
      } catch (error) {
        logger.error(`The block "${definition.name}" could not be defined.`, error);
      }
    }
  }

  /** Returns false if the window already has an element with this name. */
  defineBlock({ name, factory, options }: BlockDefinition): boolean {
    if (this.win.customElements.get(name)) return false;
    this.win.customElements.define(name, factory(this.win), options);
    extendSanitizationRules(this.sanitizerRules);
    return true;
  }

  disposeBlocks() {
    for (const definition of blockRegistry.getBlocks()) this.disposeBlock(definition);
  }

  /** Lets the class clear its caches; the element stays defined. */
  disposeBlock({ name }: BlockDefinition) {
    (this.win.customElements.get(name) as { dispose?(): void } | undefined)?.dispose?.();
  }

  serializeEditorDefinition(withAttributes = true): string {
    const serialize = ({ name, attributes, blockLevel }: BlockDefinition) => {
      if (withAttributes) return attributes?.length ? `${name}[${attributes.join('|')}]` : name;
      return blockLevel === 'inline' ? `~${name}` : name;
    };
    return blockRegistry.getBlocks().map(serialize).join(',');
  }

  editorValidElementsDefinition() {
    return this.serializeEditorDefinition();
  }

  editorCustomElementsDefinition() {
    return this.serializeEditorDefinition(false);
  }

  get sanitizerRules() {
    const blocks = blockRegistry.getBlocks();
    return {
      elements: [...new Set(blocks.map(({ name }) => name))],
      attributes: [...new Set(blocks.flatMap(({ attributes }) => attributes ?? []))],
    };
  }
}

/** The registry of the app's own window. */
export default new ContentBlockRegistry();

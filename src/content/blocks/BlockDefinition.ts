/** Describes a kind of content block: a custom element in the stored HTML of posts and pages. */

/** The app's window, or that of the editor's frame. */
export type BlockWindow = Window & typeof globalThis;

export interface BlockDefinition {
  /** The tag name. */
  name: string;
  /** Called once per window, because each window needs its own element class. */
  factory(win?: BlockWindow): CustomElementConstructor;
  /** Every attribute of the stored element; the sanitiser and the editor drop all others. */
  attributes: string[];
  /** JSON schema of an external block's settings; empty for internal blocks. */
  configurationSchema: object;
  uiSchema?: object;
  label?: string;
  iconUrl?: string;
  /** "inline" for blocks within a line of text. */
  blockLevel?: string;
  options?: ElementDefinitionOptions;
}

export interface ExternalBlockRecord {
  blockDefinition: BlockDefinition;
}

/** Maps an attribute of a block to a property of its view. */
export interface AttributeSpec {
  name: string;
  attr: string;
  type: 'string' | 'number' | 'boolean';
  /** Used when the attribute is missing or empty. */
  defaultValue?: string | number | boolean;
}

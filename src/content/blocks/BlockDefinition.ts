/** Describes one kind of content block: a custom element that stands in the stored HTML of posts and pages. */

/** The app's window, or that of the editor's frame. */
export type BlockWindow = Window & typeof globalThis;

export interface BlockDefinition {
  /** The tag name. */
  name: string;
  /** Called once per window, because an element class belongs to its window. */
  factory(win?: BlockWindow): CustomElementConstructor;
  /** Every attribute of the stored element; the sanitiser and the editor drop all others. */
  attributes: string[];
  /** JSON schema of an external block's settings; empty for internal blocks. */
  configurationSchema: object;
  uiSchema?: object;
  label?: string;
  iconUrl?: string;
  /** "inline" for a block inside a line of text. */
  blockLevel?: string;
  options?: ElementDefinitionOptions;
}

export interface ExternalBlockRecord {
  blockDefinition: BlockDefinition;
}

/** One attribute of a block and the property that its view receives for it. */
export interface AttributeSpec {
  name: string;
  attr: string;
  type: 'string' | 'number' | 'boolean';
  /** Used when the attribute is missing or empty. */
  defaultValue?: string | number | boolean;
}

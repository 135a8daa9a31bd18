/** The settings of an external block as attribute texts. Decoding what was encoded gives the value back. */
import { contentBlockConstants } from '../contentBlockConstants';

export type BlockConfig = Record<string, unknown>;

/** JSON where the text is JSON, else the text itself. */
export function decodeAttributeValue(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** A text stays as it is, unless it would be read back as something else ("12", "true"). */
function encodeValue(value: unknown): string {
  if (typeof value === 'string' && decodeAttributeValue(value) === value) return value;
  return JSON.stringify(value) ?? '';
}

export const encodeBlockConfig = (values: BlockConfig): Record<string, string> =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, encodeValue(value)]));

const { title, deviceVisibility, groupsOnlyif } = contentBlockConstants.attributes;

/** Separates the submitted values of the settings form into those of the frame and the block's own. */
export function splitBlockValues(values: BlockConfig) {
  const { [title]: widgetTitle, [deviceVisibility]: devices, [groupsOnlyif]: groups, ...own } = values;
  return {
    widgetTitle: String(widgetTitle ?? ''),
    devices: String(devices ?? ''),
    groups: String(groups ?? ''),
    own,
  };
}

/** The markup of a new external block. */
export function externalBlockMarkup(name: string, values: BlockConfig): string {
  const { widgetTitle, devices, groups, own } = splitBlockValues(values);
  const block = document.implementation.createHTMLDocument('').createElement(name);
  const all = {
    [title]: widgetTitle,
    [deviceVisibility]: devices,
    [groupsOnlyif]: groups,
    ...encodeBlockConfig(own),
  };
  for (const [attribute, text] of Object.entries(all)) if (text) block.setAttribute(attribute, text);
  return block.outerHTML;
}

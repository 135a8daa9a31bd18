/** Encodes and decodes the settings of an external block as attribute values. */
import { contentBlockConstants } from '../contentBlockConstants';

export type ExternalBlockConfig = Record<string, unknown>;

/** Parses JSON; any other text is returned unchanged. */
export function decodeAttributeValue(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/**
 * Stored markup loses line breaks and double spaces, and the sanitiser removes attributes that could end a comment or
 * tag.
 */
const NOT_STORABLE = /[^\S \u00A0]| {2}|(?:--!?|\])>|<\//;
const toEscape = (character: string) => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`;

/** Text is stored unchanged, unless decoding it would return something else ("12", "true", two lines). */
function encodeValue(value: unknown): string {
  const isPlain = typeof value === 'string' && !NOT_STORABLE.test(value);
  if (isPlain && decodeAttributeValue(value) === value) return value;
  return (JSON.stringify(value) ?? '').replace(/[^\S ]|[<>]| (?= )/g, toEscape);
}

export const encodeBlockConfig = (values: ExternalBlockConfig): Record<string, string> =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, encodeValue(value)]));

const { title, deviceVisibility, groupsOnlyif } = contentBlockConstants.attributes;

/** Splits the submitted values of the settings form into those of the frame and the block's own. */
export function splitBlockValues(values: ExternalBlockConfig) {
  const { [title]: widgetTitle, [deviceVisibility]: devices, [groupsOnlyif]: groups, ...own } = values;
  return {
    widgetTitle: String(widgetTitle ?? ''),
    devices: String(devices ?? ''),
    groups: String(groups ?? ''),
    own,
  };
}

/** Returns the markup of a new external block. */
export function externalBlockMarkup(name: string, values: ExternalBlockConfig): string {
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

/** The attributes of the embedded block. */
import { sanitizeURL } from '~/ui/util/ui/links';
import type { AttributeSpec } from '../BlockDefinition';
import { ContentBlockUtil } from '../ContentBlockUtil';

/**
 * Maps the element's attributes to typed props by means of one table of names, types and defaults.
 * Element and view share these props and the URL check, so both judge an address alike.
 */
export interface EmbeddedProps {
  url?: string;
  height?: number;
  heightMobile?: number;
  enableInteraction?: boolean;
  enableScrolling?: boolean;
}

export const embeddedBlockName = 'embedded-block';
/**
 * The view looks up its fallback height here by the prop's name, so the keys must match those of
 * `EmbeddedProps`.
 */
export const embeddedDefaults = {
  height: 600,
  heightMobile: 400,
  enableInteraction: true,
  enableScrolling: true,
};

export const embeddedAttributes: AttributeSpec[] = [
  { name: 'url', attr: 'url', type: 'string' },
  { name: 'height', attr: 'height', type: 'number', defaultValue: embeddedDefaults.height },
  {
    name: 'heightMobile',
    attr: 'height-mobile',
    type: 'number',
    defaultValue: embeddedDefaults.heightMobile,
  },
  { name: 'enableInteraction', attr: 'enable-interaction', type: 'boolean', defaultValue: true },
  { name: 'enableScrolling', attr: 'enable-scrolling', type: 'boolean', defaultValue: true },
];

export function parseWebURL(text?: string): URL | undefined {
  try {
    const url = new URL(sanitizeURL(text) ?? '');
    return ['http:', 'https:'].includes(url.protocol) ? url : undefined;
  } catch {
    return undefined;
  }
}

export const getEmbeddedProps = (block: Element) =>
  ContentBlockUtil.parseAttributes<EmbeddedProps>(block, embeddedAttributes);

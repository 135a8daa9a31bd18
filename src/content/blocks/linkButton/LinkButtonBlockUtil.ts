/** Reads a link button, whose label is stored as the element's inner markup. */
import type { Markup } from '~/foundation/app/markup';
import { sanitize } from '~/ui/util/ui/html';
import { sanitizeURL } from '~/ui/util/ui/links';
import type { AttributeSpec } from '../BlockDefinition';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { ContentBlockVisibility } from '../ContentBlockVisibility';

export const linkButtonBlockName = 'button-block';
/**
 * The view puts this class on the rendered link and `getLinkButtonLabel` searches for it, so both
 * must use the same constant or the label of a rendered block is lost.
 */
export const linkButtonClass = 'button-block-link';

export interface LinkButtonProps {
  link?: string;
  label?: Markup;
  backgroundColor?: string;
  textColor?: string;
}

export const linkButtonAttributes: AttributeSpec[] = [
  { name: 'link', attr: 'link', type: 'string' },
  { name: 'backgroundColor', attr: 'background-color', type: 'string' },
  { name: 'textColor', attr: 'text-color', type: 'string' },
];

/**
 * If the parse root is the block itself, its inner markup is the label. Otherwise the block has a
 * separate root, and the label is taken from the link inside it, without the link's own tag. The
 * result is sanitized in both cases.
 */
export function getLinkButtonLabel(block: Element): Markup {
  const root = ContentBlockVisibility.getParseRootEl(block);
  return sanitize((root === block ? block : root.querySelector(`.${linkButtonClass}`))?.innerHTML);
}

/**
 * `link` and `label` come after the spread, so that the sanitized URL replaces the raw attribute
 * value.
 */
export function getLinkButtonProps(block: Element): LinkButtonProps {
  const props = ContentBlockUtil.parseAttributes<LinkButtonProps>(block, linkButtonAttributes);
  return { ...props, link: sanitizeURL(props.link), label: getLinkButtonLabel(block) };
}

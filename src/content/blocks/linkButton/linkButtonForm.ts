/** Converts a link button to and from the values of its settings form. */
import { type LinkTargetType, splitLinkTarget, toLinkHref } from '~/foundation/state/links/linkTarget';
import { toFieldText } from '../../toFieldText';
import { getLinkButtonProps } from './LinkButtonBlockUtil';

export function getLinkButtonInitialValues(block: Element) {
  const { label, backgroundColor, textColor } = getLinkButtonProps(block);
  const target = splitLinkTarget(block.getAttribute('link') ?? '');
  return { ...target, label: toFieldText(label), bgColor: backgroundColor, textColor };
}

/** Anchors on the same page need no scheme. */
export function toButtonHref(targetType: LinkTargetType, targetUrl: string) {
  const target = targetUrl.trim();
  return targetType === 'link' && target.startsWith('#') ? target : toLinkHref(targetType, target);
}

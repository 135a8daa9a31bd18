/**
 * Renders a translated text with embedded elements: "<0/>" is replaced by the first slot, "<0>…</0>" wraps text in it.
 */
import { cloneElement, createElement, Fragment, type ReactElement, type ReactNode } from 'react';

interface MessageProps {
  text: string;
  /** "<0/>" without a matching slot is a line break. */
  slots?: ReactElement[];
}

const slotPattern = /<(\d+)(?:\/>|>(.*?)<\/\1>)/gs;

export function Message({ text, slots = [] }: MessageProps) {
  const parts: ReactNode[] = [];
  let position = 0;
  for (const match of text.matchAll(slotPattern)) {
    const [whole, number, content] = match;
    const slot = slots[Number(number)];
    parts.push(text.slice(position, match.index));
    if (content === undefined) parts.push(slot ?? <br />);
    else parts.push(slot ? cloneElement(slot, undefined, content) : content);
    position = match.index + whole.length;
  }
  return createElement(Fragment, null, ...parts, text.slice(position));
}

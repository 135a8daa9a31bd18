/** A translated text with elements in it: "<0/>" stands for the first slot, "<0>…</0>" puts text inside it. */
import { cloneElement, createElement, Fragment, type ReactElement, type ReactNode } from 'react';

interface MessageProps {
  text: string;
  /** An empty slot without an element is a line break. */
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

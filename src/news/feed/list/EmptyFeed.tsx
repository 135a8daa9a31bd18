/** Shown if there are no posts, with the same links to channels and groups as the hand-built feed. */
import { useLayoutEffect, useRef } from 'react';
import { createDefaultContent } from '../renderer/blankSlate';

export function EmptyFeed() {
  const container = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => container.current?.replaceChildren(createDefaultContent()), []);
  return <div ref={container} />;
}

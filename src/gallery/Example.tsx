/** Shows one example on a card, with a title. */
import { type ReactNode, useEffect, useRef } from 'react';
import { styled } from 'styled-components';

export const Example = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card>
    <h3>{title}</h3>
    {children}
  </Card>
);

/** For elements that are built without React, as on the older screens. */
export function MarkupExample({ build }: { build: (target: HTMLElement) => unknown }) {
  const target = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (target.current) build(target.current);
  }, [build]);
  return <Column ref={target} />;
}

export const Column = styled.div`
  display: grid;
  gap: 12px;
  max-width: var(--reading-width);
`;
const Card = styled.section`
  display: grid;
  gap: 12px;
  min-width: 0;
  padding: 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
`;

/** The element that an external block renders into, and its placeholder in the editor. */
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { styled } from 'styled-components';
import { sanitizeURL } from '~/ui/util/ui/links';

/**
 * Gives an external block a `div` to render into, either empty or already holding a box with icon,
 * name and text. `onRender` receives the element after React has put it into the document, and the
 * function it returns runs before the next call and on unmount.
 */
interface TargetProps {
  /** Returns a clean-up function. */
  onRender(target: HTMLElement): (() => void) | undefined;
  children?: ReactNode;
}

export function BlockRenderTarget({ onRender, children }: TargetProps) {
  const target = useRef<HTMLDivElement>(null);
  // The effect depends on the callback's identity: a new function cleans up and renders the block
  // again, the same one leaves its content alone.
  useLayoutEffect(() => (target.current ? onRender(target.current) : undefined), [onRender]);
  return <div ref={target}>{children}</div>;
}

export function ExternalBlockPlaceholder({
  onRender,
  name,
  iconUrl,
}: TargetProps & { name: string; iconUrl?: string }) {
  const icon = sanitizeURL(iconUrl);
  return (
    <BlockRenderTarget onRender={onRender}>
      <Box>
        {icon && (
          <img src={icon} width={32} height={32} alt={we.i18n.get('editor.custom.widget.preview.icon-alt')} />
        )}
        <h3>{name}</h3>
        <p>{we.i18n.get('editor.custom.widget.preview.placeholder')}</p>
      </Box>
    </BlockRenderTarget>
  );
}

/**
 * The doubled `&&` raises the specificity, so the zero margin beats single-class rules and the
 * spacing comes from `gap`.
 */
const Box = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: 8px;
  padding: 24px 16px;
  border: 1px solid var(--border);
  border-radius: var(--radius-card);
  background: var(--ground);
  text-align: center;

  && > * {
    margin: 0;
  }

  p {
    width: 330px;
    max-width: 100%;
    color: var(--text-secondary);
    font: var(--font-text);
  }
`;

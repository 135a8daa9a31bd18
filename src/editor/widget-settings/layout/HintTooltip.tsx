/** An information icon next to a setting, with an explanation on hover, focus or tap. */
import {
  arrow,
  autoUpdate,
  FloatingArrow,
  flip,
  offset,
  type Placement,
  safePolygon,
  shift,
  useDismiss,
  useFloating,
  useHover,
  useInteractions,
  useRole,
} from '@floating-ui/react';
import { type ReactNode, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { HintIcon } from '~/ui/icons/InlineIcons/editing';
import { useEscape } from '~/ui/widgets/dialog/useEscape';
import { Message } from '../common/Message';

/**
 * Explains a setting in a tooltip with an arrow. Hover, focus, click, blur, Escape and a press
 * outside all change one open state, and the tooltip is rendered only while that is set. Floating
 * UI computes the position from the button and the tooltip, and its prop getters combine its own
 * event handlers with those passed in here.
 */
export interface HintTooltipProps {
  /** In a string, "<0/>" is a line break. */
  content: ReactNode;
  /**
   * The button contains only an icon, so this is its accessible name.
   */
  ariaLabel: string;
  /** Keeps the tooltip open while the pointer is inside, for example to click links. */
  interactive?: boolean;
  /**
   * The preferred side; the tooltip changes sides if there is not enough room.
   */
  placement?: Placement;
  className?: string;
}

export function HintTooltip({
  content,
  ariaLabel,
  interactive,
  placement = 'right',
  className,
}: HintTooltipProps) {
  const [isOpen, setIsOpen] = useState(false);
  const arrowRef = useRef<SVGSVGElement>(null);
  // The position is updated while the tooltip is mounted, so it follows the button when the dialog
  // scrolls. The order of the middleware matters: the offset leaves room for the 5px arrow, then a
  // side is chosen, then the tooltip is moved to stay 8px inside the window, and the arrow comes
  // last because it depends on the result.
  const { refs, floatingStyles, context } = useFloating({
    open: isOpen,
    onOpenChange: setIsOpen,
    placement,
    strategy: 'fixed',
    whileElementsMounted: autoUpdate,
    middleware: [
      offset(6),
      flip({ fallbackAxisSideDirection: 'start', crossAxis: false }),
      shift({ padding: 8 }),
      arrow({ element: arrowRef }),
    ],
  });
  // Touch devices open the tooltip by tap instead of hover. `safePolygon` lets the pointer travel
  // from the button to the tooltip without closing it.
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useHover(context, { enabled: !App.isTouchDevice, handleClose: interactive ? safePolygon() : null }),
    useRole(context, { role: 'tooltip' }),
    // Safari does not focus a tapped button, so there is no blur event.
    useDismiss(context, { escapeKey: false }),
  ]);
  // Escape is turned off in `useDismiss` above, so this is the one place that handles it.
  useEscape(isOpen, () => setIsOpen(false));
  // Opens rather than toggles, because a click can focus the button first, and a toggle would then
  // close the tooltip again at once.
  const open = () => setIsOpen(true);

  // Pressing the mouse inside the tooltip must not take the focus from the button, because the
  // blur would close the tooltip before a link in it is clicked.
  return (
    <>
      <Trigger
        type="button"
        ref={refs.setReference}
        className={className}
        aria-label={ariaLabel}
        {...getReferenceProps({ onClick: open, onFocus: open, onBlur: () => setIsOpen(false) })}
      >
        <HintIcon aria-hidden />
      </Trigger>
      {isOpen && (
        <Tooltip
          ref={refs.setFloating}
          style={floatingStyles}
          {...getFloatingProps({ onMouseDown: event => event.preventDefault() })}
        >
          {typeof content === 'string' ? <Message text={content} /> : content}
          <FloatingArrow ref={arrowRef} context={context} width={10} height={5} fill="var(--text)" />
        </Tooltip>
      )}
    </>
  );
}

const Trigger = styled.button`
  display: inline-flex;
  margin: -4px 0 -2px 2px;
  padding: 4px;
  border-radius: 50%;
  color: var(--text-tertiary);
  vertical-align: middle;
  cursor: help;
`;

/**
 * The width limit matches the 8px distance kept on both sides: in a window 375px wide it is 359px.
 */
const Tooltip = styled.div`
  z-index: 10000;
  width: max-content;
  max-width: min(450px, 100vw - 16px);
  padding: 7px 10px;
  background: var(--text);
  color: var(--card);
  font: 11px / 15px var(--font);
  text-align: left;
  white-space: normal;

  a {
    color: inherit;
    text-decoration: underline;
  }
`;

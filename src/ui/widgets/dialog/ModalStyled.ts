/** The panel of the newer modals. It slides in like the phone's own screens. */
import { css, type DefaultTheme, styled } from 'styled-components';
import { getClientAdapter } from '~/foundation/app/clientStore';
import { ThemeColors } from '../../theme/palette';
import type { TransitionState } from './useModal';

interface Motion {
  /**
   * Only "exited" moves or fades the panel; every other state shows it in place. The `$` keeps
   * these props off the DOM element.
   */
  $state: TransitionState;
  /** In ms. */
  $duration: number;
  /** "page" slides in from the side, everything else from below. */
  $kind?: 'page' | 'sheet';
}

const accelerate = 'cubic-bezier(0.55, 0.055, 0.675, 0.19)';
const accelerateSoftly = 'cubic-bezier(0.47, 0, 0.745, 0.715)';
const swing = 'cubic-bezier(0.1, 0.5, 0.1, 1)';

function slide({ $state, $duration, $kind, theme }: Motion & { theme: DefaultTheme }) {
  // A client in the theme takes precedence over the one in the store.
  const client = theme.client ?? getClientAdapter();
  const isOut = $state === 'exited';
  if (client?.isAndroid) {
    // On the way out the movement ends 50 ms before the fade, for example 250 of 300 ms.
    // `$duration` must not be below 50 here, as CSS rejects negative durations.
    const movement = isOut
      ? `transform ${$duration - 50}ms ${accelerateSoftly}`
      : `transform ${$duration}ms ${accelerate}`;
    return css`
      opacity: ${isOut ? 0 : 1};
      transform: ${isOut ? 'translateY(40px)' : 'none'};
      transition: opacity ${$duration}ms ${accelerate}, ${movement};
    `;
  }
  const axis = $kind === 'page' ? 'X' : 'Y';
  // On iOS, 110% moves the panel past the edge of its own size. On clients other than iOS and
  // Android both states give "none", so nothing slides.
  return css`
    transform: ${isOut && client?.isIOS ? `translate${axis}(110%)` : 'none'};
    transition: transform ${$duration / 1000}s ${swing};
  `;
}

export const ModalStyled = styled.section<Motion>`
  position: absolute;
  z-index: 2;
  width: 100%;
  min-height: 100%;
  background: ${ThemeColors.backgroundBase};
  box-shadow: -8px 0 20px rgba(0, 0, 0, 0.3);
  outline: none;
  pointer-events: ${({ $state }) => ($state === 'exited' ? 'none' : 'auto')};
  ${slide}
`;

/** The launchpad button in the desktop header, which opens the apps in a drop-down. */
import { useCallback, useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { lazyComponent } from '~/ui/lazyComponent';
import { useRetry } from '~/ui/util/useRetry';
import { IconButtonStyled } from '~/ui/widgets/controls/IconButton';
import { LoadFailure } from '~/ui/widgets/controls/LoadFailure';
import { onFocusLeave } from '~/ui/widgets/dialog/onFocusLeave';
import { useEscape } from '~/ui/widgets/dialog/useEscape';
import { useOutsideClick } from '~/ui/widgets/dialog/useOutsideClick';
import { Loader } from '~/ui/widgets/spinner/Loader';
import type { LaunchpadEntry } from './LaunchpadEntry';
import { loadLaunchpadApps } from './launchpadApps';

/**
 * The grid's code is only requested when the open panel first renders it, so the header does not
 * have to wait for it.
 */
const Launchpad = lazyComponent(async () => (await import('./Launchpad')).Launchpad, {
  placeholder: <Loader asRelative />,
});
const isOutside = ({ target }: MouseEvent) => !(target as Element).closest('.launchpad-dropdown');

/**
 * `apps` selects what the open panel shows: the loader while undefined, the failure while null,
 * otherwise the grid. It outlives the panel, so a filled list appears at once on reopening and is
 * not requested again.
 */
export function LaunchpadDropdown() {
  const { anchor, isComponentVisible, setIsComponentVisible } = useOutsideClick<HTMLButtonElement>({
    shouldClose: isOutside,
  });
  /** Null after a failure. */
  const [apps, setApps] = useState<LaunchpadEntry[] | null>();
  // Must keep its identity, because the effect below depends on it: a new function on each render
  // would start another request whenever the component renders without apps.
  const load = useCallback(() => void loadLaunchpadApps().then(setApps, () => setApps(null)), []);
  // What is missing is also requested each time the drop-down opens.
  const needsApps = isComponentVisible && !apps?.length;
  // Runs when `needsApps` turns true, not after each answer. An empty list leaves it true, so the
  // next request waits until the panel is closed and reopened.
  useEffect(() => {
    if (needsApps) load();
  }, [needsApps, load]);
  // Restricted to failures, so it does not compete with a first request that is still running.
  useRetry(needsApps && apps === null, load);

  // The focused element may disappear with the panel, so the focus goes back to the button instead
  // of being lost.
  useEscape(isComponentVisible, () => {
    setIsComponentVisible(false);
    anchor.current?.focus();
  });
  // React's `onBlur` bubbles, so this one handler covers the button and everything in the panel.
  return (
    <DropdownStyled onBlur={onFocusLeave(() => setIsComponentVisible(false))}>
      <IconButtonStyled
        ref={anchor}
        type="button"
        aria-label={we.i18n.get('launchpad.title')}
        aria-expanded={isComponentVisible}
        onClick={() => setIsComponentVisible(!isComponentVisible)}
      >
        <svg
          width="24"
          height="24"
          viewBox="0 0 24 24"
          fill="none"
          stroke="currentColor"
          strokeWidth="1.6"
          aria-hidden
        >
          <path
            d="M4.5 4.5h5.5v5.5H4.5zM14 4.5h5.5v5.5H14zM4.5 14h5.5v5.5H4.5zM14 14h5.5v5.5H14z"
            strokeLinejoin="round"
          />
        </svg>
      </IconButtonStyled>
      {isComponentVisible && (
        <section className="launchpad-dropdown" aria-label={we.i18n.get('launchpad.title')}>
          {apps && <Launchpad apps={apps} visibility="desktop" />}
          {apps === undefined && <Loader asRelative />}
          {apps === null && <LoadFailure onRetry={load} />}
        </section>
      )}
    </DropdownStyled>
  );
}

/**
 * The panel hangs from the button's right edge. Up to a window width of 560px it is placed by the
 * viewport instead, and its width is capped: at 375px to 375 - 32 = 343px.
 */
const DropdownStyled = styled.div`
  position: relative;

  .launchpad-dropdown {
    position: absolute;
    z-index: 1;
    top: calc(100% + 8px);
    right: 0;
    width: 440px;
    max-height: calc(100vh - var(--top-bar-height) - 24px);
    padding: 16px;
    overflow-y: auto;
    border-radius: var(--radius-card);
    background: var(--card);
    box-shadow: var(--shadow-raised);
    color: var(--text);

    @media (max-width: 560px) {
      position: fixed;
      top: calc(var(--top-bar-height) + 4px);
      right: 16px;
      max-width: calc(100vw - 32px);
    }
  }
`;

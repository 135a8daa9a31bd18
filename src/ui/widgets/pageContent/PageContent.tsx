/** The scrolling body of the newer pages. */
import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { handleLinkClick } from '~/foundation/state/links/handleLinkClick';
import { PerfTracker } from '~/foundation/state/perf/PerfTracker';
import { PageFeedTypeSwitch } from './PageFeedTypeSwitch';
import { PublicLoginButton } from './PublicLoginButton';
import { type Refresh, usePullToRefresh } from './usePullToRefresh';
import './pageContent.css';

interface PageContentProps {
  /** The plugin's id for measuring the render time. */
  pluginId?: string;
  trackRenderTime?: boolean;
  scrolling?: boolean;
  /** Called with the scroll container, and with null when it is removed. */
  setScrollerRef?: (scroller: HTMLElement | null) => void;
  /** Enables pull-to-refresh; the promise settles when the refresh is done. */
  onPullToRefresh?: Refresh;
  showFeedTypeSwitch?: boolean;
  children?: ReactNode;
}

function useRenderTime(pluginId: string | undefined, isTracked: boolean) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another page is measured again
  const measure = useMemo(
    () => (isTracked ? PerfTracker.start('render_page_content') : undefined),
    [pluginId, isTracked],
  );
  useEffect(() => {
    if (measure) PerfTracker.finishPaint(measure, { pluginId });
  }, [measure, pluginId]);
}

function useScrollerRef(scroller: HTMLElement | null, report: PageContentProps['setScrollerRef']) {
  const reportElement = useEffectEvent((element: HTMLElement | null) => report?.(element));
  useLayoutEffect(() => {
    if (!scroller) return;
    reportElement(scroller);
    return () => reportElement(null);
  }, [scroller]);
}

export function PageContent({
  pluginId,
  trackRenderTime = false,
  scrolling = true,
  setScrollerRef,
  onPullToRefresh,
  showFeedTypeSwitch,
  children,
}: PageContentProps) {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const indicator = useRef<HTMLDivElement>(null);
  useRenderTime(pluginId, trackRenderTime);
  useScrollerRef(scroller, setScrollerRef);
  usePullToRefresh(scroller, indicator, onPullToRefresh);

  return (
    // biome-ignore lint/a11y: the links inside are what is clicked
    <div
      ref={setScroller}
      className={scrolling ? 'page-content scrolling' : 'page-content'}
      onClick={event => {
        // Link components have already handled the click.
        if (!event.defaultPrevented) handleLinkClick(event.nativeEvent);
      }}
    >
      <Scroller className="scroller">
        {onPullToRefresh && <Indicator ref={indicator} $isInFlow={App.isIOS} />}
        {showFeedTypeSwitch && <PageFeedTypeSwitch />}
        {App.isMobile && App.isPublic && <PublicLoginHint />}
        {children}
      </Scroller>
    </div>
  );
}

const PublicLoginHint = () => (
  <div className="public-login-hint">
    <p className="description">{we.i18n.get('feed.public.login', [we.i18n.get('app.title')])}</p>
    <PublicLoginButton text={we.i18n.get('feed.public.login.button')} />
  </div>
);

const Scroller = styled.div`
  position: relative;
`;

const Indicator = styled.div<{ $isInFlow: boolean }>`
  position: ${({ $isInFlow }) => ($isInFlow ? 'relative' : 'absolute')};
  z-index: 5;
  top: 0;
  right: 0;
  left: 0;
`;

/** Plays video files and the videos of known services. Loaded when a video is played. */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import ReactPlayer from 'react-player/lazy';
import { canPlay as patterns } from 'react-player/lazy/patterns';
import { styled } from 'styled-components';
import { ErrorBoundary } from '../../ErrorBoundary';
import { cssUrl } from '../../util/inertHtml';
import { MovingImageService, type PlayerConfig } from './MovingImageService';

/** For these streams, the package would load a decoder from a public CDN. */
const foreignStream = /\.(?:mpd|flv)(?:$|\?)/i;
const fileConfig = { forceDisableHls: true };

/** The package imports the same bundles when it renders a player, but never again after a failure. */
const players = {
  youtube: () => import(/* webpackChunkName: 'reactPlayerYouTube' */ 'react-player/lazy/players/YouTube'),
  vimeo: () => import(/* webpackChunkName: 'reactPlayerVimeo' */ 'react-player/lazy/players/Vimeo'),
  wistia: () => import(/* webpackChunkName: 'reactPlayerWistia' */ 'react-player/lazy/players/Wistia'),
  file: () => import(/* webpackChunkName: 'reactPlayerFilePlayer' */ 'react-player/lazy/players/FilePlayer'),
};

async function loadPlayer(url: string) {
  const key = (Object.keys(players) as (keyof typeof players)[]).find(name => patterns[name](url));
  if (key) await players[key]();
}

const isPlayable = (url: string) => ReactPlayer.canPlay(url) && !foreignStream.test(url);

/**
 * If no player supports the URL, tries again with the hosted-video platform. Returns undefined if its configuration
 * could not be loaded.
 */
export async function canPlay(url: string): Promise<boolean | undefined> {
  if (!isPlayable(url) && !MovingImageService.isInitialized()) await MovingImageService.initializePlayer();
  return isPlayable(url) || (MovingImageService.isInitialized() ? false : undefined);
}

export interface ActivePlayerProps {
  url: string;
  thumbnailUrl?: string;
  /** Shown until the player is ready. */
  placeholder: ReactNode;
  onFail(): void;
}

/** The players of video services show their own messages. */
const isFailure = (error: unknown) =>
  error instanceof Event ||
  (error instanceof Error && error.name !== 'AbortError' && error.name !== 'NotAllowedError');

function LostPlayer({ onFail }: Pick<ActivePlayerProps, 'onFail'>) {
  useEffect(() => onFail(), [onFail]);
  return null;
}

export function ActivePlayer({ url, thumbnailUrl, placeholder, onFail }: ActivePlayerProps) {
  const [config, setConfig] = useState<PlayerConfig>();
  const box = useRef<HTMLDivElement>(null);
  const fail = useEffectEvent(onFail);

  useEffect(() => {
    let isShown = true;
    Promise.all([MovingImageService.getPlayerConfig(url), loadPlayer(url)]).then(
      ([answer]) => isShown && setConfig(answer),
      () => isShown && fail(),
    );
    return () => {
      isShown = false;
    };
  }, [url]);

  // The focused play button has been removed, so the player takes the focus.
  useEffect(() => {
    if (config && document.activeElement === document.body) box.current?.focus({ preventScroll: true });
  }, [config]);

  if (!config) return placeholder;
  return (
    <Background
      ref={box}
      tabIndex={-1}
      style={thumbnailUrl ? { backgroundImage: cssUrl(thumbnailUrl) } : undefined}
    >
      <ErrorBoundary fallback={<LostPlayer onFail={onFail} />}>
        <StyledPlayer
          url={url}
          config={{ file: fileConfig, ...config }}
          controls
          playsinline
          playing
          width="100%"
          height="100%"
          onError={(error: unknown) => isFailure(error) && onFail()}
          data-testid="player"
        />
      </ErrorBoundary>
    </Background>
  );
}

const Background = styled.div`
  position: absolute;
  inset: 0;
  background: center / cover no-repeat;
  outline: none;
`;

const StyledPlayer = styled(ReactPlayer)`
  position: absolute;
  inset: 0;
`;

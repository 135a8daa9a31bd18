/** A video's preview picture with a play button, which replaces it with the player. */
import { type ReactElement, type ReactNode, useEffect, useState } from 'react';
import { styled } from 'styled-components';
import { zura } from '~/foundation/app/zura';
import { IconChar } from '../../icons/IconChar';
import { ThemeColors } from '../../theme/palette';
import { cssUrl } from '../../util/inertHtml';
import { useRetry } from '../../util/useRetry';
import { IconButton } from '../../widgets/controls/IconButton';
import { LoadingIndicator } from '../../widgets/spinner/LoadingIndicator';
import { MediaServerImage } from '../MediaServerImage';
import { reportVideoFailure } from './reportVideoFailure';

export interface VideoState {
  active: boolean;
}

interface VideoViewProps {
  url?: string;
  thumbnailUrl?: string;
  /** Each change opens or closes the player. */
  active?: boolean;
  stateChangeCallback?: (state: VideoState) => void;
  /** Rendered instead of a video that no player supports. */
  fallback?: ReactNode;
  /** Renders the video inside the caller's own markup. */
  customRenderFunc?: (state: VideoState, video: ReactElement) => ReactNode;
  small?: boolean;
  className?: string;
  width?: number;
  height?: number;
}

interface MediaPlayer {
  url: string;
  isPlayable: boolean;
  /** Missing if its code or the configuration of hosted videos could not be loaded. */
  ActivePlayer?: typeof import('./mediaPlayer').ActivePlayer;
}

/** All browsers play these, so no player has to be loaded to check. */
const videoFile = /\.(?:mp4|m4v|mov|webm|og[gv])(?:$|[?#])/i;

async function loadPlayer(url: string): Promise<MediaPlayer> {
  const [{ ActivePlayer, canPlay }] = await zura.loadJS(import('./mediaPlayer'));
  const isPlayable = await canPlay(url);
  return { url, isPlayable: !!isPlayable, ...(isPlayable !== undefined && { ActivePlayer }) };
}

export function VideoView({ className, width, height, ...props }: VideoViewProps) {
  const { url = '', thumbnailUrl, active, stateChangeCallback, fallback, customRenderFunc, small } = props;
  const [isActive, setActive] = useState(active ?? false);
  const [loaded, setLoaded] = useState<MediaPlayer>();
  const player = loaded?.url === url ? loaded : undefined;
  const isFile = videoFile.test(url);
  const isPlayable = player?.isPlayable ?? isFile;
  const isLoading = !!url && !player && (isActive || !isFile);

  useEffect(() => {
    if (active !== undefined) setActive(active);
  }, [active]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another function is no change of the state.
  useEffect(() => void stateChangeCallback?.({ active: isActive }), [isActive]);
  useEffect(() => {
    if (!isLoading) return;
    let isGone = false;
    loadPlayer(url).then(
      answer => isGone || setLoaded(answer),
      () => {
        if (isGone) return;
        setActive(false);
        if (!isFile) setLoaded({ url, isPlayable: false });
      },
    );
    return () => {
      isGone = true;
    };
  }, [url, isFile, isLoading]);

  useRetry(!!player && !player.ActivePlayer, () => setLoaded(undefined));

  if (!isLoading && !isPlayable && fallback !== undefined) return fallback;
  const preview = { thumbnailUrl, small };
  const onFail = () => {
    setActive(false);
    reportVideoFailure();
  };
  const renderContent = () => {
    const loading = <Placeholder {...preview} isLoading />;
    if (isLoading) return loading;
    const { ActivePlayer } = player ?? {};
    if (isActive && isPlayable && ActivePlayer)
      return <ActivePlayer {...{ url, thumbnailUrl, onFail }} placeholder={loading} />;
    return <Placeholder {...preview} onPlay={isPlayable ? () => setActive(true) : undefined} />;
  };
  if (customRenderFunc) return customRenderFunc({ active: isActive }, renderContent());
  return (
    <StyledVideo className={className} $width={width} $height={height}>
      {renderContent()}
    </StyledVideo>
  );
}

interface PlaceholderProps {
  thumbnailUrl?: string;
  small?: boolean;
  isLoading?: boolean;
  onPlay?: () => void;
}

const Placeholder = ({ thumbnailUrl, small = false, isLoading, onPlay }: PlaceholderProps) => (
  <StyledVideoPlaceholder
    $isSmall={small}
    style={thumbnailUrl ? { backgroundImage: cssUrl(thumbnailUrl) } : undefined}
    onClick={onPlay}
  >
    {isLoading && <StyledLoadingIndicator />}
    {onPlay && (
      <StyledPlayButton
        className="play"
        char={IconChar.play}
        label={we.i18n.get('video.play')}
        data-testid="playbutton"
        $isSmall={small}
      />
    )}
  </StyledVideoPlaceholder>
);

const StyledVideo = styled.div<{ $width?: number; $height?: number }>`
  position: relative;
  width: ${({ $width }) => ($width ? `${$width}px` : 'auto')};
  height: ${({ $width, $height }) => `${$height ?? ($width ?? 0) * MediaServerImage.RATIO_9_16}px`};
  padding-bottom: ${({ $width, $height }) =>
    $width || $height ? 0 : `${MediaServerImage.PERCENTAGE_16_9_HEIGHT}%`};
  overflow: hidden;
  background: ${ThemeColors.backgroundLevel3};
`;

/** Exported for use as a selector in other components' styles. */
export const StyledVideoPlaceholder = styled.div<{ $isSmall: boolean }>`
  position: ${({ $isSmall }) => ($isSmall ? 'static' : 'absolute')};
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  width: 100%;
  height: 100%;
  background: center / cover no-repeat;

  &:has(.play) {
    cursor: pointer;
  }
`;

const StyledLoadingIndicator = styled(LoadingIndicator)`
  &.relative {
    color: #fff;
    filter: drop-shadow(0 1px 6px rgb(0 0 0 / 60%));
    width: 44px;
    height: 44px;
  }
`;

const StyledPlayButton = styled(IconButton)<{ $isSmall: boolean }>`
  position: relative;
  isolation: isolate;
  width: 1.5em;
  height: 1.5em;
  color: #fff;
  font-size: ${({ $isSmall }) => ($isSmall ? 44 : 55)}px;

  &::before {
    position: absolute;
    z-index: -1;
    inset: 0;
    border-radius: 50%;
    background: rgb(0 0 0 / 60%);
    content: '';
  }
`;

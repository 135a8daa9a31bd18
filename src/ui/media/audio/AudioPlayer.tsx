/** Plays an audio file in a small bar, which also offers the file for download. */
import { memo, useRef, useState } from 'react';
import { Icon } from '../../icons/Icon';
import { PauseIcon, PlayIcon } from '../../icons/InlineIcons/viewers';
import { defaultOnError } from '../../util/ui/feedback';
import {
  DownloadWrapper,
  FileExtension,
  FileSize,
  PlayedPart,
  PlayPause,
  PlayWrapper,
  ProgressWrapper,
  SubTitle,
  TimeWrapper,
  Title,
  TitleWrapper,
  Wrapper,
} from './parts';

/**
 * Keeps a hidden audio element and a visible bar in step. A click on the button only tells the
 * element to play or pause; its events then write the state from which the icon, the times and the
 * played part are drawn. A pause that no click caused, such as the one at the end of the file, is
 * therefore shown too. Seeking is the exception: it sets both the element's position and the
 * state.
 */
interface AudioPlayerProps {
  src: string;
  title: string;
  subTitle?: string;
  /** Shown in the download button. */
  size: string;
  /** Shown below the play icon. */
  fileExtension?: string;
  allowDownload?: boolean;
}

/** Formats seconds as "3:07". */
const formatTime = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, '0')}`;

function Player({ src, title, subTitle, size, fileExtension, allowDownload }: AudioPlayerProps) {
  const audio = useRef<HTMLAudioElement>(null);
  const [isPaused, setPaused] = useState(true);
  const [time, setTime] = useState(0);
  // 0 stands for a length that is unknown or infinite. The width of the played part checks for it
  // before dividing: 45 of 180 seconds give 25%, a duration of 0 gives 0%.
  const [duration, setDuration] = useState(0);
  const Sign = isPaused ? PlayIcon : PauseIcon;

  const toggle = () => {
    // The icon is not changed here, but by the pause event that follows.
    if (!isPaused) return audio.current?.pause();
    // Loads the file again if that has failed, and goes on where it was.
    if (audio.current?.error) {
      // Loading resets the element's position to the start, so the position is set again from the
      // state. `time` is the value from the last render, which events during this call cannot
      // change.
      audio.current.load();
      audio.current.currentTime = time;
    }
    audio.current?.play().catch(error => {
      // An "AbortError" means that it was paused before it could start.
      if (error.name !== 'AbortError') defaultOnError({ type: 'unknown-error' });
    });
  };

  // The state is set at once instead of waiting for the next time update. Otherwise React would
  // put the controlled slider back to the old value while the user drags it.
  const seek = (seconds: number) => {
    if (audio.current) audio.current.currentTime = seconds;
    setTime(seconds);
  };

  return (
    <Wrapper>
      {/* biome-ignore lint/a11y/useMediaCaption: nobody stores captions for attached files. */}
      <audio
        ref={audio}
        src={src}
        preload="metadata"
        onPlay={() => setPaused(false)}
        onPause={() => setPaused(true)}
        onTimeUpdate={({ currentTarget }) => setTime(currentTarget.currentTime)}
        onDurationChange={({ currentTarget }) =>
          setDuration(Number.isFinite(currentTarget.duration) ? currentTarget.duration : 0)
        }
      />
      <PlayWrapper>
        <PlayPause
          as="button"
          type="button"
          aria-label={we.i18n.get(isPaused ? 'icons.play' : 'icons.pause')}
          onClick={toggle}
        >
          <Sign width={32} height={32} fill="white" stroke="white" />
          {fileExtension && <FileExtension>{fileExtension}</FileExtension>}
        </PlayPause>
      </PlayWrapper>
      <ProgressWrapper>
        <PlayedPart style={{ width: `${duration ? (time / duration) * 100 : 0}%` }} />
        <input
          type="range"
          aria-label={title}
          aria-valuetext={formatTime(time)}
          min={0}
          max={duration}
          step="any"
          value={time}
          onChange={({ target }) => seek(Number(target.value))}
        />
        <TitleWrapper>
          <Title>{title}</Title>
          {subTitle && <SubTitle>{subTitle}</SubTitle>}
        </TitleWrapper>
        <TimeWrapper>
          {formatTime(time)}/{formatTime(duration)}
        </TimeWrapper>
      </ProgressWrapper>
      {allowDownload && (
        <DownloadWrapper>
          <a href={src} download target="_blank" rel="noopener noreferrer">
            <Icon name="download" label={title} />
            <FileSize>{size}</FileSize>
          </a>
        </DownloadWrapper>
      )}
    </Wrapper>
  );
}

/**
 * The props are plain strings and a boolean, so a parent that renders again with equal values does
 * not render the player again.
 */
export const AudioPlayer = memo(Player);

/** The look of the audio player: one bar with play button, seek bar and download button. */
import { css } from 'styled-components';
import { ThemeColors } from '../../theme/palette';
import { ellipsis, flexCenter } from '../../theme/StyleHelpers';
import { stylePart } from '../styledParts';

/**
 * Builds the styled elements of the player under a common name prefix. The bar is a row: the play
 * button is 50px wide, the download button 60px, and the progress area takes the rest. Within that
 * area, the played part, the texts and a transparent slider lie on top of each other. In a
 * container narrower than 240px, the bar wraps into two rows of 50px.
 */
const part = (name: string) => stylePart('audio-player', name);

/**
 * Shared by the play button and the download link, so that a button and an anchor look the same.
 */
const sign = css`
  ${flexCenter}
  flex-direction: column;
  padding: 0;
  border: 0;
  background: ${ThemeColors.textTertiary};
  color: #fff;
  cursor: pointer;
`;

/**
 * The hidden overflow clips the children to the round corners. It would also cut off a focus
 * outline around them, which is why the outline is drawn 3px inside. The doubled "&&" makes the
 * row height of 50px win over the parts' own "height: 100%".
 */
export const Wrapper = part('Wrapper')`
  display: flex;
  max-width: 400px;
  height: 50px;
  margin: 8px 0;
  overflow: hidden;
  border-radius: var(--radius-field);
  background: ${ThemeColors.backgroundLevel1};

  :focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }

  /* In a narrow column of a page, the name is below the buttons. */
  @container column (width < 240px) {
    flex-wrap: wrap;
    height: 100px;

    && > * {
      height: 50px;
    }
  }
`;

export const PlayWrapper = part('PlayWrapper')`
  ${flexCenter}
  flex: none;
  width: 50px;
  height: 100%;
`;

export const PlayPause = part('PlayPause')`
  ${sign}
  width: 50px;
  height: 50px;
`;

export const FileExtension = part('FileExtension')`
  font-size: 10px;
  line-height: 10px;
`;

/**
 * In a narrow column, the full basis and the higher order move this area into the second row,
 * below both buttons. The slider's thumb is only 1px wide because a browser keeps the whole thumb
 * within the track: a wide one would be off the edge of the played part near both ends.
 */
export const ProgressWrapper = part('ProgressWrapper')`
  position: relative;
  flex: 1;
  min-width: 0;

  @container column (width < 240px) {
    flex-basis: 100%;
    order: 1;
  }

  /* The seek bar lies invisibly over the played part, which shows its value. */
  input {
    position: absolute;
    z-index: 1;
    inset: 0;
    width: 100%;
    height: 100%;
    margin: 0;
    background: none;
    cursor: pointer;
    appearance: none;
  }

  input::-webkit-slider-thumb {
    width: 1px;
    height: 50px;
    appearance: none;
  }

  input::-moz-range-thumb {
    width: 1px;
    height: 50px;
    border: 0;
    background: none;
  }
`;

/**
 * Fixed to the left edge; the player sets the width as an inline style.
 */
export const PlayedPart = part('PlayedPart')`
  position: absolute;
  inset: 0 auto 0 0;
  background: rgb(0 0 0 / 10%);
`;

/**
 * The 70px left free on the right are for the time.
 */
export const TitleWrapper = part('TitleWrapper')`
  position: absolute;
  inset: 0 auto 0 0;
  display: flex;
  flex-direction: column;
  justify-content: center;
  max-width: calc(100% - 70px);
  padding-left: 10px;
  font-size: 13px;
  line-height: 17px;
  pointer-events: none;
`;

export const Title = part('Title')`
  ${ellipsis}
  color: ${ThemeColors.text};
`;

export const SubTitle = part('SubTitle')`
  ${ellipsis}
  color: ${ThemeColors.textSecondary};
`;

/**
 * Digits of equal width keep the text from shifting while the time runs.
 */
export const TimeWrapper = part('TimeWrapper')`
  ${flexCenter}
  position: absolute;
  inset: 0 10px 0 auto;
  color: ${ThemeColors.textSecondary};
  font-size: 10px;
  font-variant-numeric: tabular-nums;
  pointer-events: none;
`;

export const DownloadWrapper = part('DownloadWrapper')`
  flex: none;
  width: 60px;
  height: 100%;

  @container column (width < 240px) {
    flex: 1;
  }

  a {
    ${sign}
    gap: 2px;
    height: 100%;
    text-decoration: none;
  }
`;

export const FileSize = part('FileSize')`
  color: #fff;
  font-size: 13px;
  line-height: 15px;
  text-align: center;
`;

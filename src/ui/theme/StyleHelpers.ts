/** Style snippets shared by many styled components. */
import { css, styled } from 'styled-components';
import { ThemeColors } from './palette';

/** The prefix of the class names of shared components' styled parts. */
export const commonClassPrefix = 'ui-commons__';

/** The largest width of a narrow screen. */
export const narrowScreenWidth = 600;
export const breakpointSmall = 600;
export const breakpointMedium = 900;
export const breakpointLarge = 1200;

export const flexCenter = css`
  display: flex;
  align-items: center;
  justify-content: center;
`;
export const flexCentered = flexCenter;

export const ellipsis = css`
  overflow: hidden;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

/** A field's validation message. */
export const ErrorText = styled.span`
  display: inline-block;
  margin-top: 5px;
  color: ${ThemeColors.red};
  font-size: 80%;
  line-height: 140%;

  &::first-letter {
    text-transform: uppercase;
  }
`;

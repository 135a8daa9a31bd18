/** Wrapper for the icons of the add-widget menu and the sections bar, whose accent parts use the colour `--accent`. */
import { styled } from 'styled-components';

export const IconBox = styled.span`
  display: flex;

  .accent-stroke {
    stroke: var(--accent);
  }

  .accent-fill {
    fill: var(--accent);
  }
`;

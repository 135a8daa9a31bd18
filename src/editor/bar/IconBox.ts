/** Holds an icon of the add-widget menu or the sections bar, whose accent parts take the colour `--accent`. */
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

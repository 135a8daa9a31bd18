/** The background colours of initials. The same seed always has the same colour, on all screens. */
import { getContrast } from '../../theme/colors';
import { strToHash } from '../../util/common';

const palette = [
  '#ef5350',
  '#ec407a',
  '#ab47bc',
  '#7e57c2',
  '#5c6bc0',
  '#42a5f5',
  '#29b6f6',
  '#26c6da',
  '#26a69a',
  '#66bb6a',
  '#9ccc65',
  '#d4e157',
  '#ffdc58',
  '#ffca28',
  '#ffa726',
  '#ff7043',
  '#8d6e63',
  '#bdbdbd',
  '#78909c',
];

export const getAvatarColor = (seed: string): string => palette[Math.abs(strToHash(seed)) % palette.length];

/** White, or black on the many colours on which white would be hard to read. */
export const getInitialsColor = (background: string): string =>
  getContrast('#ffffff', background) > getContrast('#000000', background) ? '#ffffff' : '#000000';

/** The colours and the font size of the disc with initials; `size` is in pixels. */
export function getInitialsStyle(seed: string, size: number) {
  const background = getAvatarColor(seed);
  return {
    backgroundColor: background,
    color: getInitialsColor(background),
    fontSize: `${Math.floor(0.48 * size)}px`,
    lineHeight: `${size}px`,
  };
}

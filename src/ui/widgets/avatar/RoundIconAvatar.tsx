/** A disc in the branch's colour with an icon, used when there is no person, or none yet. */
import { styled } from 'styled-components';
import { Icon } from '../../icons/Icon';
import { IconChar } from '../../icons/IconChar';
import { themeBgColor, themeTextColor } from '../../theme/themeGetters';

interface RoundIconAvatarProps {
  char?: string;
  /** The font of the character, if it is not one of the app's icons. */
  fontFamily?: string;
  size?: number;
  className?: string;
}

export const RoundIconAvatar = ({
  char = IconChar.ring,
  fontFamily,
  size = 36,
  className,
}: RoundIconAvatarProps) => (
  <Disc $size={size} className={className} style={{ fontFamily }} aria-hidden>
    {fontFamily ? char : <Icon char={char} />}
  </Disc>
);

const Disc = styled.span<{ $size: number }>`
  display: inline-block;
  flex: none;
  width: ${({ $size }) => $size}px;
  height: ${({ $size }) => $size}px;
  border-radius: 50%;
  background: ${themeBgColor};
  color: ${themeTextColor};
  font-size: ${({ $size }) => Math.floor(0.48 * $size)}px;
  line-height: ${({ $size }) => $size}px;
  text-align: center;
  vertical-align: middle;
  -webkit-user-select: none; /* Safari */
  user-select: none;

  /* Icons of the font have a line height of their own. */
  .we-icon {
    line-height: inherit;
  }
`;

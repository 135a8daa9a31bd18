/** The icons that editors can choose, without the logos of other products. */
import type { ReactNode } from 'react';
import { styled } from 'styled-components';
import { Icon } from '../Icon';
import { iconFontConfig } from '../iconFontConfig';

export interface IconOption {
  /** The icon's character; empty for the option that clears the selection. */
  value: string;
  label: ReactNode;
  /** Read out by screen readers. */
  name: string;
}

const StyledIcon = styled(Icon)`
  font-size: 16px;
`;

export const iconOptions: IconOption[] = iconFontConfig.glyphs
  .filter(({ selected, search }) => selected !== false && !search.includes('trademarked'))
  .map(({ code, css }) => {
    const value = String.fromCharCode(code);
    const name = css.replaceAll('-', ' ');
    return { value, name, label: <StyledIcon char={value} label={name} /> };
  });

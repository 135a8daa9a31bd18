/** A colour that defaults to the branch's branding and can be reset to it. */
import type { ReactNode } from 'react';
import { styled, useTheme } from 'styled-components';
import { themeBgColor, themeTextColor } from '~/ui/theme/themeGetters';
import { useField } from '../form/useField';
import { ColorPickerField } from './ColorPickerField';

interface BrandingColorFieldProps {
  name: string;
  label: string;
  /** Which of the branch's two colours is the default. */
  kind: 'background' | 'text';
  placeholder?: string;
  resetLabel?: string;
}

/**
 * The branding colour is displayed but not stored. While the field is empty, ColorPickerField
 * shows it as `defaultValue`, so the shown colour follows the theme. Resetting writes undefined
 * instead of the current colour, which would freeze it in the settings.
 */
export function BrandingColorField({
  name,
  label,
  kind,
  placeholder = we.i18n.get('widgets.config.button.colors.value.branding-color'),
  resetLabel = we.i18n.get('widgets.config.button.colors.value.set-branding-color'),
}: BrandingColorFieldProps) {
  const field = useField<string>(name);
  const theme = useTheme();
  // The getters expect a props object with a `theme`, as styled-components passes it, so the theme
  // is wrapped here.
  const color = kind === 'background' ? themeBgColor({ theme }) : themeTextColor({ theme });
  return (
    <ColorPickerField name={name} label={label} defaultValue={color} placeholder={placeholder}>
      <ResetColorButton color={color} onClick={() => field.setValue(undefined)}>
        {resetLabel}
      </ResetColorButton>
    </ColorPickerField>
  );
}

interface ResetColorButtonProps {
  /** The default colour. */
  color?: string;
  onClick(): void;
  children: ReactNode;
}

/**
 * It has to be a `button` type, because a button in a form submits it by default. Without a
 * `color`, the square is just an outline.
 */
export const ResetColorButton = ({ color, onClick, children }: ResetColorButtonProps) => (
  <Reset type="button" onClick={onClick}>
    <Square style={{ backgroundColor: color }} />
    {children}
  </Reset>
);

const Reset = styled.button`
  display: flex;
  align-items: center;
  gap: 8px;
  min-height: 32px;
  color: var(--branch-dark);
  font: var(--font-meta);
  text-align: left;
`;

const Square = styled.span`
  flex: none;
  width: 14px;
  height: 14px;
  box-shadow: inset 0 0 0 1px var(--border);
`;

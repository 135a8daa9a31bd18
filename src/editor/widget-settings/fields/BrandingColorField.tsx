/** A colour that follows the branch's branding until another is chosen, and can be reset to it. */
import { styled, useTheme } from 'styled-components';
import { themeBgColor, themeTextColor } from '~/ui/theme/themeGetters';
import { useField } from '../form/useField';
import { ColorPickerField } from './ColorPickerField';

interface BrandingColorFieldProps {
  name: string;
  label: string;
  /** Which of the branch's two colours an empty field stands for. */
  kind: 'background' | 'text';
}

export function BrandingColorField({ name, label, kind }: BrandingColorFieldProps) {
  const field = useField<string>(name);
  const theme = useTheme();
  const color = kind === 'background' ? themeBgColor({ theme }) : themeTextColor({ theme });
  return (
    <ColorPickerField
      name={name}
      label={label}
      defaultValue={color}
      placeholder={we.i18n.get('widgets.config.button.colors.value.branding-color')}
    >
      <Reset type="button" onClick={() => field.setValue(undefined)}>
        <Square style={{ backgroundColor: color }} />
        {we.i18n.get('widgets.config.button.colors.value.set-branding-color')}
      </Reset>
    </ColorPickerField>
  );
}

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

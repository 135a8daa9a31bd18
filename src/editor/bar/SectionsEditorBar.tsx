/** The bar below the editor's toolbar with the layouts of a section, and the switch that shows the page as a card. */
import { useState } from 'react';
import { styled } from 'styled-components';
import { CardIcon } from '~/ui/icons/InlineIcons/editing';
import * as icons from '~/ui/icons/InlineIcons/sections';
import { Message } from '../widget-settings/common/Message';
import { ConfigToggleSwitch } from '../widget-settings/fields/ConfigToggleSwitch';
import { HintTooltip } from '../widget-settings/layout/HintTooltip';
import { type EditorBarButton, EditorBarButtons } from './EditorBarButtons';

/**
 * The single list of layouts: `SectionLayout` is derived from its keys, and each key is also read
 * out as part of the button's name.
 */
const layoutIcons = {
  '100': icons.Section100Icon,
  '50-50': icons.Section5050Icon,
  '33-66': icons.Section3366Icon,
  '66-33': icons.Section6633Icon,
  '33-33-33': icons.Section333333Icon,
  '25-25-25-25': icons.Section25252525Icon,
};

export type SectionLayout = keyof typeof layoutIcons;

/**
 * Callers supply neither icon nor ARIA label, because `toBarButton` derives both from `type`.
 */
type LayoutButton = { type: SectionLayout } & Omit<EditorBarButton, 'icon' | 'ariaLabel'>;

interface SectionsEditorBarProps {
  buttons: LayoutButton[];
  pageAsCardInitValue?: boolean;
  onPageAsCardChange: (isCard: boolean) => void;
  hidePageAsCardToggle?: boolean;
}

/**
 * The layout "50-50" gets the translated word for a section followed by "50-50" as its ARIA label.
 * `EditorBarButtons` uses that label as the React key, so a layout should occur only once in a
 * bar.
 */
function toBarButton({ type, ...button }: LayoutButton): EditorBarButton {
  const Icon = layoutIcons[type];
  return {
    ...button,
    icon: <Icon width={30.146} height={24} />,
    ariaLabel: `${we.i18n.get('editor.toolbar.sections.section')} ${type}`,
  };
}

export function SectionsEditorBar({
  buttons,
  pageAsCardInitValue = false,
  onPageAsCardChange,
  hidePageAsCardToggle,
}: SectionsEditorBarProps) {
  // The prop is only the initial value. If it changes while the bar is mounted, the switch does
  // not follow.
  const [isCard, setIsCard] = useState(pageAsCardInitValue);
  const label = we.i18n.get('editor.toolbar.sections.show-as-card');
  // The switch keeps its own state, so it moves without waiting for the parent to pass a new value
  // back.
  const onChange = (value: boolean) => {
    setIsCard(value);
    onPageAsCardChange(value);
  };
  // The slots are elements in an array, which is why they carry keys.
  const hint = (
    <Hint>
      <CardIcon on width={18} aria-hidden />
      <div>
        <Message
          text={we.i18n.get('editor.toolbar.sections.show-as-card.label')}
          slots={[<p key={0} />, <p key={1} />]}
        />
      </div>
    </Hint>
  );

  // Hiding the switch also removes its hint, which explains nothing else; the layout buttons stay.
  return (
    <Bar>
      <EditorBarButtons buttons={buttons.map(toBarButton)} />
      {!hidePageAsCardToggle && (
        <CardSetting>
          <ConfigToggleSwitch checked={isCard} label={label} ariaLabel={label} onChange={onChange} />
          <HintTooltip
            content={hint}
            ariaLabel={we.i18n.get('editor.toolbar.sections.show-as-card.aria-label')}
            placement="bottom"
          />
        </CardSetting>
      )}
    </Bar>
  );
}

/**
 * The buttons' row grows and pushes the card setting to the right; if both do not fit, the setting
 * wraps onto a second line. The focus outline also applies to buttons in nested components, and
 * its negative offset draws it inside the button, clear of its neighbours.
 */
const Bar = styled.div`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  width: 100%;
  padding: 0 12px 0 4px;
  border-top: 1px solid var(--hairline);
  font: var(--font-text);

  button:focus-visible {
    outline: 2px solid var(--text);
    outline-offset: -2px;
  }
`;

const CardSetting = styled.div`
  display: flex;
  align-items: center;
  gap: 4px;
  padding-left: 12px;
`;

const Hint = styled.div`
  display: flex;
  align-items: center;
  gap: 10px;
`;

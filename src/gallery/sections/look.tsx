/** The gallery's colours, fonts, icons and small controls, in all their states. */
import { type ReactNode, useState } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { IconChar, type IconName } from '~/ui/icons/IconChar';
import * as InlineIcons from '~/ui/icons/InlineIcons';
import { IconPicker } from '~/ui/icons/picker/IconPicker';
import { ThemeColors } from '~/ui/theme/palette';
import { ThemeProvider } from '~/ui/theme/ThemeProvider';
import { Button, ButtonFlavor, ButtonStyledLink } from '~/ui/widgets/controls/Button';
import { IconButton } from '~/ui/widgets/controls/IconButton';
import { ProgressBar } from '~/ui/widgets/controls/ProgressBar';
import { Switch } from '~/ui/widgets/controls/Switch';
import { TabStrip } from '~/ui/widgets/controls/TabStrip';
import { ToggleSwitch } from '~/ui/widgets/controls/ToggleSwitch';
import type { GallerySection } from '../GallerySection';

/**
 * Card and Row are constants from further down the module. That works because components read them
 * while rendering, when the whole module has been evaluated; using them at the top level up here
 * would throw.
 */
const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card>
    <h3>{title}</h3>
    <Row>{children}</Row>
  </Card>
);

/**
 * The flavours are mapped twice with equal keys, which is allowed because each map is an array of
 * its own. The older buttons come in pairs from one flatMap and share one array, so the light one
 * needs its suffix: 'neutral' and 'neutral-light'.
 */
function Buttons() {
  return (
    <>
      <Group title="Buttons">
        {Object.values(ButtonFlavor).map(flavor => (
          <Button key={flavor} flavor={flavor} text={flavor} />
        ))}
        {Object.values(ButtonFlavor).map(flavor => (
          <Button key={flavor} flavor={flavor} text={flavor} flavorLight />
        ))}
        <Button char={IconChar.add} text="New post" />
        <Button char={IconChar.add} label="New post" />
        <Button text="Disabled" disabled />
        <ButtonStyledLink href="#link">
          <Icon name="edit2" /> Link
        </ButtonStyledLink>
        <ButtonStyledLink href="#link" flavor="light">
          <Icon name="settings2" /> Light link
        </ButtonStyledLink>
        <IconButton name="search" label="Search" />
        <IconButton name="trash" label="Delete" disabled />
      </Group>
      <Group title="Buttons of the older screens">
        {['default', 'neutral', 'positive', 'negative'].flatMap(flavor => [
          <button key={flavor} type="button" className={flavor}>
            {flavor}
          </button>,
          <button key={`${flavor}-light`} type="button" className={`${flavor} light`}>
            {flavor} light
          </button>,
        ])}
        <button type="button" className="light we-icon" aria-label="Edit">
          {IconChar.edit2}
        </button>
        <button type="button" className="tooltip-parent">
          With a help text <span className="tooltip">Shown on focus and under the pointer</span>
        </button>
      </Group>
    </>
  );
}

/**
 * Keeps the state for the first toggle and the tabs; the three Switch samples get fixed props. The
 * progress bars stand at 0, 1 and 3 of 3, which covers empty, partly filled and full.
 */
function Controls() {
  // Both toggles read this flag, the second one inverted. A click on the first therefore moves
  // both, although the second is disabled.
  const [isOn, setIsOn] = useState(true);
  // An index into the list of tabs, from 0 for 'All' to 3 for 'Pages'. TabStrip reports a choice
  // through onTabSelect and gets the new index back with the next render.
  const [tab, setTab] = useState(0);
  return (
    <>
      <Group title="Switches">
        <ToggleSwitch status={isOn} aria-label="Translate" onClick={() => setIsOn(!isOn)} />
        <ToggleSwitch status={!isOn} aria-label="Opposite" className="disabled" disabled />
        <Switch status label="Push notification" touchActiveState />
        <Switch label="Email" />
        <Switch status disabled label="Disabled" />
      </Group>
      <Group title="Tabs">
        <TabStrip
          tabs={['All', 'News', 'People', 'Pages'].map(data => ({ data, renderTabContent: () => data }))}
          selectedIndex={tab}
          onTabSelect={setTab}
        />
      </Group>
      <Group title="Icon picker">
        <IconPicker aria-label="Icon" />
        <IconPicker aria-label="Icon or none" isClearable height={48} menuPlacement="auto" />
      </Group>
      <Group title="Progress">
        {[0, 1, 3].map(value => (
          <Progress key={value}>
            <ProgressBar max={3} value={value} />
          </Progress>
        ))}
      </Group>
    </>
  );
}

/**
 * The leading dashes matter: Colors uses them to tell CSS variables from keys of the palette. A
 * name without them would be looked up in ThemeColors and leave its swatch without a background.
 */
const branchColors = ['--branch', '--branch-hover', '--branch-dark', '--branch-tint', '--branch-mark'];

/**
 * Merges two sources into one list. '--branch' becomes 'var(--branch)' and is resolved by the
 * browser, while a name from ThemeColors is replaced by the value stored there. The cast holds
 * because names without dashes come from the keys of that very object. Names are also the React
 * keys, so they must be unique across both sources.
 */
const Colors = () => (
  <Group title="Colours">
    {[...branchColors, ...Object.keys(ThemeColors)].map(name => (
      <Sample key={name}>
        <Swatch
          style={{
            background: name.startsWith('--')
              ? `var(${name})`
              : ThemeColors[name as keyof typeof ThemeColors],
          }}
        />
        {name}
      </Sample>
    ))}
  </Group>
);

/**
 * The paragraph without a style shows the font it inherits, for comparison with the others. The
 * last one sets its colour apart, because the font shorthand can't carry one.
 */
const Type = () => (
  <Card>
    <p style={{ font: 'var(--font-post-title)' }}>The title of a post</p>
    <p style={{ font: 'var(--font-first-card-title)' }}>The first card's headline</p>
    <p style={{ font: 'var(--font-card-title)' }}>A card's headline</p>
    <p style={{ font: 'var(--font-reading)' }}>
      Text to read, with a <a href="#link">a link to the canteen</a>
    </p>
    <p>Text of the screens</p>
    <p style={{ font: 'var(--font-meta)', color: 'var(--text-tertiary)' }}>Yesterday · Plant Nord</p>
  </Card>
);

/**
 * Takes one export out and keeps the rest. Icons renders what remains without props, so each other
 * export of that module must be a component that can do without them. A new drawing shows up here
 * by itself.
 */
const { ExternalIconImage: _, ...drawn } = InlineIcons;
const drawings = Object.entries(drawn);

/**
 * The variable Drawing needs its capital letter, since JSX takes a lower-case name for an HTML
 * tag. The cast of the icon names is needed because Object.keys returns plain strings.
 */
const Icons = () => (
  <>
    <Group title="Icon font">
      {(Object.keys(IconChar) as IconName[]).map(name => (
        <Sample key={name}>
          <Icon name={name} style={{ fontSize: 24 }} />
          {name}
        </Sample>
      ))}
    </Group>
    <Group title="Drawings">
      {drawings.map(([name, Drawing]) => (
        <Sample key={name}>
          <Drawn>
            <Drawing />
          </Drawn>
          {name}
        </Sample>
      ))}
    </Group>
  </>
);

export const look: GallerySection = {
  title: 'Colours, icons, controls',
  // The provider encloses all samples, so a new group that relies on the theme belongs inside it
  // too.
  render: () => (
    <ThemeProvider>
      <Buttons />
      <Controls />
      <Type />
      <Colors />
      <Icons />
    </ThemeProvider>
  ),
};

const Card = styled.div`
  margin-bottom: 12px;
  padding: 18px 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);
`;

const Row = styled.div`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  gap: 12px;
  margin-top: 12px;
`;

/**
 * Long names without spaces must break anywhere to fit into 96 pixels. As they then take up
 * different numbers of lines, the samples align at the top and override the centring of Row, which
 * keeps swatches and icons level.
 */
const Sample = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: 6px;
  align-self: flex-start;
  width: 96px;
  font: var(--font-meta);
  overflow-wrap: anywhere;
  text-align: center;
`;

/**
 * The element is empty, so it needs a height of its own. The border keeps a colour visible that
 * equals the card's background.
 */
const Swatch = styled.div`
  width: 100%;
  height: 32px;
  border: 1px solid var(--hairline);
  border-radius: var(--radius-field);
`;

/**
 * White drawings would vanish on a light card, hence the grey ground. A line height of zero
 * removes the space that a line of text would add around an inline drawing.
 */
const Drawn = styled.div`
  padding: 6px;
  border-radius: var(--radius-field);
  background: #9aa5b1;
  color: white;
  line-height: 0;
`;

/**
 * Gives the bars one common width, so that their filled parts can be compared.
 */
const Progress = styled.div`
  width: 200px;
`;

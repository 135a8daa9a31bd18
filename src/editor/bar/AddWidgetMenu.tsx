/** The grid of widgets that an editor can add to a post or page. */
import type { ComponentType } from 'react';
import { styled } from 'styled-components';
import type { InlineIconProps } from '~/ui/icons/InlineIcons/Drawing';
import * as icons from '~/ui/icons/InlineIcons/widgetTypes';
import {
  BaseActionButton,
  BaseConfigFooter,
  BaseConfigTitle,
  BaseConfigWrapper,
} from '../widget-settings/layout/frame';
import { IconBox } from './IconBox';
import type { WidgetMenuItem } from './WidgetMenuItem';

/**
 * In pixels. Built-in icons get it as width and height, external ones only as height.
 */
const ICON_SIZE = 28;

/**
 * The keys are the values of an item's `type`. Including undefined in the type forces `renderIcon`
 * to handle types that have no entry here.
 */
const typeIcons: Record<string, ComponentType<InlineIconProps> | undefined> = {
  accordion: icons.AccordionWidgetIcon,
  animation: icons.AnimationWidgetIcon,
  button: icons.ButtonWidgetIcon,
  'create-post': icons.CreatePostWidgetIcon,
  'file-list': icons.FileListWidgetIcon,
  'hero-image': icons.HeroImageWidgetIcon,
  infobox: icons.InfoboxWidgetIcon,
  'link-list': icons.LinkListWidgetIcon,
  'link-tiles': icons.LinkTilesWidgetIcon,
  navigation: icons.NavigationWidgetIcon,
  'news-feed': icons.NewsFeedWidgetIcon,
  'news-stage': icons.NewsStageWidgetIcon,
  personalization: icons.PersonalizationWidgetIcon,
  plugin: icons.PluginWidgetIcon,
  portfolio: icons.PortfolioWidgetIcon,
  'static-content': icons.StaticContentWidgetIcon,
  'user-profile': icons.UserProfileWidgetIcon,
};

/**
 * The first match wins: a custom icon, then the image of an external widget, then the icon of the
 * type. An external widget without an image URL falls back to the plugin icon. An unknown or
 * missing type yields no icon, and the entry shows just its label.
 */
function renderIcon({ type = '', iconUrl, customIcon }: WidgetMenuItem) {
  if (customIcon) return customIcon;
  if (type === 'externalSVG' && iconUrl) return <icons.ExternalIconImage href={iconUrl} height={ICON_SIZE} />;
  const Icon = typeIcons[type === 'externalSVG' ? 'plugin' : type];
  return Icon && <Icon width={ICON_SIZE} height={ICON_SIZE} />;
}

/**
 * The menu does not close itself. Choosing an entry calls only that entry's `onClick`, which must
 * close the menu if it should disappear; `onCancel` belongs to the cancel button alone.
 */
interface AddWidgetMenuProps {
  buttons: WidgetMenuItem[];
  className?: string;
  onCancel: () => void;
}

/**
 * Icon and label are hidden from screen readers because `ariaLabel` already names the button. The
 * styled components defined further down can be used here, since they are read only on rendering,
 * after the module has been evaluated.
 */
export const AddWidgetMenu = ({ buttons, className, onCancel }: AddWidgetMenuProps) => (
  <BaseConfigWrapper $width={752}>
    <BaseConfigTitle>{we.i18n.get('editor.toolbar.widgets.menu.add-widget')}</BaseConfigTitle>
    <Grid className={className}>
      {buttons.map((item, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list is fixed, and labels may repeat
        <Entry key={index} type="button" aria-label={item.ariaLabel} onClick={() => item.onClick()}>
          <IconBox aria-hidden>{renderIcon(item)}</IconBox>
          {item.label && <span aria-hidden>{item.label}</span>}
        </Entry>
      ))}
    </Grid>
    <BaseConfigFooter>
      <BaseActionButton onClick={() => onCancel()}>
        {we.i18n.get('editor.toolbar.widgets.menu.cancel')}
      </BaseActionButton>
    </BaseConfigFooter>
  </BaseConfigWrapper>
);

/**
 * Fits as many columns of at least 140px as possible: a width of 700px holds 4, as (700 + 12) /
 * (140 + 12) is 4.7, and each grows to 166px. With `auto-fill`, empty columns keep their space, so
 * a few entries are not stretched across the row.
 */
const Grid = styled.div`
  display: grid;
  grid-template-columns: repeat(auto-fill, minmax(140px, 1fr));
  gap: 12px;
  margin-top: 28px;
`;

/**
 * `IconBox` inherits `--accent` from here, so hovering recolours the icon's accent parts by
 * changing just the variable. Long words may break anywhere rather than overflow a narrow column.
 */
const Entry = styled.button`
  --accent: var(--branch-mark);

  display: flex;
  flex-direction: column;
  align-items: center;
  justify-content: center;
  gap: 8px;
  min-height: 100px;
  padding: 8px;
  border: 1px solid var(--hairline);
  border-radius: var(--radius-card);
  font: 500 14px / 18px var(--font);
  text-align: center;
  overflow-wrap: anywhere;
  -webkit-hyphens: auto; /* Safari 16 */
  hyphens: auto;
  cursor: pointer;

  &:hover {
    --accent: var(--text-secondary);

    border-color: var(--border);
    background: var(--ground);
  }
`;

/** The menu above a block in the editor: edit, card and delete, and badges for restricted visibility. */
import { useEffect } from 'react';
import { styled } from 'styled-components';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { Icon } from '~/ui/icons/Icon';
import { CardIcon, VisibilityDesktopMark, VisibilityMobileMark } from '~/ui/icons/InlineIcons/editing';
import { getWidgetSettings } from '../../widgetSettings';
import type { ContentBlockElement } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { ContentBlockVisibility } from '../ContentBlockVisibility';
import { contentBlockConstants } from '../contentBlockConstants';

const { classes } = contentBlockConstants;

const openSettings = (block: ContentBlockElement) =>
  import('./openBlockSettings').then(({ openBlockSettings }) => openBlockSettings(block), reportLoadFailure);

export function BlockContextMenu({ block }: { block: ContentBlockElement }) {
  const hasSettings = !!getWidgetSettings();
  const { deviceVisibility, isOnCard, widgetTitle } = block;
  const badge = ContentBlockVisibility.groupVisibilityIndicatorBadge(block);

  useEffect(() => {
    if (!hasSettings) return;
    const onDoubleClick = (event: Event) => {
      const region = (event.target as Element).closest('[contenteditable]');
      if (region?.getAttribute('contenteditable') === 'true') return;
      event.stopImmediatePropagation();
      event.preventDefault();
      void openSettings(block);
    };
    block.addEventListener('dblclick', onDoubleClick);
    return () => block.removeEventListener('dblclick', onDoubleClick);
  }, [block, hasSettings]);

  return (
    <Menu className={classes.contextMenu} role="toolbar" data-mce-bogus="all" $hasTitle={!!widgetTitle}>
      <Group>
        {hasSettings && (
          <Action
            className={classes.edit}
            aria-label={we.i18n.get('content-blocks.context-menu.actions.edit')}
            onClick={() => openSettings(block)}
          >
            <Icon name="settings2" />
          </Action>
        )}
        <Action
          className={classes.toggleCard}
          aria-label={we.i18n.get('content-blocks.context-menu.actions.toggle-card')}
          aria-pressed={isOnCard}
          onClick={() => ContentBlockUtil.undoTransact(block, () => ContentBlockVisibility.toggleCard(block))}
        >
          <CardIcon on={isOnCard} height={18} />
        </Action>
        <Action
          className={classes.delete}
          aria-label={we.i18n.get('content-blocks.context-menu.actions.delete')}
          onClick={() => ContentBlockVisibility.removeBlock(block)}
        >
          <Icon name="trash" />
        </Action>
      </Group>
      {(deviceVisibility || badge !== 0) && (
        <Indicators>
          {['none', 'desktop'].includes(deviceVisibility) && (
            <CrossedOut className={classes.noMobile}>
              <VisibilityMobileMark />
            </CrossedOut>
          )}
          {['none', 'mobile'].includes(deviceVisibility) && (
            <CrossedOut className={classes.noDesktop}>
              <VisibilityDesktopMark />
            </CrossedOut>
          )}
          {badge !== 0 && (
            <Indicator className={classes.groups}>
              <Icon name="group" />
              <Badge>{badge}</Badge>
            </Indicator>
          )}
        </Indicators>
      )}
    </Menu>
  );
}

const Menu = styled.div<{ $hasTitle: boolean }>`
  position: absolute;
  z-index: 1000;
  top: ${({ $hasTitle }) => ($hasTitle ? 60 : 0)}px;
  right: 0;
  display: grid;
  gap: 4px;
  color: var(--card);
  font-size: 18px;
  line-height: 1;
  opacity: 0;
  transition: opacity 0.5s;

  :is(:hover, [data-mce-selected]) > &,
  &:focus-within {
    opacity: 1;
  }
`;

/** Not a `div`: undo restores the selection by counting these, and does not restore the menu. */
const Group = styled.span`
  display: grid;
  border-radius: var(--radius-field);
  background: var(--text);
`;

const Indicators = styled(Group)`
  background: var(--text-tertiary);
`;

const Indicator = styled.span`
  position: relative;
  display: grid;
  place-content: center;
  width: 32px;
  height: 32px;
`;

const Action = styled(Indicator).attrs({ as: 'button', type: 'button', tabIndex: -1 })`
  padding: 0;
  border: 0;
  background: none;
  color: inherit;
  font: inherit;
  cursor: pointer;
`;

const CrossedOut = styled(Indicator)`
  &::after {
    position: absolute;
    inset: 15px 3px;
    background: currentColor;
    content: '';
    rotate: -45deg;
  }
`;

const Badge = styled.span`
  position: absolute;
  right: 0;
  bottom: 0;
  width: 16px;
  border-radius: 50%;
  background: var(--card);
  color: var(--text);
  font: 700 10px / 16px var(--font);
  text-align: center;
`;

/** The placeholder of an animation in the editor: its name, and buttons to change and delete it. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { getWidgetSettings } from '../../widgetSettings';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { ContentBlockVisibility } from '../ContentBlockVisibility';
import type { AnimationElement } from './AnimationBlock';

/**
 * Builds fresh DOM for the block and swaps it in for whatever the block held. Nothing is updated
 * in place: picking another type sets the block's `type`, its attribute callback renders again,
 * and title and buttons are made anew. Double click and edit button open the same picker; on
 * mobile the menu is left out and the double click remains.
 */
function createButton(char: string, label: string, onClick: () => void): HTMLElement {
  const attributes = { role: 'button', tabindex: -1, 'aria-label': label };
  const button = createTextEl('div', 'animation-editor-button trovane-icon', char, attributes);
  button.addEventListener('click', onClick);
  return button;
}

export function renderAnimationPlaceholder(block: AnimationElement) {
  const settings = getWidgetSettings();
  // `Object.assign` runs the element's `type` setter, which normalizes the value and writes the
  // attribute. That write is what causes the new rendering.
  const setType = (type: string) =>
    ContentBlockUtil.undoTransact(block, () => Object.assign(block, { type }));
  // Without widget settings a double click does nothing, and the edit button below is not created
  // either.
  const openPicker = () => settings?.openAnimationModal(setType, block.type);
  const title = `${we.i18n.get('editor.toolbar.widgets.animation')} - ${we.i18n.get(`widgets.config.animation.type.${block.type}`)}`;

  const placeholder = domUtil.createEl('div', 'animation-editor');
  domUtil.createEl('div', 'animation-editor-icon', null, null, placeholder).append(createIcon(IconChar.star));
  placeholder.append(createTextEl('div', 'animation-editor-title', title));
  placeholder.addEventListener('dblclick', openPicker);
  if (!App.isMobile) {
    const menu = domUtil.createEl('div', 'animation-editor-menu', null, { role: 'toolbar' }, placeholder);
    if (settings)
      menu.append(
        createButton(IconChar.settings2, we.i18n.get('content-blocks.context-menu.actions.edit'), openPicker),
      );
    const remove = () => ContentBlockVisibility.removeBlock(block);
    menu.append(
      createButton(IconChar.trash, we.i18n.get('content-blocks.context-menu.actions.delete'), remove),
    );
  }
  // Replacing instead of appending keeps a single placeholder, however often the block is
  // rendered.
  block.replaceChildren(placeholder);
}

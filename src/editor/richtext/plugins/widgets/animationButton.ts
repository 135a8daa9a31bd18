/** The animation button, for editors without the add-widget menu: adds or changes an animation. */
import type { Editor } from 'hugerte';
import { AnimationBlockDefinition, type AnimationElement } from '~/content/blocks/animation/AnimationBlock';
import { openAnimationModal } from '../../../widget-settings';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { trackContent } from '../../trackContent';
import { addBlockButton } from '../addBlockButton';
import { getSelectedBlock, insertBlock } from './insertBlock';

/**
 * The element's tag name, which also serves as the CSS selector for finding the block.
 */
const { name } = AnimationBlockDefinition;

/**
 * The callback inserts the block once a type is chosen, at the position that `insertBlock`
 * determines at that moment.
 */
export const addAnimation = (editor: Editor) =>
  openAnimationModal(
    type => insertBlock(editor, editor.dom.createHTML(name, { type }, '')),
    undefined,
    undefined,
    trackContent(editor),
  );

function onAction(editor: Editor) {
  const block = getSelectedBlock(editor)?.closest<AnimationElement>(name);
  // `closest` also accepts the selected block itself. Without an animation there or around it, the
  // button adds a new one.
  if (!block) return void addAnimation(editor);
  void openAnimationModal(
    type => editContent(getField(editor), () => Object.assign(block, { type })),
    block.type,
    undefined,
    trackContent(editor),
  );
}

export function addAnimationButton(editor: Editor) {
  addBlockButton(editor, 'animation', {
    icon: 'animation',
    tooltip: we.i18n.get('editor.toolbar.widgets.animation'),
    selector: name,
    onAction: () => onAction(editor),
  });
}

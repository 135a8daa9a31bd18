/** All that blocks need in order to render. It loads with the first block's view, never at the app's start. */
export { mount, safeUnmount } from '~/foundation/state/dom/mount';
export { BlockContainer, EditorBlockContainer } from './BlockContainer';
export { BlockFrame } from './BlockFrame';
export { BlockEditorFrame } from './editor/BlockEditorFrame';

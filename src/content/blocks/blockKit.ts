/** Modules that every block needs to render. Loaded with the first block's view, not at the app's start. */
export { mount, safeUnmount } from '~/foundation/state/dom/mount';
export { BlockContainer, EditorBlockContainer } from './BlockContainer';
export { BlockFrame } from './BlockFrame';
export { BlockEditorFrame } from './editor/BlockEditorFrame';

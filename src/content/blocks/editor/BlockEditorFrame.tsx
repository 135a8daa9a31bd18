/** A block's frame in the editor, including the context menu if there is no widget around the block. */
import { App } from '~/foundation/app/App';
import { BlockFrame, type BlockFrameProps } from '../BlockFrame';
import type { ContentBlockElement } from '../ContentBlockElement';
import { BlockContextMenu } from './BlockContextMenu';

export const BlockEditorFrame = ({ block, ...frame }: BlockFrameProps & { block: ContentBlockElement }) => (
  <>
    <BlockFrame {...frame} isInEditor />
    {!App.isMobile && !frame.isLegacyWrapped && <BlockContextMenu block={block} />}
  </>
);

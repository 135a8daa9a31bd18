/** The infobox block's settings. */
import { ContentBlockVisibility } from '~/content/blocks/ContentBlockVisibility';
import { getInfoboxInitialValues, toParagraphs } from '~/content/blocks/infobox/infoboxForm';
import { infoboxBlockName, serializeInfobox } from '~/content/blocks/infobox/infoboxMarkup';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { InfoboxConfigDialog, type InfoboxConfigValues } from './InfoboxConfigDialog';

/**
 * Connects the infobox block with the same dialog that the infobox widget uses. Values are read
 * from the block's markup, and the saved values are turned back into attributes and HTML.
 */
const dialog: BlockDialog<InfoboxConfigValues> = {
  blockName: infoboxBlockName,
  Dialog: InfoboxConfigDialog,
  // With an editor, the values come from the element that the visibility clean-up returns; without
  // one, the block is read as it is.
  readValues: (block, editor) =>
    getInfoboxInitialValues(editor ? ContentBlockVisibility.cleanupElementForConfig(block, editor) : block),
  // Only the type becomes an attribute; heading and text are stored in the HTML.
  toBlockContent: ({ type, title, text }) => ({
    attributes: { type },
    html: serializeInfobox({ title, text: toParagraphs(text) }),
  }),
};

/**
 * Binds the description above, so callers pass only the common props.
 */
export const InfoboxBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;

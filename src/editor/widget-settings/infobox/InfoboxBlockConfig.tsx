/** The infobox block's settings. */
import {
  extractInfoboxContent,
  infoboxBlockName,
  normalizeInfoboxType,
  serializeInfobox,
} from '~/content/blocks/infobox/infoboxMarkup';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { InfoboxConfigDialog, type InfoboxConfigValues, toParagraphs } from './InfoboxConfigDialog';

const dialog: BlockDialog<InfoboxConfigValues> = {
  blockName: infoboxBlockName,
  Dialog: InfoboxConfigDialog,
  readValues: block => ({
    type: normalizeInfoboxType(block.getAttribute('type')),
    ...extractInfoboxContent(block, true),
  }),
  toBlockContent: ({ type, title, text }) => ({
    attributes: { type },
    html: serializeInfobox({ title, text: toParagraphs(text) }),
  }),
};

export const InfoboxBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;

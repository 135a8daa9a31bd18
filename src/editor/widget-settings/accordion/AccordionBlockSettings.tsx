/** The accordion block's settings. */
import {
  accordionBlockName,
  parseAccordionPanels,
  serializeAccordionPanels,
} from '~/content/blocks/accordion/accordionPanels';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { AccordionConfigDialog, type AccordionConfigValues } from './AccordionConfigDialog';
import { fromPanelEntries, toPanelEntries } from './panelEntries';

/**
 * Connects the accordion dialog to a content block. The block's panels are parsed and turned into
 * list entries for the form; submitted entries take the opposite way and become the block's HTML.
 * BlockConfig receives this description together with the caller's props.
 */
const dialog: BlockDialog<AccordionConfigValues> = {
  blockName: accordionBlockName,
  Dialog: AccordionConfigDialog,
  readValues: block => ({ panels: toPanelEntries(parseAccordionPanels(block)) }),
  toBlockContent: ({ panels }) => ({ html: serializeAccordionPanels(fromPanelEntries(panels)) }),
};

export const AccordionBlockSettings = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;

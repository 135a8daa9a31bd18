/** The button block's settings. */
import { linkButtonBlockName } from '~/content/blocks/linkButton/LinkButtonBlockUtil';
import { getLinkButtonInitialValues, toButtonHref } from '~/content/blocks/linkButton/linkButtonForm';
import { fromFieldText } from '~/content/toFieldText';
import { sanitize } from '~/ui/util/ui/html';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { ButtonConfigDialog, type ButtonConfigValues } from './ButtonConfigDialog';

/**
 * Connects the button dialog to a link button block. On the way back, the target and the colours
 * become attributes, while the label becomes the block's HTML.
 */
const dialog: BlockDialog<ButtonConfigValues> = {
  blockName: linkButtonBlockName,
  Dialog: ButtonConfigDialog,
  readValues: getLinkButtonInitialValues,
  // The address is entered without its scheme, so toButtonHref needs the type too. The label is
  // sanitised last, after its conversion to markup.
  toBlockContent: ({ label, targetType, targetUrl, bgColor, textColor }) => ({
    attributes: {
      link: toButtonHref(targetType, targetUrl),
      'background-color': bgColor,
      'text-color': textColor,
    },
    html: sanitize(fromFieldText(label)),
  }),
};

export const ButtonBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;

/** The button block's settings. */
import { getLinkButtonProps, linkButtonBlockName } from '~/content/blocks/linkButton/LinkButtonBlockUtil';
import { splitLinkTarget, toLinkHref } from '~/foundation/state/links/linkTarget';
import { decodeHTML, sanitize } from '~/ui/util/ui/html';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import { ButtonConfigDialog, type ButtonConfigValues } from './ButtonConfigDialog';

const dialog: BlockDialog<ButtonConfigValues> = {
  blockName: linkButtonBlockName,
  Dialog: ButtonConfigDialog,
  readValues(block) {
    const { label, backgroundColor, textColor } = getLinkButtonProps(block);
    const target = splitLinkTarget(block.getAttribute('link') ?? '');
    return { ...target, label: decodeHTML(label), bgColor: backgroundColor, textColor };
  },
  toBlockContent: ({ label, targetType, targetUrl, bgColor, textColor }) => ({
    attributes: {
      link: toLinkHref(targetType, targetUrl.trim()),
      'background-color': bgColor,
      'text-color': textColor,
    },
    html: sanitize(label),
  }),
};

export const ButtonBlockConfig = (props: BlockConfigProps) => <BlockConfig {...props} dialog={dialog} />;

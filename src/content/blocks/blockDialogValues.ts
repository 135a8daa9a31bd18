/** The values with which the settings dialogs of the blocks open. A new block has none. */
import { splitLinkTarget } from '~/foundation/state/links/linkTarget';
import { fromDeviceVisibility, parseGroupVisibility } from '../widgets/visibilityValues';
import { parseAccordionPanels } from './accordion/accordionPanels';
import type { ContentBlockElement } from './ContentBlockElement';
import { toFileListFormItems } from './fileList/fileListForm';
import { parseFileListItems } from './fileList/fileListItems';
import { extractInfoboxContent, normalizeInfoboxType } from './infobox/infoboxMarkup';
import { getLinkButtonProps } from './linkButton/LinkButtonBlockUtil';

/** Title and visibility, which all dialogs have, together with the fields that `readOwn` returns. */
export const withCommonValues =
  <Own extends object>(readOwn: (block: ContentBlockElement) => Own) =>
  async (block?: ContentBlockElement | null) => {
    // A new block ends here, before `readOwn` is called, so the readers below can count on having
    // an element.
    if (!block) return {};
    // The common values are spread last and win over a field of the same name from `readOwn`. Own
    // fields are read at once, before the wait for the group visibility.
    return {
      ...readOwn(block),
      widgetTitle: block.widgetTitle,
      ...fromDeviceVisibility(block.deviceVisibility),
      ...(await parseGroupVisibility(block.groupVisibilityOnlyif)),
    };
  };

export const getInfoboxInitialValues = withCommonValues(block => ({
  type: normalizeInfoboxType(block.getAttribute('type')),
  ...extractInfoboxContent(block, true),
}));

export const getAccordionInitialValues = withCommonValues(block => ({ panels: parseAccordionPanels(block) }));

export const getLinkButtonInitialValues = withCommonValues(block => {
  // The default gives `splitLinkTarget` a string even if the button has no link. `backgroundColor`
  // is passed on as `bgColor`.
  const { link = '', label, backgroundColor, textColor } = getLinkButtonProps(block);
  return { label, ...splitLinkTarget(link), bgColor: backgroundColor, textColor };
});

/**
 * Two steps: the block's content is parsed into items, which are then converted into the form's
 * own shape.
 */
export const getFileListInitialValues = withCommonValues(block => ({
  files: toFileListFormItems(parseFileListItems(block)),
}));

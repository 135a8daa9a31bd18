/** Writes a block's settings to the editor's content in a single undo step. */

import type { Editor } from 'hugerte';
import type { ContentBlockElement } from '~/content/blocks/ContentBlockElement';
import { ContentBlockUtil } from '~/content/blocks/ContentBlockUtil';
import { contentBlockConstants } from '~/content/blocks/contentBlockConstants';
import { type Markup, setMarkup } from '~/foundation/app/markup';
import { parseInert } from '~/ui/util/inertHtml';
import { insertBlock, selectBlock } from '../../richtext/plugins/widgets/insertBlock';

export interface BlockContent {
  /** An empty value removes the attribute. Attributes that are not listed are kept. */
  attributes?: Record<string, string | undefined>;
  /** Sanitised markup. */
  html?: Markup;
}

interface CommonSettings {
  widgetTitle?: string;
  deviceVisibility?: string;
  groupVisibility?: string;
}

const common = contentBlockConstants.attributes;

function copyBlock(block: ContentBlockElement) {
  const copy = block.cloneNode(false) as ContentBlockElement;
  copy.unmount();
  return copy;
}

/** `target` is the block to replace, or the tag name of a new block to insert at the caret. */
export function writeBlock(
  editor: Editor,
  target: ContentBlockElement | string,
  { widgetTitle, deviceVisibility, groupVisibility }: CommonSettings,
  { attributes, html }: BlockContent,
) {
  editor.undoManager.transact(() => {
    const isNew = typeof target === 'string';
    const element = isNew ? parseInert('').ownerDocument.createElement(target) : copyBlock(target);
    const all = {
      [common.title]: widgetTitle,
      [common.deviceVisibility]: deviceVisibility,
      [common.groupsOnlyif]: groupVisibility,
      ...attributes,
    };
    for (const [name, value] of Object.entries(all)) ContentBlockUtil.updateAttribute(element, name, value);
    setMarkup(element, html ?? '');
    if (isNew) return insertBlock(editor, element.outerHTML);
    target.replaceWith(element);
    selectBlock(editor, element);
  });
}

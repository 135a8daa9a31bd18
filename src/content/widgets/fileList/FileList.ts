/** The file list widget: a file list block inside a widget's frame. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { parseStored } from '~/ui/util/inertHtml';
import { getFileListInitialValues } from '../../blocks/fileList/fileListForm';
import {
  type FileListItem,
  fileListBlockName,
  parseFileListItems,
  serializeFileListItems,
} from '../../blocks/fileList/fileListItems';
import { BlockWidget } from '../BlockWidget';
import type { WidgetValues } from '../ContentWidget';
import { writeWidgetMarkup } from '../widgetMarkup';

/**
 * Connects the file list block with the widget frame: it creates the block from stored markup, and
 * turns either dialog values or the current wrapper back into markup. Saving and opening the
 * dialog both look up the list through the same helper, so they start from the same element.
 */
const NAME = 'trovane.content.widgets.FileList';

export interface FileListValues extends WidgetValues {
  /** Set by the settings dialog. Otherwise the files are read from the wrapper. */
  files?: FileListItem[];
}

/**
 * Falls back to the whole parsed wrapper if it contains no list block, so callers get an element
 * even for missing markup.
 */
function findList(wrapperHTML = ''): Element {
  const root = parseStored(wrapperHTML);
  return root.querySelector(fileListBlockName) ?? root;
}

export class FileList extends BlockWidget<FileListValues> {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'file-list-wrapper';
  protected readonly widgetClass = 'file-list-widget';

  protected createBlock() {
    const showHeading = this.getSetting('show-heading');
    // A missing setting stays undefined and is thus kept apart from a stored `false`.
    return domUtil.createEl(fileListBlockName, null, this.config.innerHTML, {
      'show-heading': showHeading === undefined ? undefined : showHeading === 'true',
    });
  }

  getCode(values: FileListValues, wrapperHTML?: string) {
    // An empty `files` array counts as a value, so a list emptied in the dialog is saved empty and
    // not read from the wrapper again.
    const html = serializeFileListItems(values.files ?? parseFileListItems(findList(wrapperHTML)));
    // Only an unset `onCard` becomes true; false is kept.
    return writeWidgetMarkup(NAME, { ...values, onCard: values.onCard ?? true }, {}, html);
  }

  protected override getDialogValues(_: FileListValues, wrapperHTML?: string) {
    return getFileListInitialValues(findList(wrapperHTML));
  }
}

zura.setModule(NAME, FileList);

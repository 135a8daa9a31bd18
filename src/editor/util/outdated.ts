/** Detects that somebody else has saved the edited content, and builds the contents of the related dialogs. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Installation, Post } from '~/foundation/server/records';
import { sanitize } from '~/ui/util/ui/html';
import type { DialogItem } from '~/ui/widgets/dialog/Dialog';
import './outdated.css';

/**
 * Compares the update stamps of two states of a post or an installation, and supplies the
 * explanation and the buttons for the dialogs that follow. Both records are read through
 * getDataByContentType, where any content type other than 'post' means the installation. The
 * explanation with the save choice is inserted below the heading once the select dialog has been
 * rendered.
 */
interface Versioned {
  _postID?: string;
  _postData?: Post;
  _installationID?: string;
  _installationData?: Installation;
}

export const getDataByContentType = (contentType: string | undefined, state?: Versioned | null) =>
  (contentType === 'post' ? state?._postData : state?._installationData) ?? null;

export function isOutdatedContent(
  contentType: string | undefined,
  current: Versioned,
  latest?: Versioned | null,
): boolean {
  const id = contentType === 'post' ? current._postID : current._installationID;
  const latestUpdate = getDataByContentType(contentType, latest)?.updated;
  // Without an ID on the current side or a stamp on the latest side there is nothing to compare,
  // and the content counts as up to date.
  if (!id || !latestUpdate) return false;
  const currentUpdate = getDataByContentType(contentType, current)?.updated;
  // A missing current stamp counts as outdated, an equal one does not: 5 against 7 is outdated, 5
  // against 5 is not.
  return !currentUpdate || currentUpdate < latestUpdate;
}

export function outdatedContentDialogContent(isForSave = false): HTMLElement {
  const { createEl } = domUtil;
  const content = createEl('div', isForSave ? 'content' : null);
  createEl('p', null, sanitize(we.i18n.get('editor.outdated.confirm.content.header')), null, content);
  const choices = [
    we.i18n.get('editor.outdated.confirm.content.item.cancel'),
    we.i18n.get('editor.outdated.confirm.content.item.refresh'),
  ];
  // Explains the third button, so it belongs only to the dialog that offers
  // outdatedContentDialogSaveItems.
  if (isForSave) choices.push(we.i18n.get('editor.outdated.confirm.content.item.save'));
  const list = createEl('ul', null, null, null, content);
  for (const choice of choices) createEl('li', null, sanitize(choice), null, list);
  return content;
}

export const outdatedContentDialogSaveItems = (): DialogItem[] => [
  {
    id: 'cancel',
    classes: ['action-cancel', 'neutral', 'light'],
    text: we.i18n.get('editor.outdated.confirm.action.cancel'),
  },
  {
    id: 'refresh',
    classes: ['action-refresh', 'neutral', 'light'],
    text: we.i18n.get('editor.outdated.confirm.action.refresh'),
  },
  { id: 'save', classes: ['action-save'], text: we.i18n.get('editor.outdated.confirm.action.save') },
];

/** Converts a select dialog with the save options to an explanation with a row of buttons. */
export function outdatedContentDialogSavePostRender({ widget }: { widget: HTMLElement }) {
  widget.querySelector('h3')?.after(outdatedContentDialogContent(true));
  widget.querySelector('.ma-list')?.classList.replace('ma-list', 'ma-list-buttons');
}

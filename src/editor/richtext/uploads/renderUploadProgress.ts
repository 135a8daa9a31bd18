/** Renders the spinner, percentage and cancel button of a running upload, in the page or in the editor's frame. */
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { IconChar } from '~/ui/icons/IconChar';
import { createIcon, createTextEl } from '~/ui/util/elements';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { swallow } from '../rules/swallow';
import type { UploadBatch } from './UploadBatch';
import './uploadProgress.css';

/** The caller must remove the returned element when the batch ends. */
export function renderUploadProgress(batch: UploadBatch, parent: Element): HTMLElement {
  // This attribute excludes it from the editor's output and undo steps.
  const wrapper = domUtil.createEl('div', 'loader-wrapper', null, { 'data-mce-bogus': 'all' }, parent);
  const bar = domUtil.createEl('div', 'upload-progress', null, null, wrapper);
  new Spinner({ parent: bar }, { radius: 4, length: 4, useCssAnimations: false });

  const label = we.i18n.get('editor.field.rich-text.plugin.image.uploading');
  const status = createTextEl('span', 'status', label, { role: 'progressbar', 'aria-label': label });
  batch.onProgress = share => {
    const percent = Math.floor(share * 100);
    status.textContent = `${percent} %`;
    status.setAttribute('aria-valuenow', String(percent));
    bar.style.setProperty('--progress', `${percent}%`);
  };

  const cancelLabel = we.i18n.get('editor.field.rich-text.upload.cancel');
  const cancel = domUtil.createEl('button', 'cancel-upload', null, {
    type: 'button',
    title: cancelLabel,
    'aria-label': cancelLabel,
  });
  cancel.append(createIcon(IconChar.cancel));
  cancel.addEventListener('click', () => batch.cancel());
  // Otherwise the editor would insert a line break or space.
  cancel.addEventListener('keydown', event => {
    if (!Accessibility.isTriggerKey(event)) return;
    swallow(event);
    batch.cancel();
  });
  bar.append(status, cancel);
  return wrapper;
}

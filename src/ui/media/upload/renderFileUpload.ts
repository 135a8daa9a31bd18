/** The markup of the upload field. Owners access its elements, and style sheets rely on its class names. */

import { domUtil } from '~/foundation/app/domUtil';
import { IconChar } from '../../icons/IconChar';
import { classNames } from '../../util/classNames';
import { createTextEl } from '../../util/elements';
import { sanitize } from '../../util/ui/html';
import type { CompleteOptions } from './options';
import './fileUpload.css';

/**
 * Builds the field's elements from the completed options and hands them back for FileUpload to
 * wire up. The parts are created inside a container in a fixed order, followed by the owner's
 * custom elements, and the container joins its parent last. No listeners are added here.
 */
const { createEl } = domUtil;

export interface FileUploadElements {
  container: HTMLElement;
  /** The drop zone. */
  input: HTMLElement;
  removeBtn: HTMLElement;
  placeholder: HTMLElement;
  /**
   * Exists only with a progress bar, so callers must check for it.
   */
  videoUploadProgress?: HTMLElement;
  cancelBtn?: HTMLElement;
  /**
   * Absent when showPreview is false.
   */
  preview?: HTMLElement;
}

function renderCancelButton(parent: HTMLElement): HTMLElement {
  const label = we.i18n.get('editor.field.rich-text.upload.cancel');
  const attributes = { type: 'button', title: label, 'aria-label': label };
  return createTextEl('button', 'we-icon cancel-upload', IconChar.cancel, attributes, parent);
}

export function renderFileUpload(options: CompleteOptions, hasProgressBar: boolean): FileUploadElements {
  // The default of 0 makes the drop zone reachable by keyboard.
  const { className, accepts, disabled, tabindex = 0, removeBtnTitle } = options;
  const classes = classNames('file-upload', className, disabled && 'disabled');
  const container = createEl('div', classes);
  // These go on a div, where type, accept and disabled have no native effect. FileUpload tests
  // disabled by presence, so even an empty string closes the field.
  const inputAttributes = {
    type: 'file',
    'aria-label': options.dropZoneA11yText,
    role: 'button',
    tabindex: typeof tabindex === 'number' ? tabindex : null,
    accept: accepts,
    disabled: disabled ? '' : null,
  };
  const removeAttributes = {
    title: removeBtnTitle,
    'aria-label': removeBtnTitle,
    role: 'button',
    tabindex: 0,
  };
  const input = createEl('div', 'input', null, inputAttributes, container);
  const removeBtn = createTextEl('div', 'we-icon remove-image', IconChar.trash, removeAttributes, container);
  // The text may contain markup, so it goes through sanitize before it becomes content.
  const placeholder = createEl('div', 'placeholder', sanitize(options.placeholderText), null, container);
  const videoUploadProgress = hasProgressBar
    ? createEl('div', 'video-upload-progress', null, null, container)
    : undefined;
  // Either reason is enough: a progress bar brings the button along even without canCancel.
  const cancelBtn = hasProgressBar || options.canCancel ? renderCancelButton(container) : undefined;
  const preview =
    options.showPreview !== false
      ? createEl(options.previewType, 'image-preview', null, null, container)
      : undefined;
  // An empty alt marks the picture as decorative for screen readers.
  if (preview instanceof HTMLImageElement) preview.alt = '';
  container.append(...(options.customElements ?? []));
  options.parent?.append(container);
  return { container, input, removeBtn, placeholder, videoUploadProgress, cancelBtn, preview };
}

/** The first section of the group settings: the picture and the title, which administrators can change. */

import { domUtil } from '~/foundation/app/domUtil';
import type { Markup } from '~/foundation/app/markup';
import type { ImageVariants } from '~/foundation/server/records';
import { FileUpload } from '~/ui/media/upload/FileUpload';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { toStoredText } from '~/ui/util/text/plainText';
import { highlight } from '~/ui/util/ui/feedback';
import { getConversationPic } from '~/ui/util/ui/people/pictures';
import { Growl } from '~/ui/widgets/growl/Growl';
import { isSafePicture } from '~/ui/written/pictures';
import { type ConversationEntity, getConversationName } from '../ConversationEntity';
import type { GroupMembers } from './GroupMembers';
import type { PanelHost } from './PanelHost';
import { createSection } from './sections';

/**
 * Draws the picture and the title, and saves either of them with updateGroupMeta. After a success,
 * takeSaved writes the value into the shared conversation object, calls onUpdate and shows a
 * message. The defaultValue of the title field stands for the last saved title, and comparing
 * against it decides whether there is something to save. The upload control exists without admin
 * mode too, but disabled, so the owner must call dispose in both cases.
 */
interface InfoHandlers extends Pick<PanelHost, 'reportError'> {
  onInput(): void;
  onEnter(): void;
  onUpdate(): void;
}

const PICTURE_SIZE = 50;

function getImageURL(image?: ImageVariants) {
  const address = image?.compact?.url ?? image?.original?.url;
  // An address that isSafePicture refuses counts as no picture, so the placeholder is used.
  return address && isSafePicture(address) ? address : undefined;
}

export class InfoSection {
  readonly widget = createSection('information', we.i18n.get('widget.chat.group-settings.info'));
  /** Only set in admin mode. */
  readonly input?: HTMLInputElement;
  private readonly conversation: ConversationEntity;
  private readonly upload: FileUpload;

  constructor(
    { conversation, adminMode }: GroupMembers,
    private readonly handlers: InfoHandlers,
  ) {
    // Set first, because renderPicture and renderInput both read it.
    this.conversation = conversation;
    const box = domUtil.createEl('div', 'item meta-box first last', null, null, this.widget);
    this.upload = this.renderPicture(box, adminMode);
    const group = domUtil.createEl(
      'div',
      classNames('input-group title', !adminMode && 'readonly'),
      null,
      null,
      box,
    );
    if (adminMode) this.input = group.appendChild(this.renderInput());
    else group.append(createTextEl('div', 'input-readonly', getConversationName(conversation)));
  }

  get hasNewTitle() {
    // An exact comparison: with 'Team' saved, 'Team ' counts as new, and typing 'Team' again makes
    // it false. Without a field it is false.
    return !!this.input && this.input.value !== this.input.defaultValue;
  }

  /** Returns undefined if the title is not valid. */
  saveTitle() {
    const typed = this.input?.value ?? '';
    // A title of spaces alone differs from the saved one and so gets this far, but no request is
    // sent for it.
    if (!typed.trim()) {
      highlight(this.input);
      new Growl(we.i18n.get('widget.chat.group-settings.edit.title.error'));
      return undefined;
    }
    const title = toStoredText(typed);
    return we.api
      .updateGroupMeta(this.conversation.id, { title })
      .done(() => {
        // Takes the text as sent, not the present value, so whatever was typed during the request
        // still counts as new.
        if (this.input) this.input.defaultValue = typed;
        this.takeSaved({ title }, we.i18n.get('widget.chat.group-settings.edit.title'));
      })
      .fail(this.handlers.reportError);
  }

  dispose() {
    this.upload.dispose();
  }

  private renderInput() {
    const placeholder = we.i18n.get('widget.chat.group-settings.title.placeholder');
    const input = domUtil.createEl('input', null, null, {
      type: 'text',
      placeholder,
      'aria-label': placeholder,
    });
    // Setting the default also fills a field that nobody has edited, and hasNewTitle starts as
    // false. A conversation without a title of its own starts with an empty field.
    input.defaultValue = getConversationName(this.conversation, { metaTitleAllowed: false, fallback: '' });
    input.addEventListener('input', this.handlers.onInput);
    input.addEventListener('keydown', event => {
      // While an input method is composing, Enter accepts the suggested characters and must not
      // save the title.
      if (event.key === 'Enter' && !event.isComposing) this.handlers.onEnter();
    });
    return input;
  }

  private renderPicture(parent: HTMLElement, adminMode: boolean) {
    const { id, type, settings, meta } = this.conversation;
    const upload = new FileUpload({
      id: 'group-chat-logo',
      parent,
      className: `group-logo ${adminMode ? 'admin' : 'non-admin'}`,
      accepts: 'image/*',
      safePicturesOnly: true,
      resultProperty: 'compact',
      uploadType: 'simple',
      previewSrc: getImageURL(settings?.image),
      previewType: 'figure',
      autoUpdatePreview: false,
      removeBtnTitle: we.i18n.get('widget.chat.group-settings.remove'),
      confirmRemoval: true,
      confirmationTitle: we.i18n.get('widget.chat.group-settings.image.remove.title'),
      confirmationContent: we.i18n.get('widget.chat.group-settings.image.remove.content'),
      returnFullResult: true,
      disabled: !adminMode,
      onUploadDone: result => this.saveImage(result as ImageVariants),
      onRemoveFile: () => this.saveImage(null),
    });
    // A copy without the picture makes getConversationPic draw what belongs in its place. The
    // conversation itself stays unchanged.
    const withoutImage = { id, type, settings: { title: settings?.title }, meta: { title: meta.title } };
    const placeholder = getConversationPic(withoutImage, PICTURE_SIZE);
    placeholder.classList.add('placeholder');
    upload.elements.placeholder.replaceWith(placeholder);
    // The reference has to follow the replaced element, or the upload control would go on working
    // with a node that is no longer in the document.
    upload.elements.placeholder = placeholder;
    upload.elements.input.hidden = !adminMode;
    return upload;
  }

  /** Always updates the preview to the stored picture, also after a failed removal. */
  private saveImage(image: ImageVariants | null) {
    // A null picture asks the backend to remove it and is stored here as undefined. The preview
    // reads the settings, so takeSaved has to store a new picture there first.
    we.api
      .updateGroupMeta(this.conversation.id, { image })
      .done(() =>
        this.takeSaved({ image: image ?? undefined }, we.i18n.get('widget.chat.group-settings.edit.image')),
      )
      .fail(this.handlers.reportError)
      .always(() => this.upload.updatePreview(getImageURL(this.conversation.settings?.image)));
  }

  private takeSaved(change: ConversationEntity['meta'], message: Markup) {
    const { conversation } = this;
    // Only the given key changes: a new title leaves the picture alone. Settings and meta both
    // hold these values and are kept equal.
    conversation.settings = { ...conversation.settings, ...change };
    conversation.meta = { ...conversation.meta, ...change };
    this.handlers.onUpdate();
    new Growl(message, { type: 'success' });
  }
}

/**
 * The picture on a profile. It opens in the photo viewer; on the user's own profile it can be uploaded, cropped and
 * removed.
 */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { GrowlType } from '~/foundation/app/growlStore';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { type FileHandle, UploadMethod } from '~/foundation/runtime/FileHandle';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import type { User } from '~/foundation/server/records';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { ProfileApi } from '~/foundation/server/rest/ProfileApi';
import { createTextEl } from '~/ui/util/elements';
import textUtil from '~/ui/util/text';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { blur, eventWasPressEnter } from '~/ui/util/ui/focus';
import { getUserPic } from '~/ui/util/ui/people';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';
import { Growl } from '~/ui/widgets/growl/Growl';
import { Spinner } from '~/ui/widgets/spinner/Spinner';
import { isSafePicture, isSafePictureFile } from '~/ui/written/pictures';
import { cropAvatar } from './cropAvatar';
import { viewAvatar } from './viewAvatar';

/**
 * Draws the picture and turns a click or key press into the viewer or, if editable, a menu of
 * actions. Upload, crop and removal all end in `onSaved`, which fetches the current user record,
 * draws the picture again and tells the owner through `onChange`. The menu stays open during an
 * upload or a removal, so that after a failure the user can try again from there. `isUploading`
 * therefore guards both the opening of the menu and the choice of an action.
 */
const SIZE = 100;
/** In ms. Lets a dialog close before the next one opens. */
const DIALOG_DELAY = 100;
/**
 * In menu order. Each ID is also the end of a translation key and the value the menu callback
 * receives. That callback treats any ID it does not check for as "crop", so a new one needs its
 * own branch.
 */
const ACTIONS = ['show', 'crop', 'remove', 'change'];

const profileApi = new ProfileApi();

export class ProfilePicture {
  readonly element = domUtil.createEl('div', 'input-group user-pic-wrapper', null, {
    tabindex: 0,
    role: 'button',
  });
  /**
   * Set and reset only by `upload`.
   */
  private isUploading = false;

  constructor(
    private user: User,
    isEditable: boolean,
    private readonly onChange: () => void,
  ) {
    const { element } = this;
    // Runs before the edit link is appended, and `renderPicture` prepends, so the picture comes
    // first both now and after later redraws.
    this.renderPicture();
    if (isEditable) {
      element.classList.add('clickable', 'has-actions');
      element.title = we.i18n.get('profile.info.picture.change');
      element.append(createTextEl('a', 'edit-link', we.i18n.get('profile.info.picture.edit')));
    } else element.setAttribute('aria-label', we.i18n.get('profile.avatar.action.show'));
    const activate = (event: Event) => {
      if (eventWasPressEnter(event)) return;
      event.preventDefault();
      if (isEditable) this._onProfilePicOperation();
      else this._onOpenImage();
    };
    element.addEventListener('click', activate);
    element.addEventListener('keypress', activate);
  }

  /**
   * One acceptable address is enough: with no original but a usable thumb, this is true. Without a
   * profile or an avatar it is false.
   */
  private get hasPicture(): boolean {
    const { original, thumb } = this.user.profile?.avatar ?? {};
    return [original, thumb].some(variant => variant?.url && isSafePicture(variant.url));
  }

  private renderPicture() {
    // Old pictures go first, or each saved change would add another one.
    for (const picture of this.element.querySelectorAll('.user-pic')) picture.remove();
    this.element.prepend(getUserPic(this.user, SIZE));
    this.element.classList.toggle('no-avatar', !this.hasPicture);
  }

  /**
   * An arrow function, because it is handed to `cropAvatar` as a bare callback and needs its
   * `this`. If nobody is signed in any more, the former record stays.
   */
  private readonly onSaved = () => {
    this.user = we.authMgr.getUser() ?? this.user;
    this.renderPicture();
    this.onChange();
  };

  private _onOpenImage() {
    viewAvatar(this.user).catch(reportLoadFailure);
  }

  private _onCropImage() {
    cropAvatar(this.onSaved).catch(reportLoadFailure);
  }

  private _onProfilePicOperation() {
    if (!this.user.profile || this.isUploading) return;
    // Without a picture there is nothing to show, crop or remove, so the file selection opens
    // directly.
    if (!this.hasPicture) return this._uploadImage(this.element);
    const items = ACTIONS.map(id => ({ id, text: we.i18n.getMarkup(`profile.avatar.action.${id}`) }));
    const menu: Dialog = new Dialog(
      { type: 'select', cssClass: 'user-pic-actions', autoHide: false, items, ariaLabel: this.element.title },
      (event, action) => {
        // The menu is still visible while a new picture is uploaded, and further choices must have
        // no effect then.
        if (this.isUploading) return;
        if (action === 'remove') return this.confirmRemoval(menu);
        if (action === 'change')
          return this._uploadImage(event?.target instanceof Element ? event.target : this.element, menu);
        // Viewer and crop tool replace the menu, so it is closed first and they follow after the
        // delay. The other two actions keep it open beneath them.
        menu.hide();
        setTimeout(() => (action === 'show' ? this._onOpenImage() : this._onCropImage()), DIALOG_DELAY);
      },
      () => menu.hide(),
    );
  }

  /**
   * Opens above the menu. Both dialogs close only after a successful removal; after a failure the
   * confirmation stays, with its button usable again.
   */
  private confirmRemoval(menu: Dialog) {
    const okButtonText = we.i18n.get('profile.avatar.action.remove.warning.ok');
    const confirmation: Dialog = new Dialog(
      {
        type: 'confirm',
        headline: we.i18n.get('profile.avatar.action.remove.warning.title'),
        content: we.i18n.get('profile.avatar.action.remove.warning.content'),
        cancelButtonText: we.i18n.get('profile.avatar.action.remove.warning.cancel'),
        okButtonText,
        okButtonClass: 'negative',
        autoHide: false,
      },
      () => {
        const button = confirmation.widget.querySelector<HTMLElement>('.ok-button');
        setBtnLoading(button, true, `${okButtonText} ...`, true);
        keepOpenWhile(we.api.updateUser(this.user.id, { profile: { avatar: null } }), confirmation)
          .always(() => setBtnLoading(button, false))
          .done(() => {
            // Must come before the check of `hasPicture` below, which reads the record replaced
            // here.
            this.onSaved();
            setTimeout(() => {
              if (!this.hasPicture) confirmation.hide();
              menu.hide();
            }, DIALOG_DELAY);
          })
          .fail(defaultOnError);
      },
      () => confirmation.hide(),
    );
  }

  /**
   * Type and size are checked before anything is sent, and each failed check ends with a message.
   */
  private _uploadImage(busyElement: Element, menu?: Dialog) {
    if (!domUtil.supportsAjaxUpload) return;
    if (App.isTouchDevice) blur();
    getRuntimeAdapter().requestFile({ type: 'image' }, async file => {
      if (!isSafePictureFile(file)) return defaultOnError(we.i18n.get('error.FileUpload.wrong-type'));
      const limit = textUtil.getMaxFileUploadSize();
      // A file of unknown size counts as 0 and passes. A size equal to the limit passes too.
      if ((file.fileSize() ?? 0) > limit)
        return defaultOnError(we.i18n.getMarkup('error.FileUpload.too-big', textUtil.formatBytes(limit)));
      // On false, `upload` has already shown the error, and the menu stays open.
      if (!(await this.upload(file, busyElement))) return;
      this.onSaved();
      new Growl(we.i18n.get('profile.info.done'), { type: GrowlType.Success });
      menu?.hide();
      // The user may have left the profile during the upload.
      if (this.element.isConnected) this._onCropImage();
    });
  }

  /** Resolves to whether the picture was saved. */
  private async upload(file: FileHandle, busyElement: Element): Promise<boolean> {
    const spinner = new Spinner({ parent: busyElement });
    // Keeps the flag and the look of the element in step, so that neither can be left behind
    // alone.
    const setBusy = (isBusy: boolean) => {
      this.isUploading = isBusy;
      busyElement.classList.toggle('loading', isBusy);
      busyElement.toggleAttribute('disabled', isBusy);
    };
    setBusy(true);
    try {
      file.setUploadMethod(UploadMethod.multiPart('avatar'));
      await profileApi.uploadAvatar(file);
      return true;
    } catch (error) {
      // A failure is reported here and becomes false, so the caller needs no error handling of its
      // own.
      defaultOnError(toErrorRecord(error));
      return false;
    } finally {
      // Runs on success and failure alike, and before the caller continues. `isUploading` is thus
      // false again when the crop tool opens.
      spinner.wrapper.remove();
      setBusy(false);
    }
  }
}

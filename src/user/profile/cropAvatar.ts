/** Lets users choose the visible square of their picture, and saves it. */
import { App } from '~/foundation/app/App';
import { GrowlType } from '~/foundation/app/growlStore';
import { type CropData, readCropArea } from '~/ui/media/crop/cropData';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { getImageBaseURL, resizeImage } from '~/ui/util/ui/images';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { Growl } from '~/ui/widgets/growl/Growl';

/**
 * Opens a crop tool on the full picture, starting from the section shown at present, and saves the
 * new section as two picture addresses. Mobile devices get a `CropView`, others a `Cropbox` inside
 * a dialog; each is imported only when needed. This type covers what both have in common, so that
 * `saveCrop` can close either one or make its button usable again.
 */
interface CropTool {
  widget?: HTMLElement;
  hide(): void;
}

const getOkButton = ({ widget }: CropTool) => widget?.querySelector<HTMLElement>('.ok-button');

/**
 * Sends addresses with the crop and size in them, not image data. Only the 48 and 200 pixel
 * variants are set; the original is not part of the request. After a failure the tool stays open
 * with the chosen section.
 */
function saveCrop({ src }: CropData, tool: CropTool, onSaved: () => void) {
  const variant = (size: number) => ({ url: resizeImage(src, { cMode: 'fill', width: size, height: size }) });
  we.api
    .updateUser('me', { avatar: { icon: variant(48), thumb: variant(200) } })
    .done(() => {
      new Growl(we.i18n.get('profile.info.done'), { type: GrowlType.Success });
      tool.hide();
      onSaved();
    })
    .fail(error => {
      defaultOnError(error);
      setBtnLoading(getOkButton(tool), false);
    });
}

/** Rejects if the crop tool cannot be loaded. */
export async function cropAvatar(onSaved: () => void) {
  const avatar = we.authMgr.getUser()?.profile.avatar;
  // The thumb and the icon come first because `saveCrop` writes the section into them. The
  // original is the last resort.
  const reference = avatar?.thumb?.url ?? avatar?.icon?.url ?? avatar?.original?.url;
  if (!reference) return;
  const src = getImageBaseURL(reference);
  const cropArea = readCropArea(reference);

  if (App.isMobile) {
    const { CropView } = await import('~/ui/media/crop/CropView');
    const { width, height } = avatar?.original ?? {};
    const onDone = (crop: CropData, view: CropTool) => saveCrop(crop, view, onSaved);
    new CropView({ type: 'circle', ratio: 1, src, width, height, cropArea, onDone });
    return;
  }

  const { Cropbox } = await import('~/ui/media/crop/Cropbox');
  const cropbox = new Cropbox(src, {
    ratio: 1,
    standardRatio: 1,
    allowRatioSwitch: false,
    // Refers to the dialog declared below, so it must not run before that exists.
    onImageLoaded: () => dialog.recalcPos(),
    ...cropArea,
  });
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      cssClass: 'crop',
      headline: we.i18n.get('CropView.title'),
      content: cropbox.getWidget(),
      cancelButtonText: we.i18n.get('cancel'),
      okButtonText: we.i18n.get('save'),
      autoHide: false,
      // Tied to hiding, so the crop box is released after saving and cancelling alike.
      onHide: () => cropbox.dispose(),
    },
    () => {
      const crop = cropbox.getCropData();
      // Without crop data there is nothing to save, and the dialog just closes.
      if (!crop) dialog.hide();
      else if (setBtnLoading(getOkButton(dialog), true, we.i18n.get('save.loading'), true))
        saveCrop(crop, dialog, onSaved);
    },
    () => dialog.hide(),
  );
}

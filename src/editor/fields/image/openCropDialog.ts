/** The dialog in which a post's image is cropped on a desktop. */
import { Cropbox } from '~/ui/media/crop/Cropbox';
import { readCropArea } from '~/ui/media/crop/cropData';
import { Dialog } from '~/ui/widgets/dialog/Dialog';
import { ratios } from '../../constants';
import type { EditorImageValue } from '../../FormContents';
import { getCurrentCut, isCutTo16to9, withCrop } from './imageVariants';

/**
 * Opens with the cut that the image has now: its ratio sets the starting mode, and its area is
 * read from the URL of the cut.
 */
export function openCropDialog(image: EditorImageValue, onSave: (cropped: EditorImageValue) => void): Dialog {
  const cropbox = new Cropbox(image.original?.url, {
    ratio: isCutTo16to9(image) ? ratios.hw : 'free',
    standardRatio: ratios.hw,
    allowRatioSwitch: true,
    // `dialog` is assigned only below, so this callback must not run before the constructor has
    // returned.
    onImageLoaded: () => dialog.recalcPos(),
    ...readCropArea(getCurrentCut(image)?.url ?? ''),
  });
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      cssClass: 'crop',
      headline: we.i18n.get('editor.field.upload.crop'),
      content: cropbox.getWidget(),
      cancelButtonText: we.i18n.get('editor.action.cancel'),
      okButtonText: we.i18n.get('editor.action.save'),
      autoHide: false,
      onHide: () => cropbox.dispose(),
    },
    () => {
      // The crop must be read before hiding, because `onHide` disposes of the cropbox. With
      // `autoHide` off, this handler has to close the dialog itself; without crop data it closes
      // without saving.
      const crop = cropbox.getCropData();
      if (crop) onSave(withCrop(image, crop));
      dialog.hide();
    },
  );
  return dialog;
}

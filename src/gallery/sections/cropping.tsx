/** The gallery's crop tools. The full-screen view opens with the result of the previous crop. */
import { useState } from 'react';
import { App } from '~/foundation/app/App';
import { Cropbox } from '~/ui/media/crop/Cropbox';
import { CropView } from '~/ui/media/crop/CropView';
import { readCropArea } from '~/ui/media/crop/cropData';
import { Button } from '~/ui/widgets/controls/Button';
import { Column, Example, MarkupExample } from '../Example';
import type { GallerySection } from '../GallerySection';

/**
 * A function and not a constant, so the media host is read when a crop tool needs the photo and
 * not when the module loads.
 */
const getPhoto = () => `${App.secureCdnURL}/media/image/upload/v1/photos/harbour.jpg`;

/**
 * Defined outside the components so that its identity never changes. `MarkupExample` would
 * otherwise build a new crop box, and lose the current crop, at every redraw.
 */
function showCropbox(target: HTMLElement) {
  const cropbox = new Cropbox(getPhoto(), { ratio: 1, standardRatio: 1, allowRatioSwitch: true });
  target.replaceChildren(cropbox.getWidget());
}

function CropViewExample() {
  // The source of the last cropped picture, empty before the first crop. It feeds both the preview
  // and the area with which the view opens next.
  const [result, setResult] = useState('');
  const open = () =>
    new CropView({
      type: 'circle',
      ratio: 1,
      src: getPhoto(),
      width: 1600,
      height: 1280,
      cropArea: readCropArea(result),
      // Storing the source redraws the preview, and the view is then closed from here.
      onDone: ({ src }, view) => {
        setResult(src);
        view.hide();
      },
    });
  return (
    <Column>
      <Button text="Crop in full screen" onClick={open} />
      {result && <img src={result} alt="The cropped section" width={160} height={160} />}
    </Column>
  );
}

export const cropping: GallerySection = {
  title: 'Cropping',
  render: () => (
    <>
      <Example title="Crop view for phones">
        <CropViewExample />
      </Example>
      <Example title="Crop box for desktops">
        <MarkupExample build={showCropbox} />
      </Example>
    </>
  ),
};

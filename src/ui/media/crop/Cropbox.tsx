/** The crop tool for desktops: an element for a dialog, in which the user selects the part of an image to keep. */
import { domUtil } from '~/foundation/app/domUtil';
import { zura } from '~/foundation/app/zura';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { type CropData, toCropData } from './cropData';
import { ResizableFrame, type ResizableFrameOptions } from './ResizableFrame';
import './crop.css';

type CropboxOptions = ResizableFrameOptions;

export class Cropbox {
  private readonly widget = domUtil.createEl('div', 'cropbox');
  private cropData?: CropData;

  constructor(src: string | null | undefined, options: CropboxOptions = {}) {
    if (!src) return;
    mount(
      this.widget,
      <ResizableFrame
        {...options}
        src={src}
        onChange={(area, image) => {
          this.cropData = toCropData(src, area, image);
        }}
      />,
    );
  }

  getWidget(): HTMLElement {
    return this.widget;
  }

  /** Undefined until the image has loaded. */
  getCropData(): CropData | undefined {
    return this.cropData;
  }

  dispose() {
    unmount(this.widget);
  }
}

declare global {
  interface WeUiWidget {
    Cropbox?: typeof Cropbox;
  }
}
zura.deploy('we.ui.widget.Cropbox', () => Cropbox);

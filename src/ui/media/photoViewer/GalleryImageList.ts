/** The pictures of some content, in order. Opens the gallery at any of them. */
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import type { GalleryImage } from './GalleryImage';

export class GalleryImageList {
  imagesBySrc = new Map<string, GalleryImage>();

  constructor(public imageData: GalleryImage[] = []) {
    this.indexImageData();
  }

  addImage = (image: GalleryImage) => this.replaceImages([...this.imageData, image]);

  removeImage = (src: string) => this.replaceImages(this.imageData.filter(image => image.src !== src));

  /** Replaces the picture with the same source, or appends it. */
  updateImage = (image: GalleryImage) => {
    if (!this.imagesBySrc.has(image.src)) return this.addImage(image);
    this.replaceImages(this.imageData.map(former => (former.src === image.src ? image : former)));
  };

  cleanCache = () => this.replaceImages([]);

  indexImageData = () => {
    this.imagesBySrc = new Map(this.imageData.map(image => [image.src, image]));
  };

  /** Shows nothing if the picture is not in the list, for example because it could not be loaded. */
  show = async (src?: string | null) => {
    const index = src ? this.imageData.findLastIndex(image => image.src === src) : 0;
    if (index >= 0) await NativeBridge.openGallery(this.imageData, index);
  };

  private replaceImages(images: GalleryImage[]) {
    this.imageData = images;
    this.indexImageData();
  }
}

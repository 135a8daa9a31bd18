/** A drop zone for a single image, which is uploaded immediately and gets a centred crop. */
import { useState } from 'react';
import { useDropzone } from 'react-dropzone';
import { boolean } from 'yup';
import type { ImageCrop } from '~/content/widgets/imageCrop';
import { defaultOnError } from '~/ui/util/ui/feedback';
import { getCropInfo, loadImageSize } from './cropInfo';

interface ImageUploadOptions {
  aspectRatio: number;
  /** Stored in the form, so that OK can wait for the upload. */
  onUploading(isUploading: true | undefined): void;
  onUploaded(url: string, cropInfo: ImageCrop): void;
}

export const createUploadingSchema = () =>
  boolean().notOneOf([true], we.i18n.get('widgets.config.file-item.upload-pending'));

async function uploadFile(file: File): Promise<string> {
  const form = new FormData();
  form.append('file', file);
  return (await we.api.uploadMedia(form, null, { type: 'image' })).resourceInfo.url;
}

export function useImageUpload({ aspectRatio, onUploading, onUploaded }: ImageUploadOptions) {
  const [isRejected, setIsRejected] = useState(false);

  async function upload(file: File) {
    onUploading(true);
    try {
      const url = await uploadFile(file);
      onUploaded(url, getCropInfo(await loadImageSize(url), aspectRatio));
    } catch (error) {
      // The message of a plain `Error` is not intended for users.
      defaultOnError(error instanceof Error ? { type: 'unknown-error' } : (error as { type?: string }));
    }
    onUploading(undefined);
  }

  const dropzone = useDropzone({
    accept: { 'image/*': [] },
    onFileDialogOpen: () => setIsRejected(false),
    onDrop([file]) {
      setIsRejected(!file);
      if (file) void upload(file);
    },
  });
  // If several images are dropped, the first one is used; the file picker allows only one.
  const getInputProps: typeof dropzone.getInputProps = props => ({
    ...dropzone.getInputProps(props),
    multiple: false,
  });
  return { ...dropzone, getInputProps, isRejected };
}

/** A drop zone for a single image, which is uploaded immediately and gets a centred crop. */
import { useRef, useState } from 'react';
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

async function uploadFile(file: File, signal: AbortSignal): Promise<string> {
  const form = new FormData();
  form.append('file', file);
  const call = we.api.uploadMedia(form, null, { type: 'image' });
  signal.addEventListener('abort', () => we.api.abortCall(call));
  return (await call).resourceInfo.url;
}

export function useImageUpload({ aspectRatio, onUploading, onUploaded }: ImageUploadOptions) {
  const [isRejected, setIsRejected] = useState(false);
  const aborter = useRef<AbortController>(undefined);

  async function upload(file: File) {
    aborter.current = new AbortController();
    const { signal } = aborter.current;
    onUploading(true);
    try {
      const url = await uploadFile(file, signal);
      const cropInfo = getCropInfo(await loadImageSize(url), aspectRatio);
      if (!signal.aborted) onUploaded(url, cropInfo);
    } catch (error) {
      // The message of a plain `Error` is not intended for users.
      const failure = error instanceof Error ? { type: 'unknown-error' } : (error as { type?: string });
      if (!signal.aborted) defaultOnError(failure);
    }
    if (!signal.aborted) onUploading(undefined);
  }

  const cancelUpload = () => {
    aborter.current?.abort();
    onUploading(undefined);
  };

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
  return { ...dropzone, getInputProps, isRejected, cancelUpload };
}

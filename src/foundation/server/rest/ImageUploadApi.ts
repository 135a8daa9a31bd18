/** Uploads a picture for a purpose and returns it in the sizes that the purpose needs. */
import type { FileHandle } from '../../runtime/FileHandle';
import type { ImageVariants } from '../records';
import { BaseApi } from './BaseApi';
import { toErrorRecord } from './errorRecord';
import type { UploadProgress } from './uploadInChunks';

export type ImagePurpose = 'simple' | 'comment' | 'article';

export class ImageUploadApi extends BaseApi {
  private static instance?: ImageUploadApi;

  constructor() {
    super({ pathPrefix: '/api/media/images' });
  }

  static getInstance(): ImageUploadApi {
    return (ImageUploadApi.instance ??= new ImageUploadApi());
  }

  /** Rejects with the error record from which the upload messages are made. */
  async uploadImage(
    purpose: ImagePurpose,
    file: FileHandle,
    signal?: AbortSignal,
    onUploadProgress?: (progress: UploadProgress) => void,
  ): Promise<ImageVariants> {
    try {
      return await this.post<ImageVariants>({
        queryParams: { purpose },
        body: file,
        signal,
        onUploadProgress,
      });
    } catch (error) {
      throw toErrorRecord(error);
    }
  }
}

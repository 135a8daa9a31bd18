/** Uploads, and the tokens for secured files. */
import { nanoid } from 'nanoid';
import type { HostedVideoConfig, HostedVideoUpload, MediaToken } from '../../src/foundation/server/records';
import { VIDEO_URL } from '../data/markup';
import type { Api } from '../http/api';
import { invalidParameter, notFound, numbered } from '../http/errors';
import { HERE } from '../http/links';
import { imageVariants, UPLOAD_SIZES } from '../media/pictures';
import { readUpload, storeUpload } from '../media/uploads';

export function mediaRoutes(api: Api) {
  api.user('POST', '/api/media', async ({ state, request }) =>
    storeUpload(state, await readUpload(request, 'file')),
  );

  api.user('POST', '/api/media/images', async call => {
    // Without a `purpose`, the sizes for `simple` apply. An unknown purpose is refused before the
    // upload is read, so nothing is stored for it.
    const sizes = UPLOAD_SIZES[call.query('purpose') ?? 'simple'];
    if (!sizes) throw invalidParameter('purpose');
    const upload = await readUpload(call.request, 'file');
    // `kind` comes after the spread, so the file is stored as an image whatever kind the upload
    // had.
    const { resourceInfo } = await storeUpload(call.state, { ...upload, kind: 'image' });
    // If the stored file has no known dimensions, 1 by 1 stands in, so that the variants are
    // computed from numbers.
    const { url, width = 1, height = 1 } = resourceInfo;
    return imageVariants(url, { width, height }, sizes);
  });

  // Each call creates a new random token of 24 characters. It is not kept in the state here.
  api.user('POST', '/api/media/tokens', (): MediaToken => ({ token: nanoid(24), lifetime: 600 }));

  hostedVideoRoutes(api);
}

/** A fake of the external video platform. It accepts uploads, but always returns the same demo video. */
function hostedVideoRoutes(api: Api) {
  // The flag is read from the settings on each request, so switching it takes effect at once for
  // both the configuration and the upload.
  const isOn = (flags: string[]) => flags.includes('moving_image');

  api.user(
    'GET',
    '/api/movingimage/config',
    ({ state }): HostedVideoConfig => ({
      uploadEnabled: isOn(state.settings.flags),
    }),
  );
  api.user('GET', '/api/movingimage/tokens/:videoId', () => ({ token: nanoid(24) }));
  api.user('POST', '/api/movingimage/upload', (call): HostedVideoUpload => {
    if (!isOn(call.state.settings.flags)) throw notFound('video platform');
    // Called just for its check that a file name was sent. The value is needed again only in the
    // last step, which asks for it anew.
    call.required('fileName');
    const uploadId = nanoid(16);
    // The ID links the three steps: it is part of the address that receives the pieces below, and
    // of the address that finishes the upload.
    return { uploadId, uploadUrl: `${HERE}/demo/hosted-video/${uploadId}` };
  });
  api.open('POST', '/demo/hosted-video/:uploadId', async ({ request }) => {
    // The size is known only after the whole body has been read. A piece of exactly 2,097,152
    // bytes passes, and one byte more gives status 413 with both numbers in the error.
    const supplied = (await request.arrayBuffer()).byteLength;
    const limit = 2 * 1024 * 1024;
    if (supplied > limit) throw numbered(413, 4130071, 'The piece is too large.', { limit, supplied });
  });
  // Finishes the upload. The ID in the path becomes part of the `publicID`, so `abc` gives
  // `movingimage:abc`, while the video's address and dimensions are constants.
  api.user('POST', '/api/movingimage/upload/:uploadId', call => ({
    publicID: `movingimage:${call.param('uploadId')}`,
    label: call.required('fileName'),
    resourceInfo: { type: 'video', url: VIDEO_URL, width: 640, height: 360, duration: 6, format: 'webm' },
  }));
}

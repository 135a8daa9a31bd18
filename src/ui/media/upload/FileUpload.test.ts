// @vitest-environment jsdom
import '~/start/legacyGlobals';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { setRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { WebFileHandle } from '~/foundation/runtime/web/WebFileHandle';
import { ImageUploadApi } from '~/foundation/server/rest/ImageUploadApi';
import { MovingImageApi } from '~/foundation/server/rest/MovingImageApi';
import { FileUpload, type FileUploadOptions } from './FileUpload';

/**
 * Tests `FileUpload` through its public methods and elements, with the upload requests replaced,
 * so nothing is sent. Files enter by `uploadFile`, by a drop or by a click on the field; the tests
 * then look at the callbacks, the class names of the container and the message on the page.
 * `beforeEach` renews the page, the texts and the default result, so a test may replace the result
 * for itself.
 */
const result = { original: { url: '/a.png' }, compact: { url: '/c.png' } };
const trackFileUpload = vi.fn();
/**
 * Replaced on the prototype, so it applies to whichever instance the field uses.
 */
const uploadImage = vi.spyOn(ImageUploadApi.prototype, 'uploadImage');

/**
 * The size is only claimed, so a large file needs no memory: the blob itself holds a single byte.
 */
const file = (type: string, size = 1) => {
  const handle = new WebFileHandle(new Blob(['x'], { type }), 'a');
  handle.fileSize = () => size;
  return handle;
};
/** The phone shell's handles throw for types that the app does not accept. */
const unsupported = Object.assign(file(''), {
  mimeType: () => {
    throw new Error('not supported');
  },
});
const getMessage = () => document.querySelector('.growl-text')?.textContent;

beforeEach(() => {
  // Removes messages and dialogs of the previous test, which `getMessage` would otherwise find.
  document.body.replaceChildren();
  // Joins key and value, so that a check can see both: the text for a file that is too big ends in
  // the limit, `25.0 MB`.
  const get = (key: string, value = '') => `${key} ${value}`.trim();
  const i18n = { get, getMarkup: get, getErrorMarkup: ({ type = '' }) => type };
  Object.assign(we, { i18n, api: { trackFileUpload } });
  // jsdom does not implement scrolling.
  window.scrollTo = vi.fn() as never;
  trackFileUpload.mockClear();
  // The reset also drops a result that a test has set, so the default has to be given again.
  uploadImage.mockReset().mockResolvedValue(result as never);
});

// 30e6 bytes are over the limit of 25 MB, whether a megabyte is counted as 1000² or 1024² bytes. A
// file whose type is empty is accepted despite `accepts`, while one whose handle throws is refused
// as the wrong type.
test.each<[string, FileUploadOptions, WebFileHandle, string | undefined]>([
  ['too big', {}, file('image/png', 30e6), 'error.FileUpload.too-big 25.0 MB'],
  ['too big, without a size check', { checkFileSize: false }, file('image/png', 30e6), undefined],
  ['of another type', { accepts: 'image/*' }, file('application/pdf'), 'error.FileUpload.wrong-type'],
  ['not supported by the phone', { accepts: 'image/*' }, unsupported, 'error.FileUpload.wrong-type'],
  ['of unknown type', { accepts: 'image/*' }, file(''), undefined],
])('a file that is %s', async (_name, options, handle, message) => {
  const field = new FileUpload({ id: 'test', ...options });
  await field.uploadFile(handle, 'drop');
  // The field has to be usable again whether the file was accepted or refused.
  expect(field.elements.input.hasAttribute('disabled')).toBe(false);
  // Refused files are not tracked. For the others the call holds the way of choosing, the number
  // of files and the field's id.
  expect(trackFileUpload.mock.calls).toEqual(message ? [] : [['drop', 1, 'test']]);
  expect(uploadImage).toHaveBeenCalledTimes(message ? 0 : 1);
  // The message may appear after `uploadFile` has ended, so the test waits for it.
  if (message) await vi.waitFor(() => expect(getMessage()).toBe(message));
});

describe('uploaded file', () => {
  // `resultProperty` chooses the version whose address is returned and previewed. With
  // `returnFullResult` the callback gets the whole result, but the preview still shows the chosen
  // version.
  test.each<[FileUploadOptions, unknown, string]>([
    [{}, '/a.png', '/a.png'],
    [{ resultProperty: 'compact' }, '/c.png', '/c.png'],
    [{ resultProperty: 'compact', returnFullResult: true }, result, '/c.png'],
  ])('is returned and previewed with the options %j', async (options, value, preview) => {
    const onUploadDone = vi.fn();
    const field = new FileUpload({ ...options, onUploadDone });
    await field.uploadFile(file('image/png'), 'click');
    expect(onUploadDone).toHaveBeenCalledWith(value);
    expect(field.elements.preview?.getAttribute('src')).toBe(preview);
  });

  test('is kept until the user confirms its removal', () => {
    const onRemoveFile = vi.fn();
    const field = new FileUpload({ confirmRemoval: true, onRemoveFile });
    // Gives the field a file without an upload.
    field.setValue(result as never);
    const answer = (button: string) => {
      field.elements.removeBtn.click();
      // Only the dialog that is open is answered, since the first one may still be in the page.
      document.querySelector<HTMLElement>(`.dialog.open ${button}`)?.click();
    };
    answer('.cancel-button');
    expect([field.getValue(), field.elements.container.className]).toEqual([result, 'file-upload has-file']);
    answer('.ok-button');
    expect([field.getValue(), field.elements.container.className]).toEqual([null, 'file-upload']);
    // Called for the confirmed removal but not for the cancelled one.
    expect(onRemoveFile).toHaveBeenCalledOnce();
  });
});

test("an error in the caller's callback is not reported as a failed upload", async () => {
  const onUploadDone = () => {
    throw new Error('Mistake');
  };
  const field = new FileUpload({ onUploadDone });
  // The error reaches the caller of `uploadFile`. The upload itself has succeeded, so no message
  // appears and the file stays in the field.
  await expect(field.uploadFile(file('image/png'), 'click')).rejects.toThrow('Mistake');
  expect(getMessage()).toBeUndefined();
  expect(field.elements.container.className).toBe('file-upload has-file');
});

test('ignores other files during an upload, and text that is dropped', async () => {
  const requestFile = vi.fn();
  setRuntimeAdapter({ requestFile } as never);
  // Replaced as soon as the promise below is created, which happens before the field exists;
  // calling it then ends the upload at a chosen moment.
  let finish = (_value: unknown) => {};
  uploadImage.mockReturnValue(
    new Promise(resolve => {
      finish = resolve;
    }) as never,
  );
  const { elements } = new FileUpload();
  // Adds a plain object to an ordinary event, with just the two properties needed to tell files
  // from text.
  const drop = (types: string[], files: unknown[]) =>
    elements.input.dispatchEvent(Object.assign(new Event('drop'), { dataTransfer: { types, files } }));
  drop(['text/plain'], []);
  expect(uploadImage).not.toHaveBeenCalled();
  drop(['Files'], [new File(['x'], 'a.png', { type: 'image/png' })]);
  // The first upload is still pending, so neither this file nor the click below may start
  // anything: one upload and no request for a file.
  drop(['Files'], [new File(['x'], 'b.png', { type: 'image/png' })]);
  elements.input.click();
  expect([uploadImage.mock.calls.length, requestFile.mock.calls.length]).toEqual([1, 0]);
  finish(result);
  await vi.waitFor(() => expect(elements.container.className).toBe('file-upload has-file'));
  // The same click as before now asks for a file, which shows that the field was blocked only
  // during the upload.
  elements.input.click();
  expect(requestFile).toHaveBeenCalledOnce();
});

test('shows the progress of a video upload, and removes it after a failure', async () => {
  const seen: (string | null | undefined)[] = [];
  vi.spyOn(MovingImageApi.prototype, 'upload').mockImplementation(async (_file, _signal, onProgress) => {
    // 4 of 8 bytes give 50 %, 8 of 8 give 100 %. The text is read in here because the display is
    // emptied once the upload has failed.
    onProgress?.({ total: 8, loaded: 4 });
    seen.push(field.elements.videoUploadProgress?.textContent);
    onProgress?.({ total: 8, loaded: 8 });
    seen.push(field.elements.videoUploadProgress?.textContent);
    throw new Error('Refused');
  });
  const onAfterUpload = vi.fn();
  // Assigned after the replacement above that reads it, which works because the replacement runs
  // only during `uploadFile`.
  const field = new FileUpload({ accepts: 'video/*', movingImageUploadEnabled: true, onAfterUpload });
  await field.uploadFile(file('video/mp4'), 'click');
  expect(seen).toEqual(['50 %', '100 %']);
  expect(field.elements.videoUploadProgress?.childElementCount).toBe(0);
  // Called after a failed upload as well.
  expect(onAfterUpload).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(getMessage()).toContain('possibly-too-big'));
});

// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type FakeShellOptions, installNativeBridge } from '../../../../e2e/fakes/nativeBridge';
import { getGrowl } from '../../app/growlStore';
import type { BuiltRequest } from '../../server/rest/RequestBuilder';
import { UploadMethod } from '../FileHandle';
import { setRuntimeAdapter } from '../RuntimeAdapter';
import { RuntimeFormData } from '../RuntimeFormData';
import type { UploadRequest } from '../shell';
import { hexToRgba, luminance, rgbaString } from './colors';
import { NativeFileHandle } from './NativeFileHandle';
import { NativeRuntime } from './NativeRuntime';
import { pickNativeFile } from './pickNativeFile';

/**
 * The upper-case ending makes the uploads depend on the extension being lowered before its type is
 * looked up.
 */
const photo = () => new NativeFileHandle({ type: 'image', resourcePath: '/photos/me.JPEG' });

/**
 * Can be called again inside a test to replace the newer shell that `beforeEach` has installed,
 * for example with an older one.
 */
function start(options?: FakeShellOptions) {
  installNativeBridge(options);
  fakeShell.file = { name: 'a.png', type: 'image/png', content: btoa('pixels') };
  setRuntimeAdapter(NativeRuntime);
}

beforeEach(() => start());
afterEach(() => {
  // The bridge is a plain global, which `restoreAllMocks` does not reset.
  globalThis.nativeBridgeOne = undefined;
  vi.restoreAllMocks();
});

describe('fetch', () => {
  const request = (body: BuiltRequest['body'], signal?: AbortSignal): BuiltRequest => ({
    method: 'POST',
    url: new URL('https://backend.example/api/media'),
    headers: new Headers({ 'X-Csrf-Token': 't' }),
    body,
    signal,
  });

  /** Replaces the shell's request module. */
  const answerWith = (answer: (sent: UploadRequest) => void) => {
    // The spy is returned so that a test can look at what was sent; `answer` decides when and how
    // the shell replies.
    const send = vi.fn(answer);
    globalThis.nativeBridgeOne!.http = { request: send };
    return send;
  };

  it('uploads a picked file through the shell, alone or as a form field', async () => {
    // The shell's success callback passes no status, so the 200 expected below comes from the
    // adapter.
    const send = answerWith(sent => sent.onSuccess('{"id":1}', { 'Content-Type': 'application/json' }));
    const file = photo();
    const answer = await NativeRuntime.fetch(request(file));
    expect([answer.status, await answer.text(), answer.headers.get('content-type')]).toEqual([
      200,
      '{"id":1}',
      'application/json',
    ]);
    // The same file, now with a field name: it is sent as `avatar` and no longer has the `raw`
    // method.
    file.setUploadMethod(UploadMethod.multiPart('avatar'));
    await NativeRuntime.fetch(request(file));
    const form = new RuntimeFormData();
    form.append('text', 'hello');
    form.append('media', file);
    // Two files may share a key, because files travel as a list. Text fields go into `data`, which
    // has one value for each key.
    form.append('media', photo());
    await NativeRuntime.fetch(request(form));

    const sent = send.mock.calls.map(([{ files, data, fileUploadMethod }]) => [
      files.map(({ name }) => name),
      data,
      fileUploadMethod,
    ]);
    expect(sent).toEqual([
      [['file'], {}, 'raw'],
      [['avatar'], {}, undefined],
      [['media', 'media'], { text: 'hello' }, undefined],
    ]);
    // `Headers` lowers the names, so `X-Csrf-Token` arrives as `x-csrf-token`.
    expect(send.mock.calls[0][0]).toMatchObject({
      headers: { 'x-csrf-token': 't' },
      files: [{ resourcePath: '/photos/me.JPEG' }],
    });
  });

  it('returns the response of a refused upload, and rejects one without a response or that was aborted', async () => {
    // The shell gives the status as a string, and the response must have it as a number. A refusal
    // by the server is an answer, so the promise resolves.
    answerWith(sent => sent.onError({ statusCode: '413', content: 'too big' }));
    const refused = await NativeRuntime.fetch(request(photo()));
    expect([refused.status, await refused.text()]).toEqual([413, 'too big']);
    // Without a status there was no answer at all, and the result is a `TypeError`, as with the
    // browser's `fetch`.
    answerWith(sent => sent.onError({}));
    await expect(NativeRuntime.fetch(request(photo()))).rejects.toBeInstanceOf(TypeError);
    // The signal is aborted before the call, and that decides the error: the shell's empty failure
    // alone would give a `TypeError`.
    await expect(NativeRuntime.fetch(request(photo(), AbortSignal.abort()))).rejects.toMatchObject({
      name: 'AbortError',
      message: 'request to https://backend.example/api/media was aborted',
    });
  });

  it('sends a field with several values through the web, and refuses it together with a picked file', async () => {
    // This shell does not answer, so a form sent to it by mistake would leave the test waiting.
    const send = answerWith(() => undefined);
    const web = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response());
    const form = new RuntimeFormData();
    form.append('group', 'a');
    form.append('group', 'b');
    await NativeRuntime.fetch(request(form));
    expect((web.mock.calls[0][1]!.body as FormData).getAll('group')).toEqual(['a', 'b']);
    // A picked file forces the form through the shell, whose `data` cannot hold both values of
    // `group`. The request is refused before anything is sent, instead of losing one of them.
    form.append('media', photo());
    await expect(NativeRuntime.fetch(request(form))).rejects.toThrow(/same key/);
    expect(send).not.toHaveBeenCalled();
  });
});

describe('picked files', () => {
  it.each([
    ['mov', 'video/quicktime', 'video.mov'],
    ['JPEG', 'image/jpeg', 'image.jpeg'],
    ['png', 'image/png', 'image.png'],
  ])('get their type from the extension %s', (ending, type, name) => {
    // The dot in the folder name checks that only the part after the last dot counts.
    const file = new NativeFileHandle({ resourcePath: `/a.b/c.${ending}` });
    expect([file.mimeType(), file.fileName()]).toEqual([type, name]);
  });

  it('have no type if the extension is unknown', () => {
    const file = new NativeFileHandle({ resourcePath: '/a/b.exe' });
    expect(() => file.mimeType()).toThrow('/a/b.exe extension not supported');
  });

  // Older shells give a kind or a full type instead of a path. A full type is passed on as it is,
  // and PNG has no file name in their table.
  it.each([
    [{ type: 'image' }, 'image/jpeg', 'image.jpg'],
    [{ type: 'video', uri: 'assets://x?ext=MOV' }, 'video/quicktime', 'video.mov'],
    [{ type: 'video', uri: 'assets://x' }, 'video/mp4', 'video.mp4'],
    [{ type: 'image/png' }, 'image/png', null],
  ])('get their type in older shells: %o', (nativeFile, type, name) => {
    start({ isOlder: true });
    const file = new NativeFileHandle(nativeFile);
    expect([file.mimeType(), file.fileName()]).toEqual([type, name]);
  });

  it('can be read as a blob on iOS', async () => {
    // Has to be set before `toBlob`, which on iOS reads base64 through the shell instead of
    // fetching a URL.
    we.platform = 'ios';
    // The second action is the gallery; running it at once stands for the user's tap.
    vi.spyOn(NativeRuntime, 'showActions').mockImplementation(async ({ actions }) => actions[1].action());
    const blob = await (await pickNativeFile({ type: 'image' }))!.toBlob();
    // The type comes from the ending of the picked path, and the size shows that base64 was
    // decoded: `pixels` is 6 bytes.
    expect([blob.type, blob.size]).toEqual(['image/png', 'pixels'.length]);
    we.platform = 'web';
  });
});

describe('picking', () => {
  it('offers the camera and the gallery, and returns the chosen file', async () => {
    const sheet = vi
      .spyOn(NativeRuntime, 'showActions')
      .mockImplementation(async ({ actions }) => actions[1].action());
    const picked = await pickNativeFile({ type: 'image' });
    expect(picked?.nativeFile.resourcePath).toBe('/photos/1/a.png');
    expect(fakeShell.calls.map(({ name }) => name)).toEqual(['files.pickPhoto']);
    expect(sheet.mock.lastCall?.[0].actions).toHaveLength(2);

    // Leaving the picker and closing the sheet are different paths, but both must end in null and
    // not in an error.
    fakeShell.file = undefined;
    expect(await pickNativeFile({}), 'the user left the picker').toBeNull();
    sheet.mockResolvedValue(null);
    expect(await pickNativeFile({}), 'the user closed the sheet').toBeNull();
    expect(await pickNativeFile({ type: 'other' })).toBeNull();
  });

  it('explains a missing permission, and reports other failures', async () => {
    start({ isOlder: true });
    const failWith = (message: string) => {
      // The failure is a plain object with a message, not an `Error`. `showFailure` shows the text
      // of such objects only.
      globalThis.nativeBridgeOne!.camera!.takePhoto = (_options, _done, failed) => failed({ message });
    };
    // This message is taken as a missing permission: the user gets an alert, and the caller gets
    // null as if nothing had been picked.
    failWith('No asset found for reference URL assets://1');
    expect(await pickNativeFile({ type: 'image' })).toBeNull();
    expect(fakeShell.calls[0].name).toBe('notifications.alert');
    failWith('disk full');
    const report = vi.fn();
    const show = vi.spyOn(getGrowl(), 'show');
    // `reportFailure` ends up in the global error handler, so this is where the report can be
    // seen.
    vi.stubGlobal('onerror', report);
    // `requestFile` handles the failure itself, so the promise resolves although picking failed.
    await NativeRuntime.requestFile({ type: 'image' }, () => undefined);
    // A record without a type would be shown as an unknown error.
    expect([report.mock.lastCall?.[0], show.mock.lastCall?.[0]]).toEqual(['disk full', 'disk full']);
    // A part of the app that could not be loaded must be shown as a connection problem, not as an
    // unknown error.
    globalThis.nativeBridgeOne!.camera!.takePhoto = () => {
      throw new Error('Loading chunk sheet failed.');
    };
    await NativeRuntime.requestFile({ type: 'image' }, () => undefined);
    expect(show.mock.lastCall?.[0], 'no connection').toEqual({ type: 'req-abort-bad-connection' });
    // `restoreAllMocks` in `afterEach` does not undo stubbed globals.
    vi.unstubAllGlobals();
  });
});

describe('tabs', () => {
  it('open, navigate without double encoding, and close together', async () => {
    const tab = await NativeRuntime.openTab({ url: 'https://a.example', title: 'A' });
    // Switches off the sign-in dialog, which a tab gets by default; the third tab below asks for
    // it explicitly.
    const other = await NativeRuntime.openTab({ url: 'https://b.example', basicAuthDisabled: true });
    const [first, second] = fakeShell.tabs;
    expect(first.options).toMatchObject({ url: 'https://a.example', basicAuth: { title: 'A' } });
    expect(second.options.basicAuth).toBeUndefined();
    await NativeRuntime.openTab({ url: 'https://c.example', title: 'C', basicAuth: true });
    expect(fakeShell.tabs[2].options.basicAuth).toMatchObject({ title: 'C' });

    // The space and the umlaut are encoded, while the existing `%3A` must not become `%253A`. The
    // quote has to become `%22`, or it would end the string in the script that the tab runs.
    await tab.open({ url: 'https://a.example/ä b?returnURL=https%3A%2F%2Fx"', title: 'B' });
    expect(first.scripts).toEqual([
      'window.location.href = "https://a.example/%C3%A4%20b?returnURL=https%3A%2F%2Fx%22";',
    ]);

    // Closed from the shell's side, as when the user closes the tab. The event alone must mark it
    // closed and take it out of the set, which leaves 2 of 3.
    first.close();
    expect([tab.isClosed, other.isClosed, NativeRuntime.openTabs.size]).toEqual([true, false, 2]);
    await NativeRuntime.closeAllTabs();
    expect([other.isClosed, NativeRuntime.openTabs.size]).toEqual([true, 0]);
    globalThis.nativeBridgeOne!.tabs = undefined;
    await expect(NativeRuntime.openTab({ url: 'https://a.example' })).rejects.toThrow(/tabs/);
  });

  it('convert the colours of the theme', () => {
    expect(hexToRgba('#0af')).toEqual([0, 170, 255, 255]);
    // Half of 255 is 127.5, which is rounded to 128; the other way round, 128 / 255 is shortened
    // to 0.5.
    expect(hexToRgba('00AAff', 0.5)).toEqual([0, 170, 255, 128]);
    expect(hexToRgba('blue')).toBeNull();
    expect(rgbaString([21, 125, 251, 128])).toBe('rgba(21, 125, 251, 0.5)');
    // A missing colour counts as brighter than white, so the status bar gets its dark default
    // text.
    expect(luminance(null)).toBeGreaterThan(255);
  });
});

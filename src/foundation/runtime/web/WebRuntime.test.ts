// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { RequestBuilder } from '../../server/rest/RequestBuilder';
import { UploadMethod } from '../FileHandle';
import { RuntimeFormData } from '../RuntimeFormData';
import { WebFileHandle } from './WebFileHandle';
import { WebRuntime } from './WebRuntime';
// Loaded beforehand, so that no test has to wait for them.
import '~/ui/theme/ThemeProvider';
import './sheets';

/**
 * Exercises the browser runtime and its file handle in jsdom, without a network. Requests are
 * built and converted but not sent, and the tests look at the resulting options. The picker, the
 * sheets and the confirm dialogs are driven through the elements that they put into the document.
 * All tests share this one runtime, so its containers live on from one test to the next.
 */
const runtime = new WebRuntime();
const builder = new RequestBuilder({ baseUrl: 'https://backend.example' });
const upload = (body: unknown) => WebFileHandle.addToRequest(builder.buildRequest({ method: 'POST', body }));
const fileOf = (body: unknown, field: string) => (body as FormData).get(field) as File;

test('a file is sent as the body or as a form field', () => {
  const file = new WebFileHandle(new Blob(['x']), 'x.bin');
  const { body, headers } = upload(file);
  // The blob was made without a type, so the fallback type is expected.
  expect([body, new Headers(headers).get('Content-Type')]).toEqual([file.blob, 'application/octet-stream']);

  file.setUploadMethod(UploadMethod.multiPart('avatar'));
  const form = upload(file);
  expect(fileOf(form.body, 'avatar').size).toBe(1);
  // The browser has to add this header itself, since only it knows the boundary.
  expect(new Headers(form.headers).has('Content-Type')).toBe(false);
});

test('form data keeps the order of fields, and drops repeated values', () => {
  const form = new RuntimeFormData();
  const file = new WebFileHandle(new Blob(['x']), 'x.bin');
  form.append('first', 'old');
  form.append('image', file);
  form.append('image', file);
  form.append('text', 'a');
  form.append('text', 'b');
  // Replacing a value moves the field to the end, so "first" comes last in the keys below. The
  // same file appended twice under "image" counts once, while "a" and "b" differ and both stay.
  form.set('first', 'new');
  expect([form.get('none'), form.getAll('none')]).toEqual([null, []]);
  // Appending the handle changed its upload method from "raw". The field name in the finished form
  // still comes from the form data: "image", not "file".
  expect(file.uploadMethod).toEqual({ fieldName: 'file' });

  const body = upload(form).body as FormData;
  expect([...body.keys()]).toEqual(['image', 'text', 'text', 'first']);
  expect(fileOf(body, 'image')).toMatchObject({ name: 'x.bin', type: 'application/octet-stream' });
});

test('the file picker returns the chosen file, and reports an error of the callback', async () => {
  // No real picker opens here and scripts cannot fill `files` freely, so the property is redefined
  // and the change event sent by hand.
  const pick = (input: Element | null, names: string[]) => {
    Object.defineProperty(input, 'files', { value: names.map(name => new File(['x'], name)) });
    input?.dispatchEvent(new Event('change'));
  };
  const inputs = () => document.querySelectorAll('input');
  const onError = vi.fn();
  window.onerror = onError;

  runtime.requestFiles({}, vi.fn()); // cancelled: its field stays until the next request
  const callback = vi.fn().mockRejectedValue(new Error('too big'));
  runtime.requestFile({ type: 'image' }, callback);
  // The second request has removed the field that the cancelled one left behind.
  expect(inputs()).toHaveLength(1);
  expect(inputs()[0]).toMatchObject({ accept: 'image/*,.heic', multiple: false, hidden: true });
  // Two files, although only one was asked for: `requestFile` must pass on just the first.
  pick(inputs()[0], ['a.png', 'b.png']);
  // The field goes away only after the callback has settled, and also when it has failed.
  await vi.waitFor(() => expect(inputs()).toHaveLength(0));
  expect(callback.mock.lastCall?.[0].fileName()).toBe('a.png');
  expect(onError.mock.lastCall?.[0]).toBe('too big');
  window.onerror = null;
});

/**
 * Sheets and dialogs appear only after a dynamic import and a render, so this tries again until
 * the button is there.
 */
const button = (title: string) =>
  vi.waitFor(() => {
    const found = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === title);
    if (!found) throw new Error(`no button ${title}`);
    return found;
  });

test('a second action sheet cancels the first, and the promise resolves to the result of the chosen action', async () => {
  const sheet = (title: string, action: () => unknown) =>
    runtime.showActions({ title, actions: [{ title, action }] });
  const first = sheet('first', () => 1);
  // Waits until the first sheet is really open, so that the second one has something to cancel.
  await button('first');
  const second = sheet('second', async () => 2);
  expect(await first).toBeNull();
  (await button('second')).click();
  expect(await second).toBe(2);
  // The sheet stays in the document while it fades out, so its removal has to be awaited.
  await vi.waitFor(() => expect(document.querySelector('button')).toBeNull());

  // The action of the outer sheet returns the promise of the inner one. The outer promise follows
  // it and resolves to 3, not to a promise.
  const nested = sheet('outer', () => sheet('inner', () => 3));
  (await button('outer')).click();
  (await button('inner')).click();
  expect(await nested).toBe(3);

  // Throws synchronously, inside the click handler. The caller must still see it as a rejected
  // promise.
  const failing = sheet('failing', () => {
    throw new Error('no camera');
  });
  (await button('failing')).click();
  await expect(failing).rejects.toThrow('no camera');
});

test('a confirmation resolves to the pressed button, and a new one cancels the open one', async () => {
  const ask = (title: string) =>
    runtime.confirm({
      title,
      message: '',
      confirmButtonTitle: `${title} yes`,
      cancelButtonTitle: `${title} no`,
    });
  // Both are requested before either could be rendered. The earlier one must still resolve, to
  // false, or its caller would wait forever.
  const [open, confirmed] = [ask('a'), ask('b')];
  (await button('b yes')).click();
  expect([await open, await confirmed]).toEqual([false, true]);
  const refused = ask('c');
  (await button('c no')).click();
  expect(await refused).toBe(false);
});

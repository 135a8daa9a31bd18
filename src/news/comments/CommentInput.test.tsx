// @vitest-environment jsdom
import { createRef } from 'react';
import { expect, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { setUpApp } from '~/testing';
import { CommentInput } from './CommentInput';

// The stub does nothing, so the form's plain textarea stays in place and its placeholder can be
// checked.
vi.mock('~/editor/richtext/createEditor', () => ({ createEditor() {} }));

test('the rich-text editor keeps its text when the placeholder changes, and clears it on reset', async () => {
  setUpApp({ flags: [FeatureFlag.MENTIONS_POC] });
  const form = document.createElement('form');
  const input = createRef<CommentInput>();
  // Mounting into the same form again updates the existing component instead of creating one. The
  // editor's code is imported on demand, so the check has to wait for it.
  const show = async (placeholder: string) => {
    mount(form, <CommentInput ref={input} placeholder={placeholder} />);
    await vi.dynamicImportSettled();
    expect(form.querySelector('textarea')?.placeholder).toBe(placeholder);
  };
  await show('Be the first');
  input.current!.value = '<p>Well done</p>';
  await show('Write a comment');
  expect(input.current!.value).toBe('<p>Well done</p>');
  // The native reset event reaches the input through the listener it adds to the surrounding form.
  form.reset();
  expect(input.current!.value).toBe('');
  unmount(form);
}, 30_000);

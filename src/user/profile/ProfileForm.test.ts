// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import { setUpApp } from '~/testing';
import type { ShownField } from './fieldRules';
import { ProfileForm } from './ProfileForm';

const open = (value: string) => {
  const form = new ProfileForm(() => undefined);
  form.addField({ field: { slug: 'phone' }, value } as unknown as ShownField);
  return { form, input: form.element.querySelector<HTMLInputElement>('input, textarea')! };
};

test('an unsaved text is restored, unless the field has been changed elsewhere since', () => {
  setUpApp();
  const { form, input } = open('1');
  input.value = '12';
  input.dispatchEvent(new Event('input', { bubbles: true }));
  form.dispose();
  expect(open('1').input.value).toBe('12');
  expect(open('3').input.value).toBe('3');
});

test('saving takes no focus from a field in which the user goes on typing', () => {
  setUpApp();
  const request = new Deferred<unknown>();
  vi.spyOn(we.api, 'updateUser').mockReturnValue(request.promise() as never);
  const { form, input } = open('1');
  document.body.append(form.element, form.submitButton);
  input.value = '12';
  form.element.dispatchEvent(new Event('submit'));
  expect(form.submitButton.disabled).toBe(true);
  input.focus();
  request.resolve({});
  expect([form.submitButton.disabled, document.activeElement]).toEqual([false, input]);
});

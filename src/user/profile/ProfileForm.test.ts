// @vitest-environment jsdom
import { expect, test } from 'vitest';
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

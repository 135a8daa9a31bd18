// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import '~/foundation/server/api';
import { endSession } from '~/foundation/server/session/signOut';
import { LocalStore } from '~/foundation/state/storage/LocalStore';
import { setUpApp } from '~/testing';
import type { ShownField } from './fieldRules';
import { ProfileForm } from './ProfileForm';

/**
 * Opens a form with a single field, where `value` stands for the text that the server currently
 * has. The cast is needed because only the slug and the value are given.
 */
const open = (value: string) => {
  const form = new ProfileForm(() => undefined);
  form.addField({ field: { slug: 'phone' }, value } as unknown as ShownField);
  return { form, input: form.element.querySelector<HTMLInputElement>('input, textarea')! };
};

test('a text is restored only if it could not be saved, and nobody has changed the field since', () => {
  setUpApp();
  const { form, input } = open('1');
  input.value = '12';
  input.dispatchEvent(new Event('input', { bubbles: true }));
  // Closed without submitting, so the typed text is expected to be gone when the form is opened
  // again.
  form.dispose();
  const again = open('1');
  expect(again.input.value).toBe('1');

  // Already rejected, so the save fails as soon as the form is submitted.
  const request = new Deferred<never, unknown>().reject({ type: 'unknown-error' });
  vi.spyOn(we.api, 'updateUser').mockReturnValue(request.promise() as never);
  again.input.value = '12';
  again.form.element.dispatchEvent(new Event('submit'));
  again.form.dispose();
  // The failed text "12" returns over the unchanged value "1". If the field now holds "3",
  // somebody else has changed it and that value wins.
  expect([open('1').input.value, open('3').input.value]).toEqual(['12', '3']);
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
  // The expectation follows without waiting, so the form has to react synchronously when the
  // request is resolved.
  request.resolve({});
  expect([form.submitButton.disabled, document.activeElement]).toEqual([false, input]);
});

test('a typed text survives the reload for a new sign-in, but is not stored after a sign-out', () => {
  setUpApp();
  // Imitates a reload by the app: the time is stored first, then `pagehide` is sent while the form
  // still exists, and only then is it disposed.
  const reload = (text: string) => {
    const { form, input } = open('1');
    input.value = text;
    LocalStore.setItem('time_of_last_reload', Date.now());
    window.dispatchEvent(new Event('pagehide'));
    form.dispose();
    return open('1').input.value;
  };
  expect(reload('12')).toBe('12');
  // Removes what the first case has stored, so the second result depends only on what is typed
  // after the session has ended.
  LocalStore.clear();
  endSession();
  expect(reload('12')).toBe('1');
});

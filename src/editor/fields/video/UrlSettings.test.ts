// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { UrlSettings } from './UrlSettings';

test('the stored preview is only shown with the stored URL, and not after it was removed', () => {
  setUpApp();
  const data = { url: 'https://videos.example/1', thumbnail: { url: 'a.jpg', width: 1, height: 1 } };
  const container = document.createElement('div');
  const settings = new UrlSettings({
    container,
    data,
    onChange: () => undefined,
  });
  // Fires the same event as real typing, so the preview is read after the component's own listener
  // has run.
  const type = (url: string) => {
    settings.input.value = url;
    settings.input.dispatchEvent(new Event('input'));
    return settings.getThumbnail()?.url;
  };
  // The four values are typed in order into one instance, so the second and fourth show that the
  // preview returns after being dropped.
  expect([`${data.url}2`, data.url, '', data.url].map(type)).toEqual([
    undefined,
    'a.jpg',
    undefined,
    'a.jpg',
  ]);
  container.querySelector<HTMLElement>('.remove-image')?.click();
  // The trailing space is trimmed, so this is the stored URL again.
  expect(type(`${data.url} `)).toBeUndefined();
});

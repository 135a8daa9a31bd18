// @vitest-environment jsdom
import { test } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, widgetMarkup } from '../../testContent';

// The first case has no thumbnail and the second no address, so neither may gain an empty
// attribute. The group restriction has to survive although getCode does not name it.
test.each([
  widgetMarkup('VideoBlock', {
    title: 'Flight',
    'conf-url': 'https://x.example/a.mp4',
    'visible-onlyif-groups': 'g',
  }),
  widgetMarkup('VideoBlock', { title: 'Still', 'conf-thumbnail-url': 'https://x.example/a.jpg' }),
])('stored markup survives the editor: %s', stored => {
  setUpApp();
  return expectRoundTrip(stored);
});

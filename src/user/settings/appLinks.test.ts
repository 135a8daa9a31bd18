// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { renderAppLinks } from './appLinks';

// Renders the same update data for the Android app and for a phone browser and compares the
// addresses: the app gets the file itself, the browser the download page.
test('the phone app offers the file of an update, because it has no download page', () => {
  const links = [{ platform: 'android' as const, link: '/download/android' }];
  const apps = {
    sections: [{ type: 'directDownloadPage' as const, links }],
    recommendedVersion: { android: '999.0' },
    downloadLink: { android: 'https://files.example/app.apk' },
  };
  const getAddresses = () => renderAppLinks().map(row => row.getAttribute('href'));
  setUpApp({ branch: { apps }, device: 'androidApp' });
  expect(getAddresses()).toEqual(['https://files.example/app.apk']);
  setUpApp({ branch: { apps }, device: 'phone' });
  expect(getAddresses()).toEqual(['/download/android']);
});

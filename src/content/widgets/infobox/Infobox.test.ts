// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { Deferred } from '~/foundation/app/Deferred';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';
import { Infobox } from './Infobox';

beforeEach(() => void setUpApp());

/**
 * The title holds escaped tags and the paragraphs hold real ones. Reading the content must keep
 * the first as literal characters and the second as formatting.
 */
const content = '<h1>A &lt;b&gt; for {{user.firstName}}</h1><p>One</p><p><b>Two</b></p>';
const framed = {
  title: 'R&amp;D',
  'on-card': 'false',
  'conf-type': 'warning',
  'conf-device-visibility': 'none',
  'visible-onlyif-groups': 'g1,g2',
  'visible-unless-groups': 'g3',
  'conf-unknown': 'kept',
};

// The second case expects different markup from what was stored: without a card setting, `getCode`
// falls back to true and writes it out.
test.each([
  ['with all settings', widgetMarkup('Infobox', framed, content), undefined],
  ['on a card by default', widgetMarkup('Infobox'), widgetMarkup('Infobox', { 'on-card': 'true' })],
])('stored markup survives the editor: %s', (_, stored, expected) => expectRoundTrip(stored, expected));

test('the wrapper shows the title, and the block its content', async () => {
  const root = await renderContent(widgetMarkup('Infobox', { title: 'News', 'conf-type': 'idea' }, content));
  expect([...root.querySelectorAll('h2')].map(title => title.textContent)).toEqual(['News']);
  expect(root.querySelector('.infobox-widget .ui-commons__infobox-widget__icon-idea')).not.toBeNull();
});

test('the dialog receives the text as lines, and keeps groups that cannot be loaded', async () => {
  // Only g1 resolves, with nothing but a last name, which becomes its label. Any other id is
  // rejected, so g2 has to stay in the list with its id as the label.
  const getGroup = (id: string) =>
    id === 'g1' ? new Deferred<object>().resolve({ lastName: 'Nord' }) : new Deferred().reject();
  Object.assign(we, { api: { getGroup: vi.fn(getGroup) } });
  // The type is not a known one and must come out as "info". The single value "mobile" has to be
  // split into the two visibility flags.
  const values = { type: 'odd', deviceVisibility: 'mobile', groupVisibility: 'g1,g2' };
  expect(
    await new Infobox()._prepareInitialValues(values, `<infobox-block>${content}</infobox-block>`),
  ).toEqual({
    type: 'info',
    title: 'A <b> for {{user.firstName}}',
    text: 'One\n<b>Two</b>',
    deviceVisibility: 'mobile',
    webVisibility: false,
    mobileVisibility: true,
    groupVisibilityType: 'selected',
    groupVisibility: [
      { id: 'g1', label: 'Nord' },
      { id: 'g2', label: 'g2' },
    ],
  });
});

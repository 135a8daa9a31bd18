// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent } from '../../testContent';

/**
 * Checks the embedded block from its markup to the rendered frame: that the editor keeps the
 * markup, how device and attributes set up the frame, and which addresses leave the block empty.
 * The app is set up before each test; the frame test repeats this with its own device before
 * rendering, because the view reads the device then.
 */
const markup = (url: string, more = '') => `<embedded-block url="${url}" ${more}></embedded-block>`;
const URL = 'https://a.example/';

beforeEach(() => void setUpApp());

test.each([
  markup(URL),
  markup(
    URL,
    'widget-title="Map" height="1" height-mobile="2" enable-interaction="false" enable-scrolling="true"',
  ),
  markup('ftp://a.example'),
])('stored markup survives the editor: %s', stored => expectRoundTrip(stored));

// The phone ignores `height="700"` and uses the mobile default of 400. A height of -5 falls back
// to 600.
test.each([
  ['desktop', '', ['600px', '', 'auto']],
  ['phone', 'height="700" enable-scrolling="false"', ['400px', '', 'no']],
  ['desktop', 'height="-5" enable-interaction="false"', ['600px', 'none', 'no']],
] as const)(
  'sets height and interaction of the frame on a %s with "%s"',
  async (device, attributes, expected) => {
    setUpApp({ device });
    const frame = (await renderContent(markup(URL, attributes))).querySelector('iframe')!;
    expect([frame.style.height, frame.style.pointerEvents, frame.getAttribute('scrolling')]).toEqual(
      expected,
    );
  },
);

test.each([
  '',
  'javascript://a.example/%0Aalert(1)',
  'data:text/html,x',
  'blob:https://a.example/1',
  'file:///etc',
  '/home',
])('renders nothing for the URL "%s"', async url =>
  expect((await renderContent(markup(url, 'widget-title="Map"'))).innerHTML).toBe(''),
);

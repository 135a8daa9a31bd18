// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, readContent, renderContent, widgetMarkup } from '../../testContent';
import { HeroImage } from './HeroImage';

// Follows the hero image from stored markup to the page and back: what the editor saves, what
// readers see, and what the dialog receives. Several stored values are out of range or malformed,
// to pin down how they are limited or replaced. The app is set up anew before each test, and tests
// for a particular device set it up again.
beforeEach(() => void setUpApp());

const UPLOAD = 'https://media.trovane.example/x/image/upload/';
/**
 * Both elements are present even when empty, as the widget saves them.
 */
const texts = (heading = '', description = '') =>
  `<div data-heading="">${heading}</div><div data-description="">${description}</div>`;
/**
 * The zone of 130 and the opacity of 0 lie outside the allowed ranges; the rendering test expects
 * 100% and 0.1.
 */
const settings = {
  'conf-background-image-url': `${UPLOAD}v1/a.jpg`,
  'conf-crop-origin-x': '0',
  'conf-crop-origin-y': '20',
  'conf-crop-width': '3000',
  'conf-crop-height': '1000',
  'conf-mobile-zone': '130',
  'conf-background-overlay-color': 'red',
  'conf-background-overlay-opacity': '0',
  'conf-fixed-height-mobile': '250',
  'conf-fixed-height-desktop': '40%',
};

async function renderHero(attributes: Record<string, string>) {
  // A lone `<br>` counts as blank, so the heading has to be missing for readers.
  const root = await renderContent(widgetMarkup('HeroImage', attributes, texts('<br>')));
  return root.querySelector<HTMLElement>('.ui-commons__hero_image__background')!;
}

test.each([
  [
    'with all settings',
    widgetMarkup('HeroImage', settings, texts('Hi <b>{{user.firstName}}</b>', 'A')),
    undefined,
  ],
  ['without settings', widgetMarkup('HeroImage'), widgetMarkup('HeroImage', {}, texts())],
])('stored markup survives the editor: %s', (_, stored, expected) => expectRoundTrip(stored, expected));

test('saves a heading that was edited on the page', async () => {
  const root = await renderContent(widgetMarkup('HeroImage'), { isEditor: true });
  // Changes the element directly, as typing would, without passing through the dialog. Saving must
  // therefore read the text from the page.
  root.querySelector('[data-heading][contenteditable]')!.textContent = 'New';
  expect(await readContent(root)).toContain(texts('New'));
});

test('crops and resizes the picture, limits values, and leaves out empty texts', async () => {
  const area = await renderHero(settings);
  // The crop of 3000 by 1000 is reduced to a width of 1000, which gives a height of 333. An origin
  // of 0 is left out, so only `y_20` appears.
  expect(area.style.backgroundImage).toContain('c_crop,w_3000,h_1000,y_20/c_limit,w_1000,h_333/v1/a.jpg');
  expect(area.style.backgroundPosition).toBe('100% 50%');
  expect(area.querySelector<HTMLElement>('[class$=overlay]')!.style.opacity).toBe('0.1');
  expect(area.querySelector('[data-heading], [data-description]')).toBeNull();

  // One unreadable number drops the whole crop, and the address is used as it is.
  const uncropped = await renderHero({ ...settings, 'conf-crop-width': 'wide' });
  expect(uncropped.style.backgroundImage).toContain(`${UPLOAD}v1/a.jpg`);
});

// The third row has text after a valid length. The whole value is then refused, and the default of
// 300px applies.
test.each([
  ['desktop', settings, '40vh'],
  ['phone', settings, '250px'],
  ['desktop', { 'conf-fixed-height-desktop': '1px; position: fixed' }, '300px'],
  ['phone', {}, '200px'],
] as const)('sets the base height on a %s: %#', async (device, attributes, height) => {
  // Must come before rendering, because the height is chosen while the view is built.
  setUpApp({ device });
  expect((await renderHero(attributes)).style.getPropertyValue('--hero-height')).toBe(height);
});

test('the dialog receives numbers, and 50 as mobile zone of a new widget', async () => {
  const widget = new HeroImage();
  // No values means a new widget. A stored zone of `0` must stay 0 and not turn into the default
  // of 50.
  expect(await widget._prepareInitialValues()).toEqual({ mobileZonePercentage: 50 });
  const values = { mobileZone: '0', cropOriginX: '0', cropOriginY: '2', cropWidth: '30', cropHeight: '10' };
  expect(await widget._prepareInitialValues(values)).toMatchObject({
    mobileZonePercentage: 0,
    cropInfo: { x: 0, y: 2, width: 30, height: 10 },
  });
});

// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent, widgetMarkup } from '../../testContent';

beforeEach(() => void setUpApp());

const current = { 'conf-design': '2', 'conf-background-color': 'red', 'on-card': 'true' };
const markup = (attributes = {}) => widgetMarkup('StaticContent', attributes, '<p>One</p><p>Two</p>');
/**
 * Typed explicitly so that the table below accepts it next to the empty lists.
 */
const migration: FeatureFlag[] = [FeatureFlag.ENABLE_WIDGET_MIGRATION];

// During migration the older design is rendered like the current one, but saving must not add a
// design to the stored markup.
test.each<[string, string, FeatureFlag[]]>([
  ['current design', markup(current), []],
  ['older design', markup(), []],
  ['current design, during migration', markup(current), migration],
  ['older design, during migration', markup(), migration],
])('stored markup survives the editor: %s', (_, stored, flags) => {
  // Replaces the app from beforeEach with one that has the flags of this case.
  setUpApp({ flags });
  return expectRoundTrip(stored);
});

// Each row after the first changes one attribute of the working case. In the last one the colour
// carries a second declaration, which makes it an invalid colour, so no style is set at all.
test.each([
  [current, 'background-color: red;'],
  [{ ...current, 'on-card': 'false' }, ''],
  [{ ...current, 'conf-design': '1' }, ''],
  [{ ...current, 'conf-background-color': 'red; position: fixed' }, ''],
])('applies the colour only to a card of the current design: %o', async (attributes, style) => {
  const root = await renderContent(markup(attributes));
  expect(root.querySelector<HTMLElement>('.static-content-widget')!.style.cssText).toBe(style);
});

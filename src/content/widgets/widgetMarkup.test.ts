// @vitest-environment jsdom

import { expect, test } from 'vitest';
import { markup } from '~/foundation/app/markup';
import { parseStored } from '~/ui/util/inertHtml';
import { setWidgetSettings, type WidgetSettings } from '../widgetSettings';
import { renderEditorWidgetMarkup, writeWidgetMarkup } from './widgetMarkup';

const NAME = 'trovane.content.widgets.Section';

test('editing a widget keeps attributes unknown to its class, and removes those without a value', () => {
  // The values below have no group restriction, so the stored "onlyif" attribute must go. The
  // "unless" and "old" attributes are unknown to the writer and must stay.
  const attributes = {
    class: 'own',
    'data-widget-visible-unless-groups': 'g1',
    'data-widget-visible-onlyif-groups': 'g2',
    'data-widget-conf-old': 'x',
  };
  // False and the empty string count as values and are written; only undefined or null leaves an
  // attribute out.
  const values = { widgetTitle: '<b>R&D</b>', onCard: false, deviceVisibility: '', attributes };
  expect(
    writeWidgetMarkup(NAME, values, { 'data-widget-conf-columns': '2', style: undefined }, '<p>x</p>'),
  ).toBe(
    `<div data-widget-src="internal://${NAME}" data-widget-type="Section" class="own"` +
      ' data-widget-visible-unless-groups="g1" data-widget-conf-old="x" data-widget-title="&amp;lt;b&amp;gt;R&amp;amp;D&amp;lt;/b&amp;gt;"' +
      ' data-widget-on-card="false" data-widget-conf-device-visibility="" data-widget-conf-columns="2"><p>x</p></div>',
  );
});

// In the second row the stored entity decodes to the same title, so the stored spelling is kept.
// The third and fourth rows differ from it, so the new title is written, even when it is empty.
test.each([
  ['Q&A < 5 min', undefined, 'Q&A < 5 min'],
  ['Caf\u00e9', 'Caf&eacute;', 'Caf&eacute;'],
  ['Canteen', 'Caf&eacute;', 'Canteen'],
  ['', 'Caf&eacute;', ''],
])('the title %j, stored as %j, is written as %j', (widgetTitle, stored, written) => {
  const attributes = stored ? { 'data-widget-title': stored } : undefined;
  // Parsing the result undoes the escaping of the attribute, so the comparison is with the stored
  // text itself.
  const widget = parseStored(writeWidgetMarkup(NAME, { widgetTitle, attributes }, {})).firstElementChild;
  expect(widget?.getAttribute('data-widget-title')).toBe(written);
});

test('the editor shows an inactive copy, with a menu if it can be edited', () => {
  const outerHTML = markup`<div data-widget-src="internal://${NAME}" data-widget-conf-limit="3"><p>x</p></div>`;
  // The menu renderer is the one setting this path uses, so a partial object is enough.
  const settings: Partial<WidgetSettings> = { renderWidgetOverlayMenu: () => document.createElement('nav') };
  setWidgetSettings(settings as WidgetSettings);
  const render = (design?: string) =>
    renderEditorWidgetMarkup(NAME, 'id', 'news', { outerHTML, design, isEditor: true }).outerHTML;
  // The source is emptied but the setting for the limit stays. The type comes last because it is
  // added to the copy, which had none.
  const copy = (more: string) =>
    `<div class="news"><div><div data-widget-src="" data-widget-conf-limit="3" data-widget-type="Section"${more}><p>x</p></div></div>`;
  // The current design gets the menu and no lock. Without a design the copy is locked against
  // editing and the menu is missing.
  expect(render('2')).toBe(`${copy('')}<nav></nav></div>`);
  expect(render()).toBe(`${copy(' contenteditable="false"')}</div>`);
});

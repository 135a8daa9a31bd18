// @vitest-environment jsdom
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { setUpApp } from '~/testing';
import { EditorContentType as Mode } from '../EditorContentType';
import { scrollToNode } from '../util/richText';
import { buildEditorToolbar } from './buildEditorToolbar';
import { isStillRendering } from './contentBlocks';
import { copyAnchorLink } from './plugins/anchor/anchors';
import { toLinkURL } from './plugins/hyperlink/toLinkURL';
import { RichTextField } from './RichTextField';

// The editor stays loading for ever; with a running editor the field is tested in the browser.
vi.mock('./createEditor', () => ({ createEditor() {} }));

// A missing configuration and one without the setting both leave the switch on; only an explicit
// false turns it off.
test.each([
  [undefined, true],
  [{}, true],
  [{ showPageBackground: false }, false],
])('the card switch has the same default as the page, with the settings %j', (installationConfig, isOn) => {
  expect(new RichTextField({ installationConfig }).showPageBackground).toBe(isOn);
});

// The result is true if the content suffices, otherwise the language whose content is empty. Blank
// paragraphs and list items count as empty, while a picture, a block element or a widget suffices
// without any text.
test.each([
  ['<p>&nbsp;</p><ul><li><br></li></ul>', 'en_US'],
  ['<p> a </p>', true],
  ['<p><img src="/a.png"></p>', true],
  ['<infobox-block></infobox-block>', true],
  ['<div data-widget-src="internal://x"></div>', true],
])('checks the required content %s', (content, result) => {
  const field = new RichTextField({ required: true, contents: { en_US: content } });
  expect(field.checkRequired(true)).toBe(result);
});

describe('field with an editor that is still loading', () => {
  // Leaves en_US as the current language, with de_DE stored beside it. The cleanup is registered
  // here, so the field is disposed of even if an assertion fails.
  function renderField() {
    setUpApp();
    const field = new RichTextField({ contents: { en_US: '<p>Hello</p>', de_DE: '<p>Hallo</p>' } });
    field.render(document.createElement('div'));
    field.switchLanguage('en_US', true);
    onTestFinished(() => field.dispose());
    return field;
  }

  test('blocks the form, and keeps an imported text when the language changes', () => {
    const field = renderField();
    field.setValue('<p>Imported</p>', true);
    field.switchLanguage('de_DE');
    expect(field.isBlocked()).toBe(true);
    // The import belongs to en_US, which was current when it was set. The German text is absent
    // because it has not changed.
    expect(field.getUpdatedContents()).toEqual({ en_US: '<p>Imported</p>' });
  });

  test('a stored language that is removed and added again becomes a copy', () => {
    const field = renderField();
    field.removeLanguage('de_DE');
    field.addLanguage('de_DE', true, 'en_US');
    // The copy replaces the stored text Hallo with the English Hello. Only de_DE is reported,
    // since its source stays as it was.
    expect(field.getUpdatedContents()).toEqual({ de_DE: '<p>Hello</p>' });
  });
});

const { ANCHOR_LINK_PLUGIN, EXTENDED_ARTICLE_POSTS, JOYFUL_ANIMATIONS } = FeatureFlag;
const widgets = 'reactwidgets-widgets-button';
// Each row holds the app setup, the arguments of buildEditorToolbar, a text that must occur and
// one that must not. Neighbouring rows show what a flag or a device changes: static pages get the
// anchor button only with its flag.
test.each<[Parameters<typeof setUpApp>[0], Parameters<typeof buildEditorToolbar>, string, string]>([
  [{}, [Mode.Comment], 'false', 'bold'],
  [{ device: 'phone' }, [Mode.StaticPage], 'video', 'undo'],
  [{}, [Mode.StaticPage], widgets, 'anchor'],
  [{ flags: [ANCHOR_LINK_PLUGIN] }, [Mode.StaticPage], 'hyperlink anchor', 'animation'],
  [{}, [Mode.ArticlePost], 'code', 'table'],
  [
    { flags: [EXTENDED_ARTICLE_POSTS, JOYFUL_ANIMATIONS] },
    [Mode.ArticlePost],
    'table | animation | code',
    widgets,
  ],
  [{ flags: [JOYFUL_ANIMATIONS] }, [Mode.RichText, false, true, true, true], widgets, 'animation'],
])('the toolbar with %j for %j has "%s" but not "%s"', (app, options, present, absent) => {
  setUpApp(app);
  // The flags have to be set before the toolbar is built. Comparing text also checks order and
  // separators, as in the row with table, animation and code.
  const toolbar = String(buildEditorToolbar(...options));
  expect(toolbar).toContain(present);
  expect(toolbar).not.toContain(absent);
});

// A listed element counts as rendering until its class contains connected; the same word in
// another attribute does not help. The last row also ensures that file-block-item is not mistaken
// for file-block.
test.each([
  ['<div class="a" data-widget-src="internal://Section">', true],
  ['<div data-widget-src="">', false],
  ['<div id="a" data-mce-contentblock-loading = "true">', true],
  ['<div data-mce-contentblock-loading="false">', false],
  ['<file-block title="connected">', true],
  ['<file-block class="a connected"><file-block-item>', false],
])('%s is still rendering: %s', (html, expected) => {
  expect(isStillRendering(html, ['file-block'])).toBe(expected);
});

// Undefined means that the input is rejected. The host with a port must not be read as a scheme,
// and the tab matters because URL parsers drop it, which would turn the text into a javascript
// link.
test.each([
  ['example.com:8080/a b', 'https://example.com:8080/a%20b'],
  ['ada@example.com', 'mailto:ada@example.com'],
  ['tel:+4940', 'tel:+4940'],
  ['#food', '#food'],
  ['java\tscript:alert(1)', undefined],
  ['two words', undefined],
])('converts the link %j to %s', (input, url) => {
  expect(toLinkURL(input)).toBe(url);
});

test.each([
  [true, 'success'],
  [false, 'error'],
])('without the clipboard API, a copy command that returns %s is reported as %s', async (isCopied, type) => {
  const { growl } = setUpApp();
  // The command's return value is the only sign of success in this fallback, so it alone decides
  // the type of the message.
  document.execCommand = () => isCopied;
  await copyAnchorLink('https://example.com/page', 'food');
  expect(growl).toHaveBeenCalledWith(expect.any(String), { type });
});

// The last number is the expected change of scrollTop, with a margin of 100 and jsdom's window
// height of 768. Above: -50 - 100 = -150. Below: 830 - 768 + 100 = 162. Aligned to the top: 800 -
// 100 = 700.
test.each([
  ['visible', 100, 200, false, 0],
  ['covering the viewport', -10, 900, false, 0],
  ['above', -50, -20, false, -150],
  ['below', 800, 830, false, 162],
  ['below, aligned to the top', 800, 830, true, 700],
])('scrolls to a node that is %s', (_, top, bottom, alignTop, distance) => {
  setUpApp();
  document.body.innerHTML = '<div class="editor-dialog"><iframe></iframe><p></p></div>';
  // The elements come in document order: the dialog, the frame and the paragraph.
  const [scroller, frame, node] = document.body.querySelectorAll('*');
  // Starting at 1000 leaves room to scroll up, so a negative distance can be seen.
  scroller.scrollTop = 1000;
  // jsdom computes no layout and reports zeros for each rectangle, so the node's position is
  // supplied here, while the frame stays at 0 and adds no offset.
  node.getBoundingClientRect = () => ({ top, bottom }) as DOMRect;
  scrollToNode(frame, node, alignTop);
  expect(scroller.scrollTop).toBe(1000 + distance);
});

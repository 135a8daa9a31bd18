// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { expectRoundTrip, renderContent } from '../../testContent';

beforeEach(() => void setUpApp());

// The unknown type "odd" must be stored unchanged although it is displayed as info. The last case
// checks escaped markup in the heading, a line break within bold text and an empty paragraph.
test.each([
  '<infobox-block></infobox-block>',
  '<infobox-block type="odd" on-card="false" widget-title="R&amp;D" device-visibility="none"><p>Text</p></infobox-block>',
  '<infobox-block type="idea"><h1>1 &lt; 2 &lt;img src=x&gt;</h1><p><b>one\ntwo</b></p><p></p><p>three</p></infobox-block>',
])('stored markup survives the editor: %s', stored => expectRoundTrip(stored));

// The heading loses its `<i>` but keeps the text, and text outside a paragraph is not shown.
test('shows the heading as text, and an unknown type as info', async () => {
  const root = await renderContent(
    '<infobox-block type="odd"><h1><i>Pay</i></h1>lost<p>Soon</p></infobox-block>',
  );
  expect(root.querySelector('[data-infobox-title]')?.innerHTML).toBe('Pay');
  expect(root.querySelector('[data-infobox-content]')?.innerHTML).toBe('<p>Soon</p>');
  expect(root.querySelector('.ui-commons__infobox-widget__icon-info')).not.toBeNull();
});

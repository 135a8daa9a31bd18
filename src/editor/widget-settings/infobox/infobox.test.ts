// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { widgetMarkup } from '~/content/testContent';
import { setUpApp } from '~/testing';
import { fill, findControls, openWidgetDialog, press } from '../testDialogs';

/**
 * Checks the infobox dialog from opening to saving: controls are operated by their labels, and the
 * resulting widget's markup is compared. `setUp` has to run before a dialog is opened, because it
 * sets the user's role and the API. The sample here is limited to two groups and contains an
 * escaped character and a blank paragraph.
 */
const restricted = widgetMarkup(
  'Infobox',
  { 'visible-onlyif-groups': 'a,b' },
  '<h1>Note</h1><p>R&amp;D</p><p>&nbsp;</p><p>Two</p>',
);

function setUp(role: 'editor' | 'user') {
  setUpApp({ user: { role: { type: role }, rights: [] } });
  // Requests for a group fail, so the tests show what happens to stored groups that cannot be
  // resolved.
  Object.assign(we, { api: { getGroup: vi.fn().mockRejectedValue(new Error('offline')) } });
}

// The heading is escaped, whereas the script is removed from the text. Pressing "Mobile" switches
// that device off, which leaves `desktop`.
test('a new infobox stores its type, devices, heading and one sanitised paragraph per line', async () => {
  setUp('editor');
  const dialog = await openWidgetDialog('Infobox');
  await press('Warning');
  await press('Mobile');
  await fill('Infobox title', 'A <b>');
  await fill('Infobox text', 'One<script>x</script>\nTwo');
  const widget = await dialog.save();
  expect(widget?.innerHTML).toBe('<h1>A &lt;b&gt;</h1><p>One</p>\n<p>Two</p>');
  expect(widget?.getAttribute('data-widget-conf-type')).toBe('warning');
  expect(widget?.getAttribute('data-widget-conf-device-visibility')).toBe('desktop');
});

// The blank paragraph has to appear as an empty line. A field that is filled and emptied again
// counts as unchanged, so `save` returns null.
test('OK without changes does not save', async () => {
  setUp('editor');
  const dialog = await openWidgetDialog('Infobox', restricted);
  expect(findControls('Infobox text')[0].value).toBe('R&D\n\nTwo');
  await fill('Title', 'x');
  await fill('Title', '');
  expect(await dialog.save()).toBeNull();
});

// Changing the type must leave the groups alone for both roles. "For all users" clears them, which
// leaves an empty attribute rather than none.
test.each([
  ['editor', 'Idea', 'a,b'],
  ['user', 'Idea', 'a,b'],
  ['editor', 'For all users', ''],
] as const)(
  'keeps groups that cannot be loaded: %s presses "%s" and stores "%s"',
  async (role, control, groups) => {
    setUp(role);
    const dialog = await openWidgetDialog('Infobox', restricted);
    expect(findControls('For all users')).toHaveLength(role === 'editor' ? 1 : 0);
    await press(control);
    expect((await dialog.save())?.getAttribute('data-widget-visible-onlyif-groups')).toBe(groups);
  },
);

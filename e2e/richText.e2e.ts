/** Editing rich text on a content page: the stored markup, typing at blocks, pasting, links, anchors and the source. */
import type { Editor, HugeRTE } from 'hugerte';
import type { Page } from 'playwright-core';
import { describe, expect, test } from 'vitest';
import { menuId } from '../demo/data/installations';
import type { RichTextField } from '../src/editor/richtext/RichTextField';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop } from './support/app';
import { appForFile, openForTests } from './support/appForFile';
import { editorOf, openPageInEditor, richText, startAs } from './support/editor';

/**
 * Both names exist in the browser only. They may be used inside callbacks given to
 * `page.evaluate`, which are serialised and run in the page; in the test process itself they are
 * undefined.
 */
declare const hugerte: HugeRTE & { activeEditor: Editor };
declare const field: RichTextField;

const app = appForFile();
let page: Page;
// The setup fills the shared `page`, so a test must load its own markup before it touches the
// text. The clipboard permissions are needed for cutting, pasting and reading back a copied link.
openForTests(app, async () => {
  page = await startAs(app, { ...desktop, permissions: ['clipboard-read', 'clipboard-write'] });
  await openPageInEditor(page, menuId('phone-book'));
  // Puts the field object of the active editor on `window`, where the helpers below reach it as
  // `field`. It has to run after the editor is open, because the object is read from the editor's
  // options.
  await page.evaluate(() =>
    Object.assign(window, { field: hugerte.activeEditor.options.get('richTextField') }),
  );
});

/** Loads the markup, and puts the caret at the end of the element that matches the selector. Blocks are selected. */
const load = (html: string, selector = 'p') =>
  page.evaluate(
    ([html, selector]) => {
      const editor = hugerte.activeEditor;
      // The markup goes in as the stored value of the language now shown, not as an edit. That is
      // why `getChanges` can still return an empty object afterwards.
      field.refreshContents({ [field._currentLocale!]: html });
      editor.focus();
      // There must be a match, or the next line throws. With empty markup the default selector
      // still finds one, because the editor fills an empty body with a blank paragraph.
      const element = editor.getBody().querySelector(selector)!;
      // A block that is not editable cannot hold a caret, so it is selected whole. Otherwise the
      // offset counts child nodes, not letters: `<p>One</p>` has one text node, so offset 1 is its
      // end. An element without text gets offset 0.
      if (element.matches('[contenteditable=false]')) editor.selection.select(element);
      else editor.selection.setCursorLocation(element, element.textContent ? element.childNodes.length : 0);
      // The selection was set by script, so the editor is told to bring its toolbar state up to
      // date with it.
      editor.nodeChanged();
    },
    [html, selector],
  );
/**
 * Compares the whole string, so the order of attributes, line breaks and `&nbsp;` count. It polls
 * because the value may follow a key, a dialog or a paste with some delay.
 */
const expectValue = (html: string) =>
  expect.poll(() => page.evaluate(() => field.getValue()), { timeout: 10_000 }).toBe(html);
/**
 * Reads the edited contents by language, once and without polling. An empty object means that
 * nothing counts as edited; tests take `Object.values` so that they need not name the language.
 */
const getChanges = () => page.evaluate(() => field.getUpdatedContents());
const tool = (name: string) => editorOf(page).getByRole('button', { name, exact: true });
/**
 * Finds a dialog by the heading inside it, whichever of the two roles it has. The same locator
 * therefore serves ordinary dialogs and questions such as "Delete element".
 */
const dialog = (name: string) =>
  page.locator('[role=dialog], [role=alertdialog]').filter({ has: page.getByRole('heading', { name }) });

/**
 * Presses the keys strictly one after the other. An entry is one key or one chord, so 'Control+a'
 * is a single press and 'x' types a letter.
 */
async function press(...keys: string[]) {
  for (const key of keys) await page.keyboard.press(key);
}

/**
 * Waits until the dialog has left the document, since keys pressed earlier could still land in it
 * instead of in the text.
 */
async function answer(name: string, button: string) {
  await dialog(name).getByRole('button', { name: button, exact: true }).click();
  await dialog(name).waitFor({ state: 'detached' });
}

/**
 * Sends a made-up paste event with HTML only, at the current selection. A browser inserts nothing
 * of its own accord for a scripted event, so whatever appears was put there by the editor's own
 * handling. The system clipboard is not involved.
 */
const paste = (html: string) =>
  richText(page).evaluate((body, html) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', html);
    body.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, html);

/**
 * Three fixtures that the expected values repeat literally. `block` and `widget` must come back
 * unchanged, character by character, when the text around them is edited.
 */
const block = '<div class="mceNonEditable">Block</div>';
const table = '<table><tbody><tr><td>A</td></tr></tbody></table>';
/**
 * Holds things that an HTML editor tends to rewrite: escaped JSON in an attribute, a short colour,
 * an inline SVG and an empty paragraph. While it is loaded, tests find it by the class
 * `stored-markup`, which is not part of this string.
 */
const widget =
  '<div data-widget-src="internal://trovane.content.widgets.ExternalScript" data-widget-conf-a="{&quot;b&quot;:1}">' +
  '<h4 style="color:#f00">Note</h4><svg viewBox="0 0 1 1"><path d="M0"></path></svg><p></p></div>';

describe('what is stored', () => {
  test('markup that the editor would rewrite is no change until it is edited, even with a block selected', async () => {
    // The upper-case tag, the colour `#F00` and the line break between the blocks would all look
    // different after a round trip through the editor, so a comparison of rewritten markup would
    // report a change here.
    const stored = `<P style="color:#F00">One</P>\n<h5>Two</h5>${block}`;
    await load(stored);
    await richText(page).getByText('Block').click();
    // A double click presses the toggle twice, so the view ends as it began, while the editor has
    // had two occasions to report a change.
    await tool('Show blocks').dblclick();
    expect(await getChanges()).toEqual({});
    expect(await page.evaluate(() => Object.values(field.getContents()))).toEqual([stored]);
  });

  test('text counts as changed while it is still being typed, and widgets and blocks around it stay as they were', async () => {
    // An unknown element with an attribute and nested markup stands next to the widget, to show
    // that the field does not need to know a tag to preserve it.
    const rest = `${widget}<some-block mode="a"><em>x</em></some-block>`;
    await load(`<p>One</p>${rest}`);
    await page.keyboard.type('s');
    // There is no polling here on purpose: the letter must be in the changes as soon as it is
    // typed, for example when somebody saves at once.
    expect(Object.values(await getChanges())).toEqual([`<p>Ones</p>${rest}`]);
  });

  test('a corrected import keeps its lines and its embedded picture', async () => {
    const picture = '<img src="data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==">';
    const prices = '<tbody><tr><td>1</td></tr></tbody></table>';
    await load(
      // The field replaces a property of its form.
      `<form><input name="childNodes"></form><h4>Hours</h4>Monday<center>Contact</center><table><caption><p>Prices</p></caption>${prices}<p>${picture}On\ne</p>`,
      'p:last-child',
    );
    // Only this edit makes the corrected markup the value. Before it, the field would report the
    // stored import.
    await page.keyboard.type('s');
    // The heading and the centred text become `div` elements, the bare word gets a paragraph, and
    // the caption moves out in front of its table. The line break inside "On\ne" becomes a space,
    // hence "On es" after the typed letter.
    const lines = `<div>Hours</div><p>Monday</p><div>Contact</div><p>Prices</p><table>${prices}`;
    await expectValue(`${lines}<p>${picture}On es</p>`);

    // Selects the picture alone, so that cutting takes it and leaves the text of its paragraph.
    await page.evaluate(() => {
      const { selection } = hugerte.activeEditor;
      selection.select(hugerte.activeEditor.getBody().querySelector('img')!);
    });
    await press('ControlOrMeta+x');
    // The library deletes it a moment later, and puts the caret there.
    await expectValue(`${lines}<p>On es</p>`);
    // Goes to the end of the document first, so the picture has to reappear behind the text and
    // not where it was cut.
    await press('ControlOrMeta+End', 'ControlOrMeta+v');
    await expectValue(`${lines}<p>On es${picture}</p>`);
    // As after a change to another language.
    await load('<p>Eins</p>');
    // The clipboard outlives the change of contents, so the picture must also arrive with its full
    // data in a text that never contained it.
    await press('ControlOrMeta+v');
    await expectValue(`<p>Eins${picture}</p>`);
  });

  test('undo does not bring back the value that was shown before', async () => {
    await load('<p>English</p>');
    await press('x', 'Enter');
    await load('<p>Deutsch</p>');
    // Three undos are more than the single letter typed since the second load. If the history
    // reached back beyond that load, the English text would return.
    await press('y', 'Control+z', 'Control+z', 'Control+z');
    await expectValue('<p>Deutsch</p>');
  });

  test('formats are written as readers allow them', async () => {
    await load('<p>One</p>');
    // The caret stands at the end of the line, so this selects all of "One". Both formats then
    // apply to the same selection, and the heading replaces the paragraph while the struck text
    // stays a styled `span`.
    await press('Shift+Home');
    for (const name of ['Strikethrough', 'Heading 2']) await tool(name).click();
    await expectValue('<h2><span style="text-decoration: line-through;">One</span></h2>');
    expect(await findAccessibilityViolations(page, '.rich-text-field')).toEqual([]);
  });
});

describe('editing rules', () => {
  // Builds an editable region within a block that is otherwise locked. Backspace at its start must
  // not join its text with the paragraph before the block.
  const nested = (html: string) => `<div class="mceNonEditable"><div class="mceEditable">${html}</div></div>`;
  // Each row holds a title, the markup, where to put the caret, the keys and the result. The
  // letter typed last shows where the caret went: in "Ax" it had moved to the end of the paragraph
  // before. Elements with `data-mce-bogus` are excluded because the editor adds them for itself
  // and leaves them out of the value.
  test.each([
    [
      'Enter on a block opens a line above it',
      block,
      '.mceNonEditable:not([data-mce-bogus])',
      ['Enter', 'a'],
      `<p>a&nbsp;</p>${block}`,
    ],
    [
      'Backspace removes a blank paragraph',
      '<p>A</p><p>&nbsp;</p><p>B</p>',
      'p + p',
      ['Backspace', 'x'],
      '<p>Ax</p><p>B</p>',
    ],
    [
      'Backspace keeps a blank cell',
      '<table><tbody><tr><td>A</td><td>&nbsp;</td></tr></tbody></table>',
      'td + td',
      ['Backspace', 'x'],
      '<table><tbody><tr><td>A</td><td>x</td></tr></tbody></table>',
    ],
    [
      'Backspace stays inside an editable region',
      `<p>A</p>${nested('<p>B</p>')}`,
      'div p',
      ['Home', 'Backspace', 'x'],
      `<p>A</p>${nested('<p>xB</p>')}`,
    ],
  ])('%s', async (_, html, selector, keys, expected) => {
    await load(html, selector);
    await press(...keys);
    await expectValue(expected);
  });

  test.each([
    [
      'un-nests a quote',
      '<blockquote><blockquote><p>A</p></blockquote></blockquote>',
      'p',
      '<blockquote><p>A</p></blockquote>',
    ],
    [
      'takes a block out of its quote',
      `<blockquote><p>A</p>${block}<p>B</p></blockquote>`,
      'blockquote > div',
      `<blockquote><p>A</p></blockquote>${block}<blockquote><p>B</p></blockquote>`,
    ],
  ])('the quote button %s', async (_, html, selector, expected) => {
    await load(html, selector);
    // The button acts on the selection made by `load`. For a paragraph it takes away one level of
    // quoting; for a block in the middle it splits the quote in two, so that A and B both stay
    // quoted.
    await tool('Blockquote').click();
    await expectValue(expected);
  });

  test('deleting a block asks first, and is one undo step', async () => {
    const html = `<p>A</p>${widget}<p>B</p>`;
    // Selects the widget itself, so a single Backspace or Delete is aimed at the whole element.
    await load(html, '.stored-markup');
    await press('Backspace');
    await answer('Delete element', 'Keep it');
    await expectValue(html);
    // The block must still be selected after "Keep it", as nothing selects it again before this
    // key.
    await press('Delete');
    await answer('Delete element', 'Delete');
    await expectValue('<p>A</p><p>B</p>');
    // One undo has to restore the widget with its exact stored markup, not a half-finished state
    // in between.
    await press('Control+z');
    await expectValue(html);
  });

  test('a line is added after the selected text, also if that is everything', async () => {
    await load('<p>A</p><p>B</p>');
    await press('Control+a');
    // With everything selected, the line must be added behind B instead of replacing the text. The
    // blank paragraph after it gives the caret a place to go.
    await tool('Horizontal line').click();
    await expectValue('<p>A</p><p>B</p><hr><p>&nbsp;</p>');
  });

  test('a format that waits for text is no undo step', async () => {
    await load('<p>A</p>');
    // Three presses switch bold on, off and on again, so it is waiting when the B is typed. Undo
    // must stay disabled up to then, and afterwards a single undo removes the letter together with
    // its format.
    await press('Control+b', 'Control+b', 'Control+b');
    expect(await tool('Undo').isEnabled()).toBe(false);
    await page.keyboard.type('B');
    await expectValue('<p>A<strong>B</strong></p>');
    await press('Control+z');
    await expectValue('<p>A</p>');
  });

  test('bullets take the colour of their text, and lose it again', async () => {
    // Written the way browsers serialise colours, so that the loaded and the expected markup can
    // share one string.
    const red = 'style="color: rgb(255, 0, 0);"';
    await load(`<p><span ${red}>A</span></p>`);
    await tool('Bullet list').click();
    await expectValue(`<ul><li ${red}><span ${red}>A</span></li></ul>`);
    await press('Shift+Home');
    // Runs the command directly instead of going through the colour menu. Removing the colour from
    // the selected text must also clear the copy on the `li`, which the bullet takes its colour
    // from.
    await page.evaluate(() => hugerte.activeEditor.execCommand('mceRemoveTextcolor', 'forecolor' as never));
    await expectValue('<ul><li>A</li></ul>');
  });

  test('a click between two tables makes room for a paragraph', async () => {
    await load(`${table}${table}<p>End</p>`);
    // The helpers exist only in the editor. The last one lies between the tables and turns into a
    // real paragraph once it has text; the one that is not used never reaches the value.
    const helpers = richText(page).locator('[data-helper-paragraph]');
    expect(await helpers.count()).toBe(2);
    await helpers.last().click();
    await press('x');
    await expectValue(`${table}<p>x</p>${table}<p>End</p>`);
  });
});

describe('pasting', () => {
  // Imitates how a word processor writes a list: plain paragraphs with the level in a style and
  // the marker as text. `listItem(2, '1.', 'B')` is expected to become a numbered item nested
  // under the one before it, while '·' gives a bullet.
  const listItem = (level: number, marker: string, text: string) =>
    `<p style="mso-list:l0 level${level} lfo1"><span style="mso-list:Ignore">${marker}</span>${text}</p>`;

  // Each row pairs a source with the markup that should be left of it. In the first one `_Toc2`
  // survives because a link points to it, and `_Toc1` goes because none does. The page that poses
  // as the editor carries the library's own marker comment, which must not exempt it from
  // cleaning.
  test.each([
    [
      'a word processor',
      '<style>p{}</style><!--[if x]>y<![endif]--><p class="MsoNormal" style="mso-x:1"><a href="#_Toc2">A</a><o:p></o:p></p><h3 id="_Toc1">B</h3><h3 id="_Toc2">C</h3><h4>D</h4>',
      '<p><a href="#_Toc2">A</a></p><h3>B</h3><h3 id="_Toc2">C</h3><h3>D</h3>',
    ],
    [
      'a word processor, with the remarks of reviewers',
      '<h1><a name="_Toc1"></a>A</h1><p><a style="mso-comment-reference:J_1">B</a><span class="MsoCommentReference"><a href="#_msocom_1">[J1]</a></span></p><div style="mso-element:comment-list"><hr><p>Really?</p></div>',
      '<h1>A</h1><p>B</p>',
    ],
    [
      'a word processor, with lists, struck text and a local picture',
      `${listItem(1, '·', 'A')}${listItem(2, '1.', 'B')}${listItem(1, '·', '<s>C</s><img src="file:///C:/a.png">')}`,
      '<ul><li>A<ol><li>B</li></ol></li><li><span style="text-decoration: line-through;">C</span></li></ul>',
    ],
    [
      'a web page',
      '<section><span class="we-icon">J</span></section><section>A</section><section><div class="placeholder">B</div><p hidden>x</p><pre>C\nD</pre></section><h2 id="menu">E</h2><h2 id="food">F</h2>',
      '<p>A</p><p>B</p><p>C<br>D</p><h2>E</h2><h2 id="food">F</h2>',
    ],
    [
      'a page that poses as the editor',
      `<!-- x-hugerte/html --><p style="position:fixed">A</p>${widget}`,
      '<p>A</p><h3>Note</h3><p>&nbsp;</p>',
    ],
    [
      'an online document',
      '<b style="font-weight:normal"><p>A</p><p><span style="font-weight:700;font-family:Arial">B</span></p></b>',
      '<p>A</p><p><span style="font-weight: bold;">B</span></p>',
    ],
    [
      'a hostile page',
      '<p onclick="top.ran=1">A<script>top.ran=1</script><img src="data:," onerror="top.ran=1"></p><iframe srcdoc="<script>top.ran=1</script>"></iframe><p><a href="javascript:top.ran=1">B</a></p>',
      '<p>A</p><p><a>B</a></p>',
    ],
  ])('cleans markup from %s, and puts all of it in place of a selected block', async (_, html, expected) => {
    // The markup is pasted twice: over a selected block, which it must replace completely, and
    // then into an empty text. Both have to give the same result.
    await load(block, '.mceNonEditable:not([data-mce-bogus])');
    await paste(html);
    await expectValue(expected);
    await load('');
    await paste(html);
    await expectValue(expected);
    // The scripts and handlers in the hostile markup would set `ran` on the top window, so its
    // absence shows that none of them ran during either paste.
    expect(await page.evaluate(() => 'ran' in window)).toBe(false);
  });

  test('a chapter that is pasted after its table of contents stays linked', async () => {
    await load('');
    await paste('<p><a href="#_Toc1">A</a></p>');
    // The first chapter id is kept because the text already links to it, and `_Toc2` is dropped
    // because nothing does. The check must therefore include the existing text, not just the
    // pasted part.
    await paste('<h1><a name="_Toc1"></a><a name="_Toc2"></a>A</h1>');
    await expectValue('<p><a href="#_Toc1">A</a></p><h1><a name="_Toc1"></a>A</h1>');
  });

  test('a table comes with a warning, and keeps its header row', async () => {
    await load('');
    // Puts a head in front of the body of the fixture. In the result its row has a `tbody` of its
    // own, but the cell is still a `th`.
    await paste(table.replace('<tbody>', '<thead><tr><th>H</th></tr></thead><tbody>'));
    await answer('Check your table', 'OK');
    await expectValue(table.replace('<tbody>', '<tbody><tr><th>H</th></tr></tbody><tbody>'));

    await load(table, 'td');
    await page.evaluate(() => hugerte.activeEditor.execCommand('mceTableCellProps'));
    // Neither the editor nor the readers' allow-list would keep a scope.
    const properties = page.getByRole('dialog', { name: 'Cell Properties' });
    // Waits for a field that is known to be there. Counting at once could find no "Scope" merely
    // because the dialog is not filled yet.
    await properties.getByText('Cell type').waitFor();
    expect(await properties.getByText('Scope').count()).toBe(0);
    await properties.getByRole('button', { name: 'Cancel' }).click();
  });

  test('a row is aligned in its dialog, which is inside the window above a long page', async () => {
    // An empty string removes the inline height again, which matters because later tests use the
    // same page.
    const setPageHeight = (minHeight: string) =>
      page.evaluate(
        height => document.getElementById('wrapper')?.style.setProperty('min-height', height),
        minHeight,
      );
    await setPageHeight('4000px');
    await load(table, 'td');
    await page.evaluate(() => hugerte.activeEditor.execCommand('mceTableRowProps'));
    const properties = page.getByRole('dialog', { name: 'Row Properties' });
    await properties.getByRole('button', { name: 'Alignment' }).click();
    await page.getByRole('menuitemcheckbox', { name: 'Right' }).click();
    await properties.getByRole('button', { name: 'Save' }).click();
    await setPageHeight('');
    const cell = richText(page).locator('td');
    // Asks for the computed alignment of the cell, so it does not matter whether the style was
    // written on the row or on the cell.
    expect(await cell.evaluate(element => getComputedStyle(element).textAlign)).toBe('right');
  });

  test('a widget that is cut and pasted keeps its stored markup', async () => {
    await load(`${widget}<p>A</p>`, '.stored-markup');
    // Unlike deleting, cutting asks no question: the value changes without any dialog being
    // answered.
    await press('Control+x');
    await expectValue('<p>A</p>');
    await richText(page).getByText('A', { exact: true }).click();
    await press('End', 'Control+v');
    await expectValue(`<p>A</p>${widget}`);
  });
});

test('the toolbar works by keyboard, and Escape in it returns to the text without closing the editor', async () => {
  await load('<p>One</p>');
  // Selects the line, moves the focus to the toolbar, goes on to the next group and presses its
  // first button, which is bold.
  await press('Shift+Home', 'Alt+F10', 'Tab', 'Enter');
  await expectValue('<p><strong>One</strong></p>');
  await press('Alt+F10', 'Escape', 'End', 's');
  await expectValue('<p><strong>Ones</strong></p>');
  await tool('Table').click();
  await press('Escape');
  await page.getByRole('menu').waitFor({ state: 'detached' });
  await richText(page).click();
  // Escape was meant for the menu alone. Had it reached the surrounding page editor as well, that
  // would now ask whether to discard the changes.
  expect(await dialog('Discard changes?').count()).toBe(0);
});

test('a link is added, refused when it would run script, and removed', async () => {
  await load('<p>See<br>the plan</p>');
  await press('Control+a', 'Control+k');
  const url = dialog('Add link').getByLabel('Web or email address');
  await url.fill('javascript:alert(1)');
  await url.press('Enter');
  // The dialog stays open after a refusal, so the same input can be corrected below.
  await page.getByText('Please enter a valid address.').waitFor();
  expect(await findAccessibilityViolations(page, '.link-dialog')).toEqual([]);
  await url.fill('example.com/plan');
  await answer('Add link', 'OK');
  // Typed directly after the dialog closes, this must land behind the link and not become part of
  // its text.
  await press('!');
  const link = (text: string) =>
    `<a href="https://example.com/plan" target="_blank" rel="noopener">${text}</a>`;
  await expectValue(`<p>${link('See')}<br>${link('the plan')}!</p>`);
  await richText(page).getByText('the plan', { exact: true }).click();
  await tool('Add or edit link').click();
  await answer('Edit link', 'Remove link');
  await expectValue(`<p>${link('See')}<br>the plan!</p>`);
});

test('an anchor needs a free id, offers its link, and is not pasted twice', async () => {
  await load('<p id="top-news">News</p><h2>Canteen</h2>', 'h2');
  await tool('Add or edit anchor').click();
  const id = dialog('Add anchor').getByLabel('Anchor ID');
  await expect.poll(() => id.evaluate(input => input === document.activeElement)).toBe(true);
  // Maps each refused id to a part of its message. 'Top-News' clashes with the existing
  // `top-news`, so upper and lower case make no difference.
  const refusals = {
    'A b': 'without spaces',
    'Top-News': 'already used',
    content: 'reserved',
    location: 'reserved',
  };
  for (const [value, message] of Object.entries(refusals)) {
    // A valid id clears the message first. Without this step, the "reserved" shown for `content`
    // would also satisfy the check for `location`.
    await id.fill('free');
    await dialog('Add anchor').getByRole('alert').waitFor({ state: 'detached' });
    await id.fill(value);
    await dialog('Add anchor').getByRole('alert').filter({ hasText: message }).waitFor();
  }
  // The id is stored in lower case, as `food`.
  await id.fill('Food');
  await answer('Add anchor', 'OK');
  await expectValue('<p id="top-news">News</p><h2 id="food">Canteen</h2>');

  const heading = richText(page).locator('h2');
  await heading.hover();
  await heading.getByLabel('Copy link').click();
  await page.getByText('Link copied').waitFor();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(
    /^http:\/\/[^/]+\/content\/[^:]+#food$/,
  );

  await heading.click();
  // Edits the heading, which must keep its id, and then opens a new paragraph that receives the
  // paste.
  await press('End', 'x', 'Backspace', 's', 'Enter');
  await paste('<p id="food">Again</p><p>More</p>');
  // The id that is already in the text wins. The pasted paragraph keeps its words, loses its id,
  // and the editor is told which one was removed.
  await page.getByText('were removed from the pasted content: food').waitFor();
  await expectValue('<p id="top-news">News</p><h2 id="food">Canteens</h2><p>Again</p><p>More</p>');
  await heading.hover();
  await heading.getByLabel('Remove anchor').click();
  await expectValue('<p id="top-news">News</p><h2>Canteens</h2><p>Again</p><p>More</p>');
});

test('the source is no change until it is edited, and Escape asks before an edit is dropped', async () => {
  await load(`<ul><li>A</li></ul>${widget}`, 'li');
  await tool('Source code').click();
  await answer('Source code', 'OK');
  // Confirming the dialog without typing must not write back the markup as the editor would format
  // it.
  expect(await getChanges()).toEqual({});

  await tool('Source code').click();
  await dialog('Source code').getByRole('textbox').fill('<p>B<script>top.ran=1</script></p>');
  // Escape is pressed on a button rather than in the text box, so the question has to come
  // wherever the focus is in the dialog.
  await dialog('Source code').getByRole('button', { name: 'Cancel' }).press('Escape');
  await answer('Discard changes?', 'Keep editing');
  await answer('Source code', 'OK');
  expect(Object.values(await getChanges())).toEqual(['<p>B</p>']);
});

test('the caret stays after a menu was closed with Escape, and after a change of the source', async () => {
  await load('<p>A</p><p>B</p>', 'p + p');
  await tool('Table').click();
  await page.getByRole('menu').first().waitFor();
  await press('Escape', 's');
  await expectValue('<p>A</p><p>Bs</p>');

  await tool('Source code').click();
  // The first line turns into a heading while the second stays the same. The "t" typed next shows
  // that the caret is still behind "Bs" after the contents were replaced.
  await dialog('Source code').getByRole('textbox').fill('<h2>A</h2><p>Bs</p>');
  await answer('Source code', 'OK');
  await press('t');
  await expectValue('<h2>A</h2><p>Bst</p>');
});

test('an editor that could not be loaded says so, and starts with the stored text at the second try', async () => {
  // A page of its own, because the shared one has loaded the editor already and would not request
  // it again.
  const page = await startAs(app);
  // Recognises the script that contains the editor by a class name in its text, since the path
  // alone does not tell. That request is aborted, and the other scripts are passed on unchanged.
  await page.route(/\/js\/async\//, async route => {
    const response = await route.fetch();
    await ((await response.text()).includes('tox-editor-container')
      ? route.abort()
      : route.fulfill({ response }));
  });
  await page.evaluate(id => NavigationMgr.goTo(`/content/page/${id}`), menuId('phone-book'));
  await page.locator('.page.staticPage .rich-text').waitFor();
  await page.locator('.header-button-admin-link:visible').last().click();
  await page.getByText('The editor could not be loaded.').waitFor();
  // Ends the interception and waits for handlers that are still running, so that the second try
  // gets the real script.
  await page.unrouteAll({ behavior: 'wait' });
  await page.getByRole('button', { name: 'Try again' }).click();
  await richText(page).getByText('112').first().waitFor();
});

/** Widgets in the editor: adding and moving them, undo, and keeping their stored markup. */
import type { Page, Route } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { WIDGET_PAGES } from '../demo/data/widgetPages';
import { block, widget } from '../demo/data/widgetPages/markup';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, startApp, type TestApp } from './support/app';
import { becomes } from './support/becomes';
import { pressEditorLink, richText, save, saveButton } from './support/editor';
import { createGate } from './support/holdBack';
import {
  confirmSettings,
  editPageWith,
  openFromMenu,
  openSettings,
  placed,
  pressMenuButton,
  selectWidget,
  settingsDialog,
  storedHTML,
  storedPage,
  toolbarButton,
} from './support/widgets';

/**
 * The app is started once for the file, while each test assigns a new page. The helpers below read
 * this variable when they are called, so a test must assign it before using them.
 */
let app: TestApp;
let page: Page;
beforeAll(async () => {
  app = await startApp();
});
// Closes the whole context, so that neither routes nor cookies of one test reach the next.
afterEach(() => page.context().close());
afterAll(() => app.close());

/**
 * Reads again until the matcher passes, for at most 10 seconds instead of the configured 15.
 */
const poll = <T>(read: () => T) => expect.poll(read, { timeout: 10_000 });
/**
 * Traces of the editor's own rendering, none of which may get into the stored markup.
 */
const editorAttributes = /data-react|data-mce|contenteditable="true"|overlay-menu|stored-markup/;

/**
 * The label is inserted as markup, so a test can also pass tags in it.
 */
const button = (label: string) => widget('Button', { conf: { href: 'https://kvor.example/' } }, label);
/**
 * Each argument becomes one column. The grid type is fixed, so callers pass two, with an empty
 * string for an empty column.
 */
const section = (...columns: string[]) =>
  widget('Section', { conf: { 'grid-type': '50-50' } }, columns.map(html => `<div>${html}</div>`).join(''));

/** Returns the editor's content as a short text with the nested widget types and texts. */
const outline = () =>
  page.evaluate(() => {
    // This callback runs in the browser and cannot use anything from the test file, so the type
    // and the helper are declared inside it.
    const { hugerte } = globalThis as unknown as { hugerte: { activeEditor: { getContent(): string } } };
    // Works from the inside out: texts are trimmed, empty ones dropped, and the rest joined with
    // spaces. A section with a paragraph "Left" and a button "Go" becomes "Section50-50(Left
    // Button(Go))".
    const describe = (node: Node): string => {
      const inner = [...node.childNodes].map(describe).filter(Boolean).join(' ');
      if (!(node instanceof HTMLElement)) return node.textContent?.trim() ?? '';
      // The dataset turns data-widget-type into widgetType, and the others likewise. Titles and
      // other settings are not read, so changing them leaves the outline as it is.
      const { widgetType, widgetOnCard, widgetConfGridType = '' } = node.dataset;
      // A star marks a widget on a card. Elements without a widget type, such as paragraphs and
      // blocks, contribute only their text.
      return widgetType
        ? `${widgetType}${widgetConfGridType}${widgetOnCard === 'true' ? '*' : ''}(${inner})`
        : inner;
    };
    // Uses the content as the editor hands it out, not the DOM on the screen, so that menus and
    // rendered previews do not count.
    return describe(new DOMParser().parseFromString(hugerte.activeEditor.getContent(), 'text/html').body);
  });
/**
 * Polled, because widgets render and keys take effect with a delay.
 */
const expectOutline = (expected: string) => poll(outline).toBe(expected);
/**
 * Answers for this moment only; where the state is still about to change, the caller has to poll
 * it.
 */
const isUndoEnabled = () => toolbarButton(page, 'Undo').isEnabled();

/**
 * Clicking sets the caret somewhere in the text, and End moves it behind the last character of the
 * line. With an empty string, this only places the caret.
 */
async function typeAfter(text: string, typed: string) {
  await richText(page).getByText(text, { exact: true }).click();
  await page.keyboard.press('End');
  await page.keyboard.type(typed);
}

/** Ignores what the editor may change in ordinary text: the order of attributes, and line breaks between tags. */
const normalize = (html: string) =>
  page.evaluate(html => {
    const { body } = new DOMParser().parseFromString(html.replace(/>\s+</g, '><'), 'text/html');
    // Removing an attribute and setting it again puts it at the end, so going through them by name
    // leaves them sorted. The list is copied first, because the element's own list changes during
    // the loop.
    for (const element of body.querySelectorAll('*'))
      for (const attribute of [...element.attributes].sort((a, b) => a.name.localeCompare(b.name)))
        element.setAttributeNode(element.removeAttributeNode(attribute));
    // Puts each tag on its own line, so that a failed comparison points to the element that
    // differs.
    return body.innerHTML.replaceAll('><', '>\n<');
  }, html);

async function press(...keys: string[]) {
  for (const key of keys) await page.keyboard.press(key);
}

/** Markup that the editor would change if it were not protected. */
const fragile = [
  widget('ExternalSearchBar', { conf: { url: 'https://kvor.example/?q=' } }),
  widget(
    'Weather',
    { title: 'Unknown' },
    block('infobox-block', { type: 'info', 'on-card': false }, '<p>Sunny</p>'),
  ),
  block('unknown-block', { size: 3, 'on-card': false }, 'Kept'),
  widget('Infobox', {}, '<p>No card,\ntwo  lines</p>'),
  widget('StaticContent', { conf: { design: 2 } }, 'Visited m<sup>2</sup>'),
].join('');

/** Nine of the page's widgets are unknown or have no settings, and are shown as boxes. */
const allRendered = () => becomes(() => placed(page, '.stored-markup').count(), 9);

test('a page with every widget and block is stored unchanged, and an edit beside them changes none', async () => {
  // A page without English content yields undefined, which join turns into an empty string.
  const demoPages = WIDGET_PAGES.map(({ contents }) => contents.en_US?.content).join('');
  // The fragile markup appears twice, at the top level and in a column, because nested widgets
  // must survive as well.
  const html = `<p>Top</p>${fragile}${section(fragile, '')}${demoPages}`;
  page = await editPageWith(app, html);
  await placed(page, '.portfolio-wrapper').first().waitFor();
  await placed(page, 'accordion-block .widget-card').first().waitFor();
  await allRendered();
  // Rendering changes the editor's DOM, but must not count as a change by the user.
  expect(await isUndoEnabled()).toBe(false);
  await save(page);
  // Compared without normalizing: a page that was only opened and saved must stay the same to the
  // character.
  expect(storedHTML(app)).toBe(html);

  await pressEditorLink(page);
  await placed(page, '.portfolio-wrapper').first().waitFor();
  await allRendered();
  // Clicks inside a widget and into the empty column put the caret there, which alone must not
  // change the section.
  await placed(page, '.section-wrapper').getByText('Visited').click();
  await placed(page, '.ui-commons__section__column').nth(1).click();
  await typeAfter('Top', '!');
  await save(page);
  // The section must be identical even after an edit elsewhere. Only the page as a whole is
  // compared loosely, in the next line.
  expect(storedHTML(app)).toContain(section(fragile, ''));
  expect(await normalize(storedHTML(app))).toBe(await normalize(html.replace('Top', 'Top!')));
}, 180_000);

test('content that begins and ends with a widget is selected whole, replaced, and pasted into another editor', async () => {
  const html = section(fragile, '') + button('Go');
  page = await editPageWith(app, html);
  // Starts from a selected widget at the very end, where there is no text beside it that could
  // hold the caret.
  await selectWidget(placed(page, '.button-wrapper'));
  await press('Control+a', 'Control+c');
  // Typing has to replace both widgets, the first and the last, so that nothing but the text
  // remains.
  await page.keyboard.type('New');
  await expectOutline('New');
  await save(page);

  await pressEditorLink(page);
  // Types nothing, but puts the caret behind the text, so that the paste adds to it instead of
  // replacing it.
  await typeAfter('New', '');
  await press('Control+v');
  await placed(page, '.button-wrapper').waitFor();
  await save(page);
  // Pasting may leave a space between two tags; apart from that, the copied markup must arrive
  // unchanged.
  expect(storedHTML(app).replace(/> </g, '><')).toBe(`<p>New</p>${html}`);
});

test('text typed while a widget renders stays; a widget that cannot be loaded is kept and tried again', async () => {
  page = await editPageWith(app, '<p>Top</p>');
  // Requests for the widgets' code wait at this gate. After the release they pass without waiting,
  // and isOnline decides whether they succeed.
  const { released, release } = createGate();
  let isOnline = false;
  await page.route('**/static/js/async/**', async route => {
    await released;
    await (isOnline ? route.continue() : route.abort());
  });
  // The widgets are inserted only after the route is in place, so that the code they need is held
  // back.
  await page.evaluate(
    html => {
      const { hugerte } = globalThis as unknown as {
        hugerte: { activeEditor: { setContent(html: string): void } };
      };
      hugerte.activeEditor.setContent(html);
    },
    `<p>Top</p>${section('<p>Left</p>', button('Go'))}`,
  );

  // The widgets are still waiting for their code here, and finishing or failing later must not
  // undo this text.
  await typeAfter('Top', ' one');
  release();
  await page.locator('.growl', { hasText: /connection/i }).waitFor();
  // After the failure, the markup of the section and of the button inside it must still be in the
  // content.
  await expectOutline('Top one Section50-50(Left Button(Go))');

  // Must precede the event, because the new attempt's requests read it.
  isOnline = true;
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await placed(page, '.section-wrapper .button-wrapper').waitFor();
  // No click comes before this, so the text lands behind "one" only if rendering the widgets left
  // the caret in place.
  await page.keyboard.type(' two');
  await expectOutline('Top one two Section50-50(Left Button(Go))');
});

test('each change of a section and its widgets is one undo step', async () => {
  page = await editPageWith(app, '<p>Top</p>');
  // Holds the expected outlines in order, beginning with the initial content. The undo and redo
  // loops below walk through this list.
  const steps = ['Top'];
  // Adds the outline only once it has been reached, so the list never holds a state that the
  // editor did not show.
  const expectStep = async (expected: string) => {
    await expectOutline(expected);
    steps.push(expected);
  };
  const sectionWrapper = placed(page, '.section-wrapper');
  const buttonWrapper = placed(page, '.button-wrapper');

  await typeAfter('Top', '');
  await toolbarButton(page, 'Sections').click();
  await page.locator('.sections-bar').waitFor();
  expect(await findAccessibilityViolations(page, '.sections-bar')).toEqual([]);
  await toolbarButton(page, 'Section 50-50').click();
  await expectStep('Top Section50-50()');

  // The last editable area of the section is its right column. The outline does not tell columns
  // apart, so it shows the text only as part of the section.
  await sectionWrapper.locator('[contenteditable="true"]').last().click();
  await page.keyboard.type('Right');
  await expectStep('Top Section50-50(Right)');

  // A widget does not replace the selected text.
  await press('Shift+Home');
  const dialog = await openFromMenu(page, 'Button');
  await dialog.getByRole('textbox', { name: 'Label' }).fill('Go');
  await dialog.getByRole('textbox', { name: 'Target' }).fill('https://kvor.example/');
  await confirmSettings(page);
  await expectStep('Top Section50-50(Right Button(Go))');

  // A double click opens the settings of the existing widget. The locator from above can be used
  // again, because it searches anew at each use.
  await buttonWrapper.dblclick();
  await dialog.getByRole('textbox', { name: 'Label' }).fill('Run');
  await confirmSettings(page);
  await expectStep('Top Section50-50(Right Button(Run))');

  await pressMenuButton(buttonWrapper, 'toggle-card');
  await expectStep('Top Section50-50(Right Button*(Run))');

  await selectWidget(sectionWrapper);
  // The section already has this layout, so pressing it must add no undo step. Only the change to
  // a single column counts, which also joins the contents of both columns.
  await toolbarButton(page, 'Section 50-50').click();
  await toolbarButton(page, 'Section 100').click();
  await expectStep('Top Section100(Right Button*(Run))');

  // The section is still selected, so the new widget goes behind it and not into it.
  await openFromMenu(page, 'Infobox');
  await confirmSettings(page);
  await expectStep('Top Section100(Right Button*(Run)) Infobox*()');

  await pressMenuButton(buttonWrapper, 'delete');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  // Not added to the list, because the first undo must lead to the state before this one.
  await expectOutline('Top Section100(Right) Infobox*()');

  // Eight changes were made and the list has eight entries, so eight undos lead from the deletion
  // back to "Top". An extra step anywhere would shift all the outlines after it.
  for (const step of steps.toReversed()) {
    await toolbarButton(page, 'Undo').click();
    await expectOutline(step);
  }
  expect(await isUndoEnabled()).toBe(false);
  // Leaves out "Top", which is the current state. Seven redos end before the deletion, so the
  // button is there again.
  for (const step of steps.slice(1)) {
    await toolbarButton(page, 'Redo').click();
    await expectOutline(step);
  }
  // The outline shows only the markup; this also checks that the button is rendered again after
  // the redo.
  await buttonWrapper.getByText('Run').waitFor();
});

test('a section moves with its widgets, a copy is a widget of its own, and a button can be aligned', async () => {
  page = await editPageWith(app, `${section('<p>Left</p>', button('Go'))}<p>Middle</p><p>End</p>`);
  // Both positions are measured before anything moves. The condition on the card waits until the
  // section is rendered and has its final size.
  const [from, to] = [
    await placed(page, '.section-wrapper:has(.widget-card)').boundingBox(),
    await richText(page).getByText('Middle').boundingBox(),
  ];
  await richText(page).getByText('End').click();
  // Close to the corner, the pointer takes hold of the section itself and not of the button
  // inside.
  await page.mouse.move(from!.x + 3, from!.y + 3);
  await page.mouse.down();
  // Moves in ten steps, because dragging begins only when the pointer moves while the button is
  // down. The target lies to the right of the word, in the middle of its line.
  await page.mouse.move(to!.x + 200, to!.y + to!.height / 2, { steps: 10 });
  // The editor moves the caret to the pointer with a delay.
  await poll(() => richText(page).evaluate(() => getSelection()?.anchorNode?.textContent)).toBe('Middle');
  // The section is dropped where the caret is, so releasing the mouse has to wait for the check
  // above.
  await page.mouse.up();
  await expectOutline('Middle Section50-50(Left Button(Go)) End');

  const buttons = placed(page, '.button-wrapper');
  await selectWidget(buttons);
  await page.keyboard.press('Control+c');
  await typeAfter('End', '');
  await page.keyboard.press('Control+v');
  await poll(() => buttons.count()).toBe(2);
  // Only the copy may get the star. If it shared its data with the original, both would change.
  await pressMenuButton(buttons.last(), 'toggle-card');
  await expectOutline('Middle Section50-50(Left Button(Go)) End Button*(Go)');

  await selectWidget(buttons.last());
  await toolbarButton(page, 'Align center').click();
  await save(page);
  // Exactly one of the two buttons may carry the alignment, namely the one that was selected.
  expect(storedHTML(app).match(/style="text-align: center;"/g)).toHaveLength(1);
  expect(storedHTML(app)).not.toMatch(editorAttributes);
});

test('a section and a widget are added by keyboard alone', async () => {
  page = await editPageWith(app, '<p>Top</p>');
  await typeAfter('Top', '');
  // Copies "Top" for the paste further down, and leaves it selected so that adding a widget has
  // something it could wrongly replace.
  await press('Shift+Home', 'Control+c');
  // Presses Tab until the focused element has the given name, and then Enter. The limit of 40
  // keeps a missing element from causing an endless loop; the checks that follow then fail.
  const tabTo = async (name: string) => {
    // The label goes first, because buttons with only an icon have no text of their own.
    const focusedName = () =>
      page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent);
    for (let count = 0; count < 40 && (await focusedName()) !== name; count += 1)
      await page.keyboard.press('Tab');
    await page.keyboard.press('Enter');
  };
  // The editor's shortcut that moves the focus from the text to the toolbar.
  await page.keyboard.press('Alt+F10');
  await tabTo('Add widget');
  await page.getByRole('dialog', { name: 'Add Widget' }).waitFor();
  await poll(() => findAccessibilityViolations(page, '.modal-overlay')).toEqual([]);
  await tabTo('Infobox');
  await settingsDialog(page).waitFor();
  await tabTo('OK');
  await settingsDialog(page).waitFor({ state: 'detached' });
  await expectOutline('Top Infobox*()');
  // The new widget is selected, but not replaced.
  await press('Control+v');
  await expectOutline('Top Infobox*() Top');

  await page.keyboard.press('Alt+F10');
  await tabTo('Sections');
  // The bar with the layouts must be there before Tab can reach its buttons.
  await toolbarButton(page, 'Section 100').waitFor();
  await tabTo('Section 66-33');
  await expectOutline('Top Infobox*() Top Section66-33()');

  const cardSwitch = page.getByRole('switch', { name: 'Show page as card' });
  // Read before pressing, so that the test expects the opposite of whatever the page started with.
  const isCard = await cardSwitch.isChecked();
  await cardSwitch.press('Space');
  await save(page);
  expect(storedPage(app)?.config?.showPageBackground).toBe(!isCard);
});

test('widgets and blocks are configured, put on a card, moved and deleted by keyboard alone', async () => {
  const html = `<p>Top</p>${section(button('Go'), '')}${block('infobox-block', { type: 'info' }, '<p>Hi</p>')}`;
  page = await editPageWith(app, html);
  await placed(page, '.button-wrapper').waitFor();
  await placed(page, 'infobox-block .widget-card').waitFor();
  // Needs a selected widget or block: Tab enters its menu at the first entry, the settings, and
  // Enter opens them. Enter in the text field confirms the dialog, and the heading shows that the
  // new title was rendered.
  const setTitle = async (title: string) => {
    await press('Tab', 'Enter');
    await settingsDialog(page).getByRole('textbox', { name: 'Title' }).first().fill(title);
    await press('Enter');
    await settingsDialog(page).waitFor({ state: 'detached' });
    await richText(page).getByRole('heading', { name: title }).first().waitFor();
  };
  await typeAfter('Top', '');

  // Select the section, move through its menu into the first column, and select the button there.
  await press('ArrowRight', 'ArrowRight', 'Tab', 'Tab', 'Tab', 'Tab', 'ArrowRight', 'ArrowRight');
  await setTitle('Button');
  // One entry below the settings is the switch for the card.
  await press('Tab', 'ArrowDown', 'Space');
  await expectOutline('Top Section50-50(Button*(Go)) Hi');
  await placed(page, '.button-wrapper.widget-on-card').waitFor();
  // The first press takes the button out of the section, the second one past the block.
  await press('Alt+ArrowDown', 'Alt+ArrowDown');
  await expectOutline('Top Section50-50() Hi Button*(Go)');
  // Undo takes back only the last move, which leaves the button between the section and the block.
  // Moving up then passes the whole section instead of entering it.
  await press('Control+z', 'Alt+ArrowUp');
  await expectOutline('Top Button*(Go) Section50-50() Hi');

  // Selects everything, then moves to the end and one step back, which selects the block there.
  await press('Control+a', 'ArrowRight', 'ArrowLeft');
  await setTitle('Block');
  // Escape leaves the menu and Tab enters it again at the first entry. From there, ArrowUp wraps
  // around to the last one, which deletes.
  await press('Tab', 'Escape', 'Tab', 'ArrowUp', 'Enter');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).press('Enter');
  await expectOutline('Top Button*(Go) Section50-50()');
});

test('beside a frame, the menu of a block works by touch and by mouse, and undo brings the block back whole', async () => {
  // Blocks have no widget type, so the outlines below show the first as plain "Go" and the second
  // not at all.
  const blocks = block('button-block', {}, 'Go') + block('embedded-block', { url: 'https://kvor.example/' });
  // Playwright allows tap only in a context with touch; the mouse works there as well.
  page = await editPageWith(app, `<p>Top</p>${blocks}<p>End</p>`, { ...desktop, hasTouch: true });
  const buttonBlock = placed(page, 'button-block');
  await placed(page, 'embedded-block iframe').waitFor({ state: 'attached' });
  await selectWidget(buttonBlock);
  await buttonBlock.getByRole('button', { name: 'Turn card on or off' }).tap();
  await poll(() => buttonBlock.getAttribute('on-card')).toBe('true');

  // There is no click between the two keys, so the block must still be selected after the undo in
  // order to move.
  await press('Control+z', 'Alt+ArrowUp');
  await expectOutline('Go Top End');

  // The second time, the dialog opens without a delay.
  for (let count = 0; count < 2; count += 1) {
    await openSettings(page, buttonBlock);
    // Closes the dialog without applying anything, so the next pass starts from the same block.
    await press('Escape');
    await settingsDialog(page).waitFor({ state: 'detached' });
  }
});

test('a group that cannot be loaded stays in the restriction, and a cleared setting is removed', async () => {
  // Widgets and blocks store the same restriction under different names, so both are tested.
  const attributes = { 'data-widget-visible-onlyif-groups': 'gone' };
  const departures = { stop: 'Plant Nord', departures: 2, greet: true, 'group-visibility-onlyif': 'gone' };
  page = await editPageWith(
    app,
    `<p>Top</p>${widget('Infobox', { attributes })}${block('valley-departures', departures)}`,
  );
  for (const selector of ['.infobox-wrapper', 'valley-departures']) {
    const dialog = await openSettings(page, placed(page, selector));
    await dialog.getByRole('textbox', { name: 'Title' }).first().fill('Members');
    await poll(() => findAccessibilityViolations(page, '.modal-overlay')).toEqual([]);
    // Only the block has this field. Clearing it must drop the attribute, while the untouched
    // "greet" stays.
    if (selector === 'valley-departures')
      await dialog.getByRole('textbox', { name: 'Number of departures' }).fill('');
    await confirmSettings(page);
  }
  await save(page);
  expect(storedHTML(app).match(/title="Members"/g)).toHaveLength(2);
  // The pattern covers both spellings, so two matches mean that the widget and the block each kept
  // their group.
  expect(storedHTML(app).match(/(onlyif-groups|onlyif)="gone"/g)).toHaveLength(2);
  expect(storedHTML(app)).toContain('greet="true"');
  expect(storedHTML(app)).not.toContain('departures="2"');
});

test('an edited video keeps the groups that may see it, and a new film does not get the old picture', async () => {
  const attributes = { 'data-widget-visible-onlyif-groups': 'gone' };
  const [first, second] = ['first', 'second'].map(name => `https://kvor.example/${name}.mp4`);
  // The picture belongs to the first film, so it has to go when the address changes.
  const conf = { url: first, 'thumbnail-url': 'https://kvor.example/first.jpg' };
  page = await editPageWith(app, `<p>Top</p>${widget('VideoBlock', { title: 'Film', conf, attributes })}`);
  const dialog = page.locator('.dialog.video-dialog');
  const { released, release } = createGate();
  // The first pass confirms the address that is already there, which must not count as a change.
  // The second enters a new one, whose check is still held back when the loop ends, so undo is
  // disabled both times.
  for (const url of [first, second]) {
    await placed(page).click();
    await toolbarButton(page, 'Add or edit video').click();
    await dialog.locator('.input-group.file input').fill(url);
    // Saving waits for the player's code, which checks the new film.
    if (url === second) await page.route(/\/js\/async\//, route => released.then(() => route.continue()));
    await dialog.locator('.ok-button').click();
    await dialog.waitFor({ state: 'detached' });
    expect(await isUndoEnabled()).toBe(false);
  }
  // While the new film is being checked, the page cannot be saved, or the old film would be
  // stored.
  await poll(() => saveButton(page).isDisabled()).toBe(true);
  release();
  await poll(isUndoEnabled).toBe(true);
  await save(page);
  // The same widget with the new address, the title and the groups, but without the picture.
  const expected = widget('VideoBlock', { title: 'Film', conf: { url: second }, attributes });
  expect(await normalize(storedHTML(app))).toBe(await normalize(`<p>Top</p>${expected}`));
});

test('the editor waits for a dialog that is slow to open, unless its language is changed', async () => {
  const attributes = { 'data-widget-visible-onlyif-groups': 'slow' };
  const restricted = widget('StaticContent', { conf: { design: 2 }, attributes }, '<p>Old</p>');
  page = await editPageWith(app, `<p>Top</p>${restricted}`);
  // Collects the requests without answering them, so that each dialog keeps waiting until the test
  // aborts its request.
  const routes: Route[] = [];
  await page.route('**/api/groups/slow*', route => void routes.push(route));
  await pressMenuButton(placed(page), 'edit');
  await poll(() => routes.length).toBe(1);
  // Its widget is gone, even if the user returns to the first language.
  const tabs = page.locator('.editor-dialog .tab > .label');
  for (const tab of [tabs.first(), tabs.last()]) await tab.click();
  // Ends the waiting for a widget that is no longer in the editor, so no dialog may follow.
  await routes[0].abort();
  // The count below is read only once, so the editor must have finished before it.
  await page.locator('.tox-throbber__busy-spinner').waitFor({ state: 'detached' });
  expect(await settingsDialog(page).count()).toBe(0);

  await pressMenuButton(placed(page), 'edit');
  await page.locator('.tox-throbber__busy-spinner').waitFor();
  await poll(() => routes.length).toBe(2);
  // This time the language stayed the same, so the dialog opens even though the group could not be
  // loaded.
  await routes[1].abort();
  await settingsDialog(page).getByRole('textbox', { name: 'Title' }).fill('New');
  await confirmSettings(page);
  await save(page);
  // The group that failed to load and the old text must both survive the edit.
  expect(storedHTML(app)).toMatch(/onlyif-groups="slow".*><p>Old<\/p><\/div>$/);
  expect(storedHTML(app)).toContain('title="New"');
});

test('nothing in stored or pasted widget markup runs', async () => {
  // The picture cannot be loaded, which fires the handler. It writes to the top window, because
  // the editor's content is inside a frame.
  const image = '<img src="x" onerror="top.ran = true">';
  // These have no event handlers, so only the sanitiser removes them.
  const frames =
    '<iframe srcdoc="<script>top.ran = 1</script>"></iframe><embed src="javascript:top.ran = 1">';
  // Puts the image both into a column and into a button's label, which are rendered in different
  // ways.
  page = await editPageWith(app, `<p>Top</p>${section(image + frames, button(image))}`);
  await placed(page, '.button-wrapper').waitFor();
  expect(await richText(page).locator('[onerror], [srcdoc], embed').count()).toBe(0);
  await typeAfter('Top', '');
  // Imitates the markup of a widget that the editor has already rendered, with a label and a click
  // handler of its own.
  const forged = block('div', {
    'data-react-src': 'trovane.content.widgets.Button',
    'data-react-values': JSON.stringify({
      label: `Forged${image}`,
      attributes: { onclick: 'top.ran = true' },
    }),
  });
  // Dispatches the paste directly, so that the HTML arrives exactly as written, without passing
  // through the system's clipboard.
  await richText(page).evaluate((body, html) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', html);
    body.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, `${forged}<p>Pasted</p>`);
  await richText(page).getByText('Pasted').waitFor();
  await save(page);
  // Tests for the name and not for its value, so that any assignment is noticed.
  expect(await page.evaluate(() => 'ran' in window)).toBe(false);
  // Even the label must be missing, which shows that the values in the pasted attributes were not
  // used.
  expect(storedHTML(app)).not.toMatch(/onerror|onclick|Forged/);
});

test('the gallery offers placeholders, animations and the preview of a schema', async () => {
  // This page has an editor of its own and shows the markup as text, so nothing is saved here.
  page = await app.open('/gallery.html?section=widget-editor');
  const stored = page.getByLabel('Stored markup');
  const choose = async (entry: string) => {
    await page.getByRole('button', { name: 'Add widget' }).click();
    await page.getByRole('button', { name: entry }).click();
  };
  await page.frameLocator('iframe').getByText('Good morning,').click();
  await page.keyboard.press('End');
  await choose('Personalization');
  await page.getByRole('radio', { name: /^First name/ }).check();
  await confirmSettings(page);
  await choose('Animation');
  await confirmSettings(page);
  // The placeholder has to follow the typed text within its paragraph, while the animation comes
  // after the paragraph as a block.
  await poll(() => stored.textContent()).toContain(
    'Good morning,{{user.firstName}}</p><animation-block type="confetti"></animation-block>',
  );

  await page.getByRole('button', { name: "Preview a block's schema" }).click();
  const update = async (schema: string) => {
    await page.getByTestId('formSchema').fill(schema);
    await page.getByRole('button', { name: 'Update' }).click();
  };
  // Incomplete JSON must only show a message. The valid schema after it proves that the form still
  // works.
  await update('{');
  await page.getByText('Invalid JSON SyntaxError').waitFor();
  await update(
    '{"properties": {"city": {"type": "string", "title": "City"}}, "additionalProperties": false}',
  );
  // The field exists only if the form was built from the new schema, whose title serves as the
  // label.
  await page.getByRole('textbox', { name: 'City' }).fill('Kiel');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
});

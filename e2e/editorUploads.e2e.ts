/** Pictures, galleries, videos and files in the rich text of an article, and in the media box of an update. */
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import type { Editor, HugeRTE } from 'hugerte';
import type { Locator, Page } from 'playwright-core';
import sharp from 'sharp';
import { expect, onTestFinished, test } from 'vitest';
import { findAccessibilityViolations } from './support/accessibility';
import { desktop, phone } from './support/app';
import { appForFile } from './support/appForFile';
import {
  editorOf,
  openNewPost,
  openPostInEditor,
  richText,
  save,
  saveButton,
  startAs,
  textInput,
  waitForForm,
} from './support/editor';
import { createGate, holdBack } from './support/holdBack';
import { publish } from './support/publish';

/**
 * Only for the type checker. The global exists in the page, so it can be used solely in functions
 * that are evaluated there.
 */
declare const hugerte: HugeRTE & { activeEditor: Editor };

/**
 * The shape that Playwright's `setFiles` accepts for files that exist only in memory.
 */
interface TestFile {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

const app = appForFile();

/**
 * The colour is also the file name, by which the tests recognise a picture in requests, rows and
 * saved markup.
 */
const picture = async (color: string): Promise<TestFile> => ({
  name: `${color}.png`,
  mimeType: 'image/png',
  buffer: await sharp({ create: { width: 600, height: 400, channels: 3, background: color } })
    .png()
    .toBuffer(),
});
/**
 * The files are created in parallel, but `Promise.all` keeps the order of the colours, on which
 * the order checks rely.
 */
const pictures = (...colors: string[]) => Promise.all(colors.map(picture));
const pdf: TestFile = {
  name: 'Shift plan.pdf',
  mimeType: 'application/pdf',
  buffer: Buffer.from('%PDF-1.4'),
};
/**
 * Name and type claim a PNG, but the content is only four letters, so the file cannot be decoded
 * as a picture.
 */
const unreadable: TestFile = { name: 'broken.png', mimeType: 'image/png', buffer: Buffer.from('none') };

const tool = (page: Page, name: string) => editorOf(page).getByRole('button', { name });

/**
 * `files` is either a list of files in memory or the path of a file on the disk.
 */
async function pick(button: Locator, files: TestFile[] | string) {
  // Deliberately not awaited here: the wait has to be registered before the click, or the event
  // could be missed.
  const chooser = button.page().waitForEvent('filechooser');
  await button.click();
  await (await chooser).setFiles(files);
}

/**
 * Simulates a drop or paste with a synthetic event. The bytes travel as plain number arrays and
 * become `File` objects again in the page, because a `DataTransfer` has to be built there.
 */
function send(kind: 'drop' | 'paste', target: Locator, files: TestFile[]) {
  const plain = files.map(({ name, mimeType, buffer }) => ({ name, mimeType, bytes: [...buffer] }));
  return target.evaluate(
    (element, { kind, plain }) => {
      const data = new DataTransfer();
      for (const { name, mimeType, bytes } of plain)
        data.items.add(new File([new Uint8Array(bytes)], name, { type: mimeType }));
      const { right, bottom } = element.getBoundingClientRect();
      // A point near the lower right corner of the target, so files dropped on a piece of text
      // land behind it. Only the drop uses the position, as clipboard events have none.
      const init = { bubbles: true, cancelable: true, clientX: right - 2, clientY: bottom - 8 };
      element.dispatchEvent(
        kind === 'drop'
          ? new DragEvent('drop', { ...init, dataTransfer: data })
          : new ClipboardEvent('paste', { ...init, clipboardData: data }),
      );
    },
    { kind, plain },
  );
}

/** Delays the uploads of one file until the returned function is called. */
async function hold(page: Page, name: string) {
  // Must be awaited before the upload starts, because only then is the route in place. Uploads
  // whose header does not contain the name pass straight through, so a test can finish some files
  // while one is still waiting.
  const { released, release } = createGate();
  await page.route('**/api/media', async route => {
    if (route.request().headers()['trovane-media-meta']?.includes(name)) await released;
    // Hands the request on unchanged, to an earlier route if one matches, otherwise to the
    // network.
    await route.fallback();
  });
  return release;
}

/**
 * Opens a new post and types its first paragraph, leaving the caret at the end of it. Only posts
 * in the company channel get a title here.
 */
async function startPost(channel: string, text: string, device = desktop) {
  const page = await startAs(app, device);
  await openNewPost(page, channel);
  if (channel === 'company') await textInput(page, 'title').fill(text);
  await richText(page).click();
  await page.keyboard.type(text);
  return page;
}

/**
 * Saves the form and reads the result from the state of the backend, not from the editor. The post
 * is found by its complete first paragraph, so each test begins with a word of its own: the tests
 * of this file share one app. If nothing matches, the result is an empty string and the
 * expectation of the caller fails.
 */
async function saveAndRead(page: Page, text: string) {
  await save(page);
  const stored = [...app.demo.backend.state.posts.values()].map(post => post.contents.en_US?.content ?? '');
  return stored.find(content => content.startsWith(`<p>${text}</p>`)) ?? '';
}

/**
 * Lists the last path segment of each `data-src` and `href` in document order, still
 * percent-encoded: a value ending in `/navy.png` gives `navy.png`. Plain `src` attributes are not
 * read.
 */
const fileNames = (html: string) =>
  [...html.matchAll(/ (?:data-src|href)="[^"]*\/([^/"]+)"/g)].map(match => match[1]);

test('an upload that ends while a link is added further down moves neither the link nor the page', async () => {
  const page = await startPost('company', 'First');
  // Thirty paragraphs put the link text well below the place of the upload, so a change in height
  // above it could shift the page.
  for (let line = 0; line < 30; line++) await page.keyboard.press('Enter');
  await page.keyboard.type('See the plan');
  const body = richText(page);
  await body.getByText('First').click();
  const release = await hold(page, 'teal');
  await pick(tool(page, 'Add images'), await pictures('teal'));
  await body.locator('.placeholder').waitFor();
  // The double click at this offset selects the last word, which is why the link must consist of
  // "plan" alone.
  await body.getByText('See the plan').dblclick({ position: { x: 70, y: 10 } });
  await page.keyboard.press('Control+k');
  await page.getByLabel('Web or email address').fill('example.com');
  // The upload ends while the link dialog is open. The picture is inserted above, and the
  // remembered selection has to survive that.
  release();
  await waitForForm(page);
  await page.getByRole('dialog').getByRole('button', { name: 'OK', exact: true }).click();
  await expect.poll(() => body.getByRole('link').allTextContents()).toEqual(['plan']);

  // The second half checks the scroll position: the picture arrives while its place is out of
  // view.
  const again = await hold(page, 'navy');
  await body.getByText('First').click();
  await pick(tool(page, 'Add images'), await pictures('navy'));
  await body.locator('.placeholder').waitFor();
  const readPlace = () => editorOf(page).evaluate(dialog => dialog.scrollTop);
  await editorOf(page).evaluate(dialog => dialog.scrollTo(0, dialog.scrollHeight));
  // Read back after scrolling, because the browser limits the position to the largest possible
  // one.
  const place = await readPlace();
  again();
  await waitForForm(page);
  // A fixed pause, since there is no event to wait for when nothing should happen. A late jump of
  // the page would show up within this time.
  await page.waitForTimeout(300);
  expect(await readPlace()).toBe(place);
  await page.context().close();
});

test('files from the button, drop and paste are inserted where the upload started, while the user types', async () => {
  const page = await startPost('company', 'Before');
  const body = richText(page);
  const release = await hold(page, 'teal');
  await pick(tool(page, 'Add images'), await pictures('teal'));
  await body.locator('.placeholder.with-image [role=progressbar]').waitFor();
  // Typed while the upload is held back, so this text must end up behind the picture.
  await page.keyboard.type('After');

  // The form must stay blocked when another upload fails in the meantime.
  await send('paste', body, [unreadable]);
  await page.locator('.growl').first().waitFor();
  // The placeholder of the failed file is gone and the one of the held picture remains.
  await expect.poll(() => body.locator('.placeholder').count()).toBe(1);
  expect(await saveButton(page).isDisabled()).toBe(true);
  release();
  await waitForForm(page);

  // A mixed drop: two pictures that form a gallery, one file that fails, and one that becomes an
  // attachment.
  await send('drop', body.getByText('After'), [...(await pictures('navy', 'olive')), unreadable, pdf]);
  // The gallery is clicked before the form is free again, so that it is selected when the next
  // picture is pasted.
  await body.locator('.picture-gallery.one').click();
  await waitForForm(page);
  await send('paste', body, await pictures('maroon'));
  await body.locator('.picture-gallery.two').waitFor();

  // On its left side, which is not covered by the growl.
  await body.locator('a.attachment .type').click();
  await tool(page, 'Add or edit attachment').click();
  // Markup in a title has to stay text. The last expectation checks that no `<b>` element has been
  // saved.
  await page.getByLabel('Attachment title').fill('Plan <b>B</b>');
  await page.keyboard.press('Enter');
  await body.getByText('Plan <b>B</b>').first().waitFor();
  // While the content of a frame has the focus, the outer document reports the frame as its active
  // element. So this proves that the focus is back in the text.
  await expect.poll(() => page.evaluate(() => document.activeElement?.localName)).toBe('iframe');

  const html = await saveAndRead(page, 'Before');
  // The picture stands between the two texts, in a paragraph of its own, and carries the original
  // width of 600 from the file.
  expect(html).toMatch(
    /^<p>Before<\/p><p><img [^>]*teal\.png[^>]*data-original-width="600"[^>]*><\/p><p>After<\/p>/,
  );
  // "teal.png" is absent because the single picture has none of the attributes that `fileNames`
  // reads.
  expect(fileNames(html)).toEqual(['Shift%20plan.pdf', 'navy.png', 'olive.png', 'maroon.png']);
  expect(html).toContain('class="attachment plugin pdf"');
  expect(html).not.toMatch(/placeholder|loader|blob:|<br|<b>/);
});

test('a refused, cancelled or failed upload keeps the text, and a file without its placeholder is still inserted', async () => {
  const page = await startPost('company', 'Kept');
  const body = richText(page);
  const sent: string[] = [];
  // Collects the method of each upload request, to prove below that an oversized file is refused
  // before anything is sent.
  page.on('request', request => request.url().endsWith('/api/media') && sent.push(request.method()));
  // As a file on the disk, because passing a buffer of this size to the browser takes many seconds.
  const tooBig = join(await mkdtemp(join(tmpdir(), 'upload-')), 'big.png');
  // Removes the whole temporary folder, even if the test fails.
  onTestFinished(() => rm(dirname(tooBig), { recursive: true }));
  // 26 MiB, just above the limit of 25 MB named in the message.
  await writeFile(tooBig, Buffer.alloc(26 * 1024 * 1024));
  await pick(tool(page, 'Add images'), tooBig);
  await page.getByText('exceeds the size limit of 25.0 MB').first().waitFor();
  expect(sent).toEqual([]);

  const release = await hold(page, 'teal');
  await body.click();
  // With all the text selected, an upload that replaced the selection for good would lose it.
  // Cancelling has to bring "Kept" back, first by mouse and then by keyboard.
  await page.keyboard.press('Control+a');
  await pick(tool(page, 'Add images'), await pictures('teal'));
  await body.getByRole('button', { name: 'Cancel upload' }).click();
  await waitForForm(page);
  await pick(tool(page, 'Add images'), await pictures('teal'));
  await body.getByRole('button', { name: 'Cancel upload' }).press('Enter');
  await waitForForm(page);
  expect((await body.innerText()).trim()).toBe('Kept');

  await pick(tool(page, 'Add images'), await pictures('teal'));
  // Takes the placeholder out of the document behind the editor's back while the request is still
  // held, so the finished upload no longer finds its place.
  await body.locator('.placeholder').evaluate(placeholder => placeholder.remove());
  release();
  await body.locator('img').waitFor();
  await waitForForm(page);
  // A single undo must remove the picture without leaving the placeholder behind.
  await tool(page, 'Undo').click();
  expect(await body.locator('img, .placeholder').count()).toBe(0);
  expect((await body.innerText()).trim()).toBe('Kept');
});

test('an upload does not change the text around it, and the caret stays there', async () => {
  const page = await startPost('company', 'One');
  const body = richText(page);
  /** Sets the markup, with the caret at "|". */
  const load = (html: string) =>
    body.evaluate((body, html) => {
      // The function runs in the frame of the text, whereas the editor's global belongs to the
      // window around it.
      const editor = (window.parent as unknown as { hugerte: typeof hugerte }).hugerte.activeEditor;
      // The caret sign becomes an element, because a position in the markup string cannot be
      // turned into a position in the document directly.
      editor.setContent(html.replace('|', '<i id="caret">|</i>'));
      const mark = body.querySelector('#caret')!;
      const range = editor.dom.createRng();
      range.setStartBefore(mark);
      // The range was set before the mark, so it keeps its position when the mark is removed.
      mark.remove();
      editor.selection.setRng(range);
      // Removing the mark leaves "On" and "e" as two text nodes. Joining them restores what a user
      // would have, and the browser moves the selection along.
      body.normalize();
      // Empties the history, so that the undo steps below cannot go back beyond the loaded markup.
      editor.undoManager.reset();
    }, html);
  // Reads the value of the form field instead of the visible document, and shortens image tags
  // because their attributes do not matter here.
  const read = () =>
    page.evaluate(() =>
      String(hugerte.activeEditor.options.get('richTextField').getValue()).replace(/<img [^>]*>/g, '<img>'),
    );
  const upload = async (files: TestFile[]) => {
    await pick(tool(page, 'Add images'), files);
    // Holds for both outcomes: the placeholder disappears after a success as well as after a
    // failure.
    await body.locator('.placeholder').waitFor({ state: 'detached' });
    await waitForForm(page);
  };
  const [teal] = await pictures('teal');

  // Each row has the markup before the upload, after it, and after typing "x". In the first one
  // "On|e" is split around the picture, and the "x" goes in front of the "e". In the second there
  // is no text behind the picture, so typing creates a new paragraph before the rule.
  for (const [before, after, typed] of [
    ['<p>On|e</p>', '<p>On</p><p><img></p><p>e</p>', '<p>On</p><p><img></p><p>xe</p>'],
    ['<p>One|</p><hr>', '<p>One</p><p><img></p><hr>', '<p>One</p><p><img></p><p>x</p><hr>'],
    ['<ul><li>it|em</li></ul>', '<ul><li>it<p><img></p>em</li></ul>', '<ul><li>it<p><img></p>xem</li></ul>'],
    ['<p><a href="/x">li|nk</a></p>', '<p><a href="/x">li</a></p><p><img></p><p><a href="/x">nk</a></p>'],
  ]) {
    await load(before);
    // The broken file comes first: it must leave both the markup and the caret untouched, because
    // the next upload starts from the same caret.
    await upload([unreadable]);
    expect(await read()).toBe(before.replace('|', ''));
    await upload([teal]);
    expect(await read()).toBe(after);
    // Not checked before links, where browsers differ in whether the text becomes part of the link.
    if (!typed) continue;
    await page.keyboard.type('x');
    expect(await read()).toBe(typed);
    // The first undo takes back the "x" and the second the picture. The next "x" then shows that
    // the caret has returned too: "On|e" becomes "Onxe".
    await page.keyboard.press('Control+z');
    await page.keyboard.press('Control+z');
    await page.keyboard.type('x');
    expect(await read()).toBe(before.replace('|', 'x'));
  }

  // Undo removes the placeholder. The selection must not change when the picture has been uploaded.
  await load('<p>One|</p><p>Two</p>');
  const release = await hold(page, 'teal');
  await pick(tool(page, 'Add images'), [teal]);
  await page.keyboard.type('x');
  await tool(page, 'Undo').click();
  // Selects "Two" while the upload is still held. The picture must be added behind this word and
  // not replace it.
  await body.getByText('Two').dblclick();
  release();
  await body.locator('img').waitFor();
  await waitForForm(page);
  expect(await read()).toBe('<p>One</p><p>Two</p><p><img></p>');
});

test('a gallery is built, titled and sorted in its dialog, and edited again by keyboard', async () => {
  const page = await startPost('company', 'Gallery');
  const dialog = page.locator('.dialog.add-gallery');
  const rows = dialog.locator('.ma-table-row:not([data-dnd-placeholder])');
  const order = () => rows.locator('small').allInnerTexts();
  await tool(page, 'Add or edit image gallery').click();
  await dialog.getByRole('radio', { name: 'Slideshow' }).check();
  const release = await hold(page, 'maroon');
  // Four pictures and a PDF, which is refused. As "maroon" is held back, the dialog has to keep
  // its OK button disabled.
  await pick(dialog.locator('.dropzone'), [...(await pictures('teal', 'navy', 'olive', 'maroon')), pdf]);
  await page.getByText('The selected file format is not allowed.').first().waitFor();
  await rows.nth(2).waitFor();
  expect(await dialog.locator('.ok-button').isDisabled()).toBe(true);
  release();
  await dialog.locator('.ok-button:enabled').waitFor();

  await dialog.getByRole('button', { name: 'Edit title: navy.png' }).click();
  await page.getByLabel('Image title').fill('Parts&notes <Terminal 2>');
  await page.keyboard.press('Enter');
  await dialog.getByRole('button', { name: 'Remove: maroon.png' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  // The question has to be gone before the mouse is used, or it could still cover the rows.
  await page.getByRole('alertdialog').waitFor({ state: 'detached' });

  // Hovering also scrolls the last handle into view, so the first handle is measured only
  // afterwards.
  await rows.nth(2).locator('.drag-handle').hover();
  const first = (await rows.first().locator('.drag-handle').boundingBox())!;
  await page.mouse.down();
  // Moves in 12 steps, because a drag is recognised by the movement and not by a single jump.
  await page.mouse.move(first.x + 20, first.y + 20, { steps: 12 });
  // Checked with the button still down: the rows change places during the drag, not only at the
  // drop.
  await expect.poll(order).toEqual(['olive.png', 'teal.png', 'navy.png']);
  await page.mouse.up();
  await dialog.locator('[data-dnd-dragging]').waitFor({ state: 'detached' });
  expect(await findAccessibilityViolations(page, '.add-gallery')).toEqual([]);
  // The dialog has unsaved changes, so Escape asks first. Cancelling the question must leave the
  // dialog and its content as they are.
  await page.keyboard.press('Escape');
  await page
    .getByRole('alertdialog', { name: 'Discard changes?' })
    .getByRole('button', { name: 'Cancel' })
    .click();
  await dialog.locator('.ok-button').click();
  await dialog.waitFor({ state: 'detached' });

  // With the gallery selected, the same button edits it instead of adding another one.
  await richText(page).locator('.picture-gallery').click();
  await tool(page, 'Add or edit image gallery').click();
  await rows.filter({ hasText: 'Parts&notes <Terminal 2>' }).waitFor();
  // Escape only cancels dragging, and does not close the dialog.
  for (const key of ['Escape', 'Space']) {
    await dialog.getByRole('button', { name: 'Move: olive.png' }).first().press('Space');
    await dialog.locator('[data-dnd-dragging]').waitFor();
    await page.keyboard.press('ArrowDown');
    await expect.poll(order).toEqual(['teal.png', 'olive.png', 'navy.png']);
    await page.keyboard.press(key);
    await dialog.locator('[data-dnd-dragging]').waitFor({ state: 'detached' });
  }
  await dialog.locator('.ok-button').click();
  await dialog.waitFor({ state: 'detached' });

  const html = await saveAndRead(page, 'Gallery');
  expect(fileNames(html)).toEqual(['teal.png', 'olive.png', 'navy.png']);
  expect(html).toContain('data-type="slideshow"');
  // The ampersand must be escaped. Angle brackets are valid in an attribute either way, so both
  // spellings are accepted.
  expect(html).toMatch(/title="Parts&amp;notes (?:<|&lt;)Terminal 2(?:>|&gt;)"/);
});

test('a video is added by its URL, and replaced through the same button', async () => {
  const page = await startPost('company', 'Film');
  const dialog = page.locator('.dialog.video-dialog');
  const url = dialog.locator('.input-group.file input');
  await tool(page, 'Add or edit video').click();
  await dialog.locator('.choose-external').click();
  await url.fill('https://example.com/first.mp4');
  // Keeps the lookup of the address unanswered, so that Escape is pressed while it is still
  // running.
  const release = await holdBack(page, '**/api/iframely**');
  await dialog.locator('.ok-button').click();
  // The question about the typed URL ends the lookup.
  await page.keyboard.press('Escape');
  const keep = page.getByRole('button', { name: 'Keep editing' });
  await keep.waitFor();
  // Released only once the question is visible, so the late answer arrives while the user is
  // deciding.
  release();
  await keep.click();
  // Waits for dialogs other than the video dialog and the editor, since one that is still closing
  // could take the next click.
  await page.locator('.dialog:not(.video-dialog, .editor-dialog)').waitFor({ state: 'detached' });
  await dialog.locator('.ok-button').click();
  await dialog.waitFor({ state: 'detached' });
  // Typing without a click checks that the caret is usable again after the dialog has closed.
  await page.keyboard.type('Below');
  await richText(page).getByText('Below').waitFor();

  await richText(page).locator('.video').first().click();
  await tool(page, 'Add or edit video').click();
  expect(await url.inputValue()).toBe('https://example.com/first.mp4');
  await url.fill('https://example.com/second.mp4');
  await dialog.locator('.ok-button').click();
  await dialog.waitFor({ state: 'detached' });
  // Exactly one match: the second address has replaced the first instead of adding another video.
  expect((await saveAndRead(page, 'Film')).match(/data-url="[^"]*"/g)).toEqual([
    'data-url="https://example.com/second.mp4"',
  ]);
});

test('a picture within pasted text is added to the media box of an update', async () => {
  const page = await startPost('shift', 'Tower');
  await page.keyboard.press('Enter');
  // Builds its own event because `send` only carries files, while this paste consists of HTML.
  await richText(page).evaluate(body => {
    const clipboardData = new DataTransfer();
    const image = '<img src="https://kvor.example/a.png" width="90" height="60">';
    clipboardData.setData('text/html', `<p>Above</p><p>${image}</p><p>Below</p>`);
    body.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  const html = await saveAndRead(page, 'Tower');
  // The picture has left its place between the two paragraphs, and its empty paragraph is gone.
  // The end of the pattern makes the media box the last element.
  expect(html).toMatch(/^<p>Tower<\/p><p>Above<\/p><p>Below<\/p><div class="media-box"><img [^>]*><\/div>$/);
});

test('the embedded pictures of an imported update are kept when its text is corrected', async () => {
  // The tag is left open on purpose: the size is appended in the next line, and the check at the
  // end needs only the part with the data.
  const image = `<img src="data:image/png;base64,${(await picture('teal')).buffer.toString('base64')}"`;
  const content = `<p>Import</p><div class="media-box">${image} width="600" height="400"></div>`;
  const [id] = await publish(app.demo, [{ channel: 'shift', contents: { content } }]);
  const page = await startAs(app);
  await openPostInEditor(page, id, 'update');
  await richText(page).getByText('Import').click();
  await page.keyboard.press('End');
  // Turns "Import" into "Imported", the paragraph by which the saved post is found.
  await page.keyboard.type('ed');
  // Compares from the `src` attribute on, so other attributes may be written in front of it.
  expect(await saveAndRead(page, 'Imported')).toContain(image.slice('<img '.length));
});

test('on a phone the media of an update are added to its media box, and sorted and removed by touch', async () => {
  const page = await startPost('shift', 'Beacon', phone);
  const box = editorOf(page).locator('.media-box');
  const items = box.locator('.item:not([data-dnd-placeholder])');
  await pick(tool(page, 'Add images'), await pictures('teal', 'navy', 'olive'));
  await items.nth(2).waitFor();
  await waitForForm(page);
  expect(await findAccessibilityViolations(page, '.media-box')).toEqual([]);

  await box.getByRole('button', { name: 'Change order' }).tap();
  // The last picture may be outside the narrow screen, and its coordinates are used for the touch
  // below.
  await items.last().scrollIntoViewIfNeeded();
  const { x, y } = (await items.last().boundingBox())!;
  const touch = await page.context().newCDPSession(page);
  // Starts 40 pixels inside the picture and goes 20 to the left per step, ending at x - 160 after
  // the tenth.
  for (let step = 0; step <= 10; step += 1)
    await touch.send('Input.dispatchTouchEvent', {
      type: step ? 'touchMove' : 'touchStart',
      touchPoints: [{ x: x + 40 - step * 20, y: y + 40 }],
    });
  // Checked before the finger is lifted, so the picture is known to have reached the first place
  // when it is dropped.
  await expect.poll(() => items.first().getAttribute('data-url')).toContain('olive');
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await box.locator('[data-dnd-dragging]').waitFor({ state: 'detached' });
  await box.getByRole('button', { name: 'Finish sorting' }).tap();

  // The order is now olive, teal, navy, so this removes "teal".
  await items.nth(1).getByRole('button', { name: 'Remove' }).tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).tap();
  await expect.poll(() => box.getAttribute('data-count')).toBe('2');
  const html = await saveAndRead(page, 'Beacon');
  expect(html).toMatch(/^<p>Beacon<\/p><div class="media-box"><img height="400" width="600" title="" src=/);
  expect(fileNames(html)).toEqual(['olive.png', 'navy.png']);
});

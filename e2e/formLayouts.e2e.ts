/** The editor's forms for content that can only be opened in the administration. */
import { expect, test } from 'vitest';
import { menuId } from '../demo/data/installations';
import { appForFile } from './support/appForFile';
import { closeButton, editorOf, openPageInEditor, startAs } from './support/editor';

/**
 * Creates each form directly in the page and checks it empty and filled. The form object stays in
 * the browser behind a handle: values are typed through the page, and the results are read through
 * the handle.
 */
const app = appForFile({ isolate: true });

test.each([
  [{ contentType: 'news_export' }, ['title'], 'imprint'],
  [{ contentType: 'tutorial_page' }, ['title'], 'content'],
  [{ contentType: 'legal_document', documentType: 'document' }, ['title', 'slug'], 'content'],
  [{ contentType: 'legal_document', documentType: 'link' }, ['title', 'slug', 'url'], undefined],
] as const)('the form %j asks for its values and returns them', async (options, texts, richText) => {
  const page = await startAs(app);
  // Loads the code of the form.
  await openPageInEditor(page, menuId('phone-book'));
  await closeButton(page).click();
  await editorOf(page).waitFor({ state: 'detached' });
  const form = await page.evaluateHandle(options => {
    const parent = document.createElement('div');
    document.querySelector('.page.staticPage .rich-text')?.replaceChildren(parent);
    return new trovane.editor.Form!({ ...options, contents: { en_US: {} }, parent });
  }, options);
  // For a form without rich text this locator matches nothing. That does no harm, since a locator
  // searches only when it is used, and both uses depend on `richText`.
  const body = page.frameLocator(`[data-item-slug="${richText}"] iframe`).locator('[contenteditable=true]');
  if (richText) await body.waitFor();
  expect(await form.evaluate(form => form.checkRequiredFields())).toBe(false);

  for (const slug of texts) await page.locator(`.editor-field-${slug} input`).fill(slug);
  if (richText) await body.pressSequentially('Text');
  expect(await form.evaluate(form => form.checkRequiredFields())).toBe(true);
  // Each input was filled with its own slug, so a value that ends up in the wrong field is
  // noticed: `url` must return as 'url'.
  expect(await form.evaluate(form => form.getUpdatedContents().en_US)).toMatchObject({
    ...Object.fromEntries(texts.map(slug => [slug, slug])),
    ...(richText && { [richText]: '<p>Text</p>' }),
  });
});

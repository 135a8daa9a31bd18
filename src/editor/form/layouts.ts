/** The fields of each content type and their layout. */
import { EditorContentType } from '../EditorContentType';
import type { FieldFactory } from './FieldFactory';
import { createArticlePost, createPicturePost, createUpdatePost } from './postLayouts';

/** A slug is a field on its own line, an array of slugs is a row. Slugs without a field are skipped. */
export type FieldLayout = (string | string[])[];

/**
 * Limits both the title and the slug of a legal document.
 */
const LEGAL_NAME_LENGTH = 64;

/**
 * The last three options are passed from the form's own options to the rich-text field unchanged.
 * The content is not required, so a static page can be saved empty.
 */
function createStaticPage(create: FieldFactory): FieldLayout {
  const { installationConfig, onAdditionalDataChanged, contentPageLink } = create.form.options;
  create.content({
    headline: we.i18n.get('editor.static-page.content'),
    extended: true,
    contentMode: EditorContentType.StaticPage,
    enableWidgetsToolbarButtons: true,
    installationConfig,
    onAdditionalDataChanged,
    contentPageLink,
  });
  return ['content'];
}

/**
 * Also serves as the fallback for content types that have no entry in `layouts`.
 */
function createRichText(create: FieldFactory): FieldLayout {
  create.content({
    headline: we.i18n.get('editor.rich-text.content'),
    extended: true,
    contentMode: EditorContentType.RichText,
    required: true,
  });
  return ['content'];
}

/**
 * Setting `onUpdate` to undefined overrides the form's callback, which the factory would otherwise
 * pass on. The form itself still calls it after it is built and after a language switch.
 */
function createComment(create: FieldFactory): FieldLayout {
  create.content({
    extended: false,
    contentMode: EditorContentType.Comment,
    required: true,
    accessor: create.form.options.accessor,
    onUpdate: undefined,
  });
  return ['content'];
}

function createNewsExport(create: FieldFactory): FieldLayout {
  const { get } = we.i18n;
  create.text('title', {
    headline: get('plugin.news.export.meta.editor.title'),
    placeholder: get('plugin.news.export.meta.editor.title.placeholder'),
    required: true,
  });
  // The image is optional. Its block state goes to the form, which disables the language switcher
  // during an upload, so that the image ends up in the locale where the upload began.
  create.image({
    headline: get('plugin.news.export.meta.editor.image'),
    placeholder: get('plugin.news.export.meta.editor.image.placeholder'),
    uploadType: 'simple',
    useMediaAPI: true,
    autoUpdatePreview: true,
    onBlockStateChange: create.form.onBlockStateChange,
  });
  // Uses `richText` directly, so the form's minimum height, focus and placeholder options do not
  // apply; the height is set here instead.
  create.richText('imprint', {
    headline: get('plugin.news.export.meta.editor.content'),
    contentMode: EditorContentType.NewsExport,
    minHeight: 150,
  });
  return ['title', 'image', 'imprint'];
}

function createTutorialPage(create: FieldFactory): FieldLayout {
  const { get } = we.i18n;
  create.text('title', { headline: get('settings.tutorial.title') });
  create.image({
    headline: get('settings.tutorial.image'),
    placeholder: get('settings.tutorial.image.description'),
    uploadType: 'article',
    autoUpdatePreview: true,
  });
  create.content({
    headline: get('settings.tutorial.content'),
    required: true,
    contentMode: EditorContentType.TutorialPage,
  });
  return ['title', 'image', 'content'];
}

/**
 * The document type decides the fields: `document` adds a text, `link` adds a URL, and any other
 * value leaves just the title and the slug.
 */
function createLegalDocument(create: FieldFactory): FieldLayout {
  const { get } = we.i18n;
  const { documentType } = create.form.options;
  const isDocument = documentType === 'document';
  create.text('title', {
    headline: get('settings.legal-editor.title'),
    placeholder: get('settings.legal-editor.title.placeholder'),
    required: true,
    requiredError: get('settings.legal-editor.error.title'),
    maxlength: LEGAL_NAME_LENGTH,
  });
  // The prefix belongs to documents alone; for other types it is null. There is no
  // `requiredError`, so an empty slug is highlighted without a message, unlike the title.
  create.text('slug', {
    headline: isDocument
      ? get('settings.legal-editor.slug.document')
      : get('settings.legal-editor.slug.link'),
    placeholder: get('settings.legal-editor.slug.placeholder'),
    required: true,
    maxlength: LEGAL_NAME_LENGTH,
    prefix: isDocument ? `${we.authMgr.getWebURL()}/legal/` : null,
  });
  if (isDocument)
    create.content({
      headline: get('settings.tutorial.content'),
      required: true,
      requiredError: get('settings.legal-editor.error.content'),
      contentMode: EditorContentType.LegalDocument,
    });
  if (documentType === 'link')
    create.text('url', {
      headline: get('settings.legal-editor.url'),
      placeholder: get('settings.legal-editor.url.placeholder'),
      required: true,
      requiredError: get('settings.legal-editor.error.url'),
    });
  // Lists the slugs for both types. A `link` has no content field and a `document` has no URL
  // field, and the form skips whichever is missing.
  return ['title', 'slug', 'content', 'url'];
}

/** Each function creates the fields of its content type and returns their layout. */
export const layouts = {
  [EditorContentType.RichText]: createRichText,
  [EditorContentType.ArticlePost]: createArticlePost,
  [EditorContentType.PicturePost]: createPicturePost,
  [EditorContentType.UpdatePost]: createUpdatePost,
  [EditorContentType.StaticPage]: createStaticPage,
  [EditorContentType.Comment]: createComment,
  [EditorContentType.NewsExport]: createNewsExport,
  [EditorContentType.TutorialPage]: createTutorialPage,
  [EditorContentType.LegalDocument]: createLegalDocument,
};

/**
 * Derived from the table, so a content type added there is accepted here as well.
 */
type FormContentType = keyof typeof layouts;

/**
 * Checks own keys because the type can be any string. With the `in` operator, an inherited name
 * such as `toString` would pass, and the form would call that method as if it were a layout
 * function.
 */
export const toFormContentType = (contentType = ''): FormContentType =>
  Object.hasOwn(layouts, contentType) ? (contentType as FormContentType) : EditorContentType.RichText;

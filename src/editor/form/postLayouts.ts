/** The fields of the three kinds of posts. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import textUtil from '~/ui/util/text';
import { EditorContentType } from '../EditorContentType';
import type { FieldFactory } from './FieldFactory';
import type { FieldLayout } from './layouts';

/**
 * Both flags are read through functions, so they are looked up when a form is built and not when
 * the module is imported, which can be before the app is set up.
 */
const hasExtraFields = () => we.authMgr.hasFlag(FeatureFlag.POST_FIELDS);
const hasVideo = () => FlagMgr.has(FeatureFlag.NEWS_FEED_V2);

/**
 * The order of creation and the returned layout are separate: the first sets the order of the
 * required check, the second the position on the page. Fields that are created but not listed are
 * part of the form's values without being rendered by it.
 */
export function createArticlePost(create: FieldFactory): FieldLayout {
  const { get } = we.i18n;
  if (hasExtraFields())
    create.text('kicker', {
      headline: get('editor.article-post.kicker'),
      placeholder: get('editor.article-post.kicker.placeholder'),
    });
  create.text('title', {
    headline: get('editor.article-post.title'),
    placeholder: get('editor.article-post.title.placeholder'),
    required: true,
  });
  // Kept in a variable because the primary media field needs it when videos are enabled. It exists
  // in both cases, so the slug `image` is always among the form's values.
  const imageField = create.image({
    headline: get('editor.article-post.image'),
    placeholder: get('editor.article-post.image.placeholder'),
    tooltip: get('editor.article-post.image.tooltip'),
    uploadType: 'article',
    allowCropping: true,
    onBlockStateChange: create.form.onBlockStateChange,
  });
  if (hasVideo()) {
    const videoField = create.video({
      headline: get('editor.article-post.video'),
      editBtnText: get('editor.article-post.video.edit'),
      placeholder: get('editor.article-post.video.placeholder'),
      tooltip: get('editor.article-post.video.tooltip', textUtil.getMaxVideoUploadSizeString()),
    });
    // Combines the two fields above under one switch, so it must come after them. An article needs
    // no media, hence no `required` here.
    create.primaryMedia({
      headline: get('editor.article-post.media.primary'),
      switchLabel: get('editor.article-post.media.primary.switch-label'),
      imgBtnText: get('editor.article-post.media.primary.image'),
      videoBtnText: get('editor.article-post.media.primary.video'),
      imageField,
      videoField,
    });
  }
  create.textArea('teaser', {
    headline: get('editor.article-post.teaser'),
    placeholder: get('editor.article-post.teaser.placeholder'),
    preventEnter: true,
  });
  if (hasExtraFields())
    create.text('imageCaption', {
      headline: get('editor.article-post.imageCaption'),
      placeholder: get('editor.article-post.imageCaption.placeholder'),
    });
  // The widget buttons need both flags; one alone is not enough.
  create.content({
    headline: get('editor.article-post.content'),
    contentMode: EditorContentType.ArticlePost,
    enableWidgetsToolbarButtons:
      FlagMgr.has(FeatureFlag.INTRANET_CONTENT_WIDGETS) && FlagMgr.has(FeatureFlag.DYNAMIC_PAGE_WIDGETS),
  });
  // The inner array puts the media and the teaser side by side in one row. `kicker` and
  // `imageCaption` can stay in the list when their flag is off, because slugs without a field are
  // skipped. The media slug needs the choice, since the image field exists even with videos
  // enabled.
  return ['kicker', 'title', [hasVideo() ? 'primaryMedia' : 'image', 'teaser'], 'imageCaption', 'content'];
}

/**
 * There is no rich-text field here: the title is the main text of a picture post and therefore a
 * required text area.
 */
export function createPicturePost(create: FieldFactory): FieldLayout {
  const { get } = we.i18n;
  if (hasExtraFields())
    create.text('kicker', {
      headline: get('editor.picture-post.kicker'),
      placeholder: get('editor.picture-post.kicker.placeholder'),
    });
  // Exactly one field carries the media requirement. Without videos it is the image; with videos
  // it moves to the primary media field, so the image field by itself is no longer mandatory.
  const imageField = create.image({
    headline: get('editor.picture-post.image'),
    placeholder: get('editor.picture-post.image.placeholder'),
    tooltip: get('editor.picture-post.image.tooltip'),
    uploadType: 'article',
    safePicturesOnly: true,
    allowCropping: true,
    required: !hasVideo(),
    onBlockStateChange: create.form.onBlockStateChange,
  });
  if (hasVideo()) {
    const videoField = create.video({
      headline: get('editor.picture-post.video'),
      editBtnText: get('editor.picture-post.video.edit'),
      placeholder: get('editor.picture-post.video.placeholder'),
      tooltip: get('editor.picture-post.video.tooltip', textUtil.getMaxVideoUploadSizeString()),
    });
    create.primaryMedia({
      headline: get('editor.picture-post.media.primary'),
      switchLabel: get('editor.picture-post.media.primary.switch-label'),
      imgBtnText: get('editor.picture-post.media.primary.image'),
      videoBtnText: get('editor.picture-post.media.primary.video'),
      imageField,
      videoField,
      required: true,
    });
  }
  if (hasExtraFields())
    create.text('imageCaption', {
      headline: get('editor.picture-post.imageCaption'),
      placeholder: get('editor.picture-post.imageCaption.placeholder'),
    });
  // Created last, so the required check reports missing media first. If both the media and the
  // title are empty, the user is taken to the media, and to the title on the next attempt.
  create.textArea('title', {
    headline: get('editor.picture-post.title'),
    placeholder: get('editor.picture-post.title.placeholder'),
    preventEnter: true,
    required: true,
  });
  // The title is displayed last too, below the media and its caption. With videos enabled, the
  // image and video fields are left out because `primaryMedia` stands for both.
  return ['kicker', hasVideo() ? 'primaryMedia' : 'image', 'imageCaption', 'title'];
}

/**
 * The form derives the title and the teaser from this single field. Empty content would turn both
 * into null in the changes to save, which is why it is required.
 */
export function createUpdatePost(create: FieldFactory): FieldLayout {
  create.content({
    headline: we.i18n.get('editor.update-post.content'),
    mediaBox: true,
    contentMode: EditorContentType.UpdatePost,
    required: true,
  });
  return ['content'];
}

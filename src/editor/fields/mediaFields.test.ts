// @vitest-environment jsdom
import '~/start/legacyGlobals';
import { beforeEach, describe, expect, test } from 'vitest';
import { setUpApp } from '~/testing';
import { PrimaryMediaMode } from '../constants';
import type { EditorImageValue, EditorVideoValue, FieldContents } from '../FormContents';
import { ImageUploadField } from './image/ImageUploadField';
import { PrimaryMediaField } from './PrimaryMediaField';
import { VideoField } from './video/VideoField';

const variant = (url: string) => ({ url, width: 700, height: 394 });
/**
 * A function, so that the baseline and the tested value are separate objects and a comparison by
 * identity would fail the tests.
 */
const image = (): EditorImageValue => ({ original: variant('a.jpg'), wide: variant('wide.jpg') });
const video = (): EditorVideoValue => ({ url: 'a.mp4', thumbnail: variant('still.jpg') });

function renderFields(images: FieldContents<EditorImageValue>, videos: FieldContents<EditorVideoValue>) {
  const imageField = new ImageUploadField({ slug: 'image', contents: images, required: true });
  const videoField = new VideoField({ slug: 'video', contents: videos });
  const primary = new PrimaryMediaField({ slug: 'primaryMedia', imageField, videoField, required: true });
  const parent = document.createElement('div');
  primary.render(parent);
  // Follows the order that `PrimaryMediaField` needs: both fields switch first, because it then
  // reads their contents for the new locale.
  const show = (locale: string, skipSave = false) => {
    imageField.switchLanguage(locale, skipSave);
    videoField.switchLanguage(locale, skipSave);
    primary.switchLanguage(locale);
  };
  // Nothing has been entered yet, so saving is skipped; the empty inputs must not overwrite the
  // given contents.
  show('en', true);
  const goBack = () => parent.querySelector<HTMLElement>('.primary-media-cancel-btn')?.click();
  return { imageField, videoField, primary, show, goBack };
}

beforeEach(() => void setUpApp());

describe('image field', () => {
  // Both are compared with a stored `image()`: `moved` has another `wide` URL, `fewer` lacks
  // `wide` altogether.
  const moved = { ...image(), wide: variant('other.jpg') };
  const fewer = { original: variant('a.jpg') };
  // Each row gives the new value, the expected change set and the expected `hasChanged`. For the
  // missing variant these disagree: the value is in the change set, but does not count as an edit.
  test.each([
    ['an equal record', image(), {}, false],
    ['a null crop', { ...image(), crop: null }, {}, false],
    ['another variant URL', moved, { en: moved }, true],
    ['a missing variant', fewer, { en: fewer }, false],
    ['no image', null, { en: null }, true],
  ])('%s', (_, value, changes, hasChanged) => {
    const { imageField } = renderFields({ en: image(), de: null }, {});
    imageField.setValue(value);
    // 'de' is null on both sides and so never appears in the change set.
    expect(imageField.getUpdatedContents()).toEqual(changes);
    expect(imageField.hasChanged()).toBe(hasChanged);
  });

  test('the required check returns the first locale without an image', () => {
    expect(renderFields({ en: image(), de: null }, {}).imageField.checkRequired()).toBe('de');
  });
});

// Compared with the stored video, a new title alone is no change, while another file, a missing
// thumbnail or no video at all is one.
test.each([
  [video(), false],
  [{ ...video(), title: 'New' }, false],
  [{ ...video(), url: 'b.mp4' }, true],
  [{ url: 'a.mp4' }, true],
  [null, true],
])('video field: the value %j is a change: %s', (value, hasChanged) => {
  const { videoField } = renderFields({}, { en: video() });
  videoField.setValue(value);
  expect(videoField.hasChanged()).toBe(hasChanged);
});

describe('primary media', () => {
  test('showing a language with both image and video deletes nothing, and keeps edits of other languages', () => {
    const { imageField, show } = renderFields({ en: image(), de: image() }, { de: video() });
    // The removal in 'en' must survive the switch. In 'de' the video hides the stored image, whose
    // baseline becomes null as well, so 'de' stays out of the change set.
    imageField.setValue(null);
    show('de');
    expect(imageField.getValue()).toBeNull();
    expect(imageField.getUpdatedContents()).toEqual({ en: null });
  });

  test('an image that was replaced by a video stays deleted after a language switch', () => {
    const { imageField, videoField, show, goBack } = renderFields({ en: image() }, {});
    // Going back clears the image, and the switch to 'de' stores that as null. On the return to
    // 'en' only the video is left, so no image is hidden and the baseline still shows the
    // deletion.
    goBack();
    videoField.setValue(video());
    show('de');
    show('en');
    expect(imageField.getUpdatedContents()).toEqual({ en: null });
  });

  test('deleting the video shows the image that it hid', () => {
    const { imageField, videoField, primary } = renderFields({ en: image() }, { en: video() });
    // The click reaches `_showHiddenImage` through `onDelete`. It puts the baseline back and shows
    // a copy of the image, so only the video counts as changed.
    videoField.container?.querySelector<HTMLElement>('.video-delete-btn')?.click();
    expect([imageField.getValue(), primary.mode]).toEqual([image(), PrimaryMediaMode.IMAGE]);
    expect([imageField.getUpdatedContents(), videoField.getUpdatedContents()]).toEqual([{}, { en: null }]);
  });

  test('going back to the choice deletes both, and fails the required check', () => {
    const { imageField, videoField, primary, goBack } = renderFields({ en: image() }, { en: video() });
    expect(primary.checkRequired()).toBe(true);
    // Here the image was hidden by the video. Its baseline has to be restored before the fields
    // are cleared, or its deletion would be missing from the change set.
    goBack();
    expect([imageField.getUpdatedContents(), videoField.getUpdatedContents()]).toEqual([
      { en: null },
      { en: null },
    ]);
    expect(primary.checkRequired()).toBe(false);
  });
});

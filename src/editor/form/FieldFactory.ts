/** Creates the fields of a form, each with its part of the contents and its default options. */
import { ImageUploadField } from '../fields/image/ImageUploadField';
import type { LocalizedField } from '../fields/LocalizedField';
import { PrimaryMediaField } from '../fields/PrimaryMediaField';
import { TextAreaField } from '../fields/TextAreaField';
import { TextField } from '../fields/TextField';
import { VideoField } from '../fields/video/VideoField';
import { RichTextField } from '../richtext/RichTextField';
import { getContentsBySlug } from '../util/contents';
import type { Form } from './Form';

/**
 * Takes the options type from the field class itself, so a new option of a field can be passed
 * through the creators here without changing their signatures.
 */
type OptionsOf<Field extends { options: object }> = Field['options'];

export class FieldFactory {
  /** In creation order. */
  readonly fields: LocalizedField[] = [];

  /**
   * The form must already have its `options`, with the contents for the start locale, because each
   * value is read from there while the fields are being created.
   */
  constructor(readonly form: Form) {}

  /**
   * The given options are spread last here and in the other creators, so a caller can override any
   * default, even the slug or the contents.
   */
  text(slug: string, options: OptionsOf<TextField>) {
    return this.add(new TextField({ slug, contents: this.read(slug), ...options }));
  }

  textArea(slug: string, options: OptionsOf<TextAreaField>) {
    return this.add(
      new TextAreaField({ slug, contents: this.read(slug), parentForm: this.form, ...options }),
    );
  }

  image(options: OptionsOf<ImageUploadField>) {
    return this.add(
      new ImageUploadField({
        slug: 'image',
        contents: this.read('image'),
        previewType: 'img',
        allowedFileTypes: 'image/*',
        ...options,
      }),
    );
  }

  video(options: OptionsOf<VideoField>) {
    return this.add(
      new VideoField({ slug: 'video', contents: this.read('video'), parentForm: this.form, ...options }),
    );
  }

  /**
   * Gets no contents of its own. The image and video fields are passed in as options, so they have
   * to be created first.
   */
  primaryMedia(options: OptionsOf<PrimaryMediaField>) {
    return this.add(new PrimaryMediaField({ slug: 'primaryMedia', parentForm: this.form, ...options }));
  }

  /** The main text, with the rich-text options of the form. */
  content(options: OptionsOf<RichTextField>) {
    // `autoFocusRichText` must be exactly true. Undefined becomes false here, while the form takes
    // undefined as its cue to focus the first input on desktops.
    const { minRichTextHeight, autoFocusRichText, richTextPlaceholder, onRichTextFocus } = this.form.options;
    return this.richText('content', {
      minHeight: minRichTextHeight,
      autoFocus: autoFocusRichText === true,
      placeholder: richTextPlaceholder,
      onFocus: onRichTextFocus,
      ...options,
    });
  }

  /**
   * `onUpdate` comes from the form unless the options contain that key. An explicit `onUpdate:
   * undefined` therefore switches it off for this field.
   */
  richText(slug: string, options: OptionsOf<RichTextField>) {
    const { form } = this;
    const { onUpdate } = form.options;
    const contents = this.read<string>(slug, true);
    return this.add(new RichTextField({ slug, contents, parentForm: form, onUpdate, ...options }));
  }

  private read<Value>(slug: string, isRichText = false) {
    return getContentsBySlug<Value>(slug, this.form.options.contents, isRichText);
  }

  /**
   * Returns the concrete field type, so that a layout can hand an image or video field on to the
   * primary media field. The order of the pushes matters: the form's required check goes through
   * the fields in this order and stops at the first empty one.
   */
  private add<Field extends object>(field: Field): Field {
    this.fields.push(field as LocalizedField);
    return field;
  }
}

/** The settings of a field's embedded editor, including the allowed markup. */
import type { RawEditorOptions } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import richTextStyles from '~/content/richText/richText.css?inline';
import { widgetEditorStyles } from '~/content/widgets/editorStyles';
import { App } from '~/foundation/app/App';
import { isAdminPanel } from '~/foundation/server/session/frontEnd';
import attachmentStyles from '~/ui/media/attachments.css?inline';
import baseStyles from '~/ui/theme/base.css?inline';
import avatarStyles from '~/ui/widgets/avatar/avatar.css?inline';
import { EditorContentType } from '../EditorContentType';
import { buildEditorToolbar } from './buildEditorToolbar';
import { getCustomElementsSetting, getValidBlocksSetting } from './contentBlocks';
import frameStyles from './frame.css?inline';
import { getEditorLanguage } from './library';
import type { RichTextField } from './RichTextField';

const svgAttributes =
  'xmlns|viewBox|width|height|x|y|rx|ry|d|fill|fill-rule|stroke|stroke-width|transform|clip-path';

/** "@" applies to all elements, and "data-" attributes are always allowed. "#" keeps and pads an empty element. */
const validElements = [
  '@[id|class|title|style]',
  'a[href|name|target|rel]',
  '#p',
  'ol,ul,li,br,strong,b,i,em,u,small,hr,span,blockquote,tbody,tr,h1,h2,h3,button',
  // Converted to "tbody", because the editor would remove these two together with their rows.
  'tbody/thead,tbody/tfoot',
  'img[src|height|width|alt]',
  'table[cellpadding|cellspacing|border]',
  'th[border|colspan|rowspan]',
  'td[border|colspan|rowspan]',
  'div[href]',
  'figure[height|width|alt|title]',
  'video[width|height|controls|crossorigin]',
  'source[src|type]',
  'track[src|srclang|kind|label|default]',
  ...['svg', 'path', 'rect', 'desc', 'defs', 'clipPath', 'g', 'text'].map(tag => `${tag}[${svgAttributes}]`),
  'iframe[src|height|width|frameborder|scrolling|marginheight|marginwidth|sandbox]',
].join(',');

const branchProperties = ['', '-text', '-hover', '-dark', '-tint', '-mark'].map(
  suffix => `--branch${suffix}`,
);

/** The frame is a separate document, so it gets the reader's styles and the branch's colours from the page. */
function getFrameStyles(): string {
  const page = getComputedStyle(document.documentElement);
  const colors = branchProperties.map(name => `${name}: ${page.getPropertyValue(name)};`).join('');
  return [
    baseStyles,
    `:root {${colors}}`,
    richTextStyles,
    ...widgetEditorStyles,
    attachmentStyles,
    avatarStyles,
    frameStyles,
  ].join('\n');
}

const decoration = (textDecoration: string) => ({ inline: 'span', styles: { textDecoration }, exact: true });

export function buildEditorSettings(field: RichTextField): RawEditorOptions {
  const { options } = field;
  const { contentMode, preview, extended, enableWidgetsToolbarButtons, showAnimationButton } = options;
  const toolbar = buildEditorToolbar(
    contentMode,
    preview,
    extended,
    enableWidgetsToolbarButtons,
    showAnimationButton,
  );
  const label = options.headline || options.placeholder || we.i18n.get('editor.rich-text.content');
  const frameTitle = toolbar ? we.i18n.get('editor.field.rich-text.frame-title', [label]) : label;
  const layout = {
    menubar: false,
    toolbar_mode: 'wrap',
    object_resizing: App.isMobile ? false : 'table,img:not(.gallery-image)',
  } as const;

  return {
    richTextField: field,
    mentions: { link: options.accessor },
    contentBlocks: { renderingCounter: 0 },
    sticky_offset: isAdminPanel() ? 50 : 0,

    ...layout,
    // The library's defaults for touch devices are different.
    mobile: layout,
    toolbar,
    statusbar: false,
    branding: false,
    contextmenu: false,
    skin_url: 'default',
    language: getEditorLanguage(),
    language_load: false,
    min_height: options.minHeight,
    // Space to tap below a last block.
    autoresize_bottom_margin: App.isMobile && contentMode !== EditorContentType.Comment ? 40 : 16,
    autoresize_overflow_padding: 0,
    placeholder: options.placeholder ?? '',
    iframe_aria_text: frameTitle,
    iframe_attrs: { title: frameTitle },

    content_css: false,
    content_style: getFrameStyles(),
    body_class: `${document.documentElement.className} rich-text content-mode-${contentMode}`,
    // No script in the content may run, even if it gets past the allow-list.
    content_security_policy: "script-src 'none'; object-src 'none'",
    browser_spellcheck: true,
    inline_boundaries: false,
    // The form reads the value from the field, not from the textarea.
    submit_patch: false,
    add_form_submit_trigger: false,
    add_unload_trigger: false,

    valid_elements: validElements,
    extended_valid_elements: getValidBlocksSetting(),
    custom_elements: getCustomElementsSetting(),
    noneditable_class: editorMarkup.nonEditable,
    // The readers' allow-lists do not include "s", and the one for comments does not include "span".
    formats: {
      underline: [{ inline: 'u', remove: 'all' }, decoration('underline')],
      strikethrough: decoration('line-through'),
    },
    convert_urls: false,
    // The library would store an empty `sandbox` attribute with every frame.
    sandbox_iframes: false,
    text_patterns: false,
    link_default_target: '_blank',
    paste_data_images: App.browser === 'safari',
    // The field removes pasted styles itself, in all browsers.
    paste_remove_styles_if_webkit: false,

    // These tabs offer a caption, which is not allowed, and spacing, which the reader's styles override.
    table_appearance_options: false,
    table_advtab: false,
    table_row_advtab: false,
    table_cell_advtab: false,
    table_resize_bars: false,
    table_use_colgroups: false,
    table_header_type: 'cells',
  };
}

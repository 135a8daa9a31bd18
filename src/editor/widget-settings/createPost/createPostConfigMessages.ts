/** The texts of the create-post dialog. */
import { commonConfigMessages, createTranslator } from '../common/messages';

/**
 * Maps the English ids used in the create-post dialog to text keys, on top of the common ones, and
 * derives the dialog's translator from them. An id must match the string passed to `t` exactly,
 * including the position of "<0/>". Hints therefore come in pairs: one id with the slot for the
 * visible text, and one without it for the aria label, which can only hold plain text. An entry
 * here would replace a common one with the same id.
 */
export const createPostConfigMessages = {
  ...commonConfigMessages,
  'Create Post Widget': 'widgets.config.create-post.heading',
  Settings: 'widgets.config.create-post.settings',
  'News Page': 'widgets.config.create-post.source-type.page',
  Channel: 'widgets.config.create-post.source-type.channel',
  'Search channel...': 'widgets.config.create-post.source.channel.placeholder',
  'Search news page...': 'widgets.config.create-post.source.page.placeholder',
  'Post to': 'widgets.config.create-post.post-to.label',
  'Choose where you would like the<0/>user to share their post': 'widgets.config.create-post.post-to.tooltip',
  'Choose where you would like the user to share their post':
    'widgets.config.create-post.post-to.tooltip-aria',
  'Prompt Text': 'widgets.config.create-post.prompt-text.label',
  'Customize the text that will appear for<0/>users in the widget input field.':
    'widgets.config.create-post.prompt-text.tooltip',
  'Customize the text that will appear for users in the widget input field.':
    'widgets.config.create-post.prompt-text.tooltip-aria',
  'Widget Position on Mobile': 'widgets.config.create-post.position-on-mobile.label',
  'Select how the widget will display<0/>for users on mobile devices':
    'widgets.config.create-post.position-on-mobile.tooltip',
  'Select how the widget will display for users on mobile devices':
    'widgets.config.create-post.position-on-mobile.tooltip-aria',
  'Anchored on Page': 'widgets.config.create-post.position-on-mobile.anchored',
  'Hovers as Overlay': 'widgets.config.create-post.position-on-mobile.overlay',
} as const;

/**
 * Accepts only the ids above at compile time, so renaming an id also means changing its callers.
 */
export const t = createTranslator(createPostConfigMessages);

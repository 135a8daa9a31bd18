/** The texts of the hero image's dialog. */
import { commonConfigMessages, createTranslator } from '../common/messages';

/**
 * Pairs each English source text of the dialog with the key of its translation and builds the
 * lookup function from these pairs. The shared texts are spread in first, so an entry here with
 * the same text would replace the shared one. The slider's instruction exists twice: with numbered
 * tags for display, and as plain text for the aria label.
 */
const heroImageConfigMessages = {
  ...commonConfigMessages,
  'Hero image widget': 'widgets.config.hero-image.heading',
  Image: 'widgets.config.hero-image.image',
  'The image should be in 3:1 format with a size of at least 910 x 303 pixels.':
    'widgets.config.hero-image.image.size.hint',
  '<0>Drop your image here </0><1>or click here to select one</1>':
    'widgets.config.hero-image.image.dropzone.hint',
  '<0>Unsupported file, please select another file</0>':
    'widgets.config.hero-image.image.dropzone.unsupported',
  'You have to upload an image': 'widgets.config.hero-image.image.error',
  'Mobile zone': 'widgets.config.hero-image.mobile-zone',
  'Move the slider to<0/>select the area of the<1/>image that needs to<2/>be visible on all devices,<3/>including small displays':
    'widgets.config.hero-image.mobile-zone.label',
  'Hint: Move the slider to select the area of the image that needs to be visible on all devices, including small displays':
    'widgets.config.hero-image.mobile-zone.aria-label',
  'Color overlay': 'widgets.config.hero-image.color-overlay',
} as const;

/**
 * Callers pass the English text itself, so rewording a text above also means changing its callers.
 */
export const t = createTranslator(heroImageConfigMessages);

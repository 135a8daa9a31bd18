/** The texts of the portfolio's dialog. */
import { commonConfigMessages, createTranslator } from '../common/messages';

const portfolioConfigMessages = {
  ...commonConfigMessages,
  'Portfolio widget': 'widgets.config.portfolio.heading',
  'You have to add at least one panel': 'widgets.config.portfolio.errors.min-panels',
  Items: 'widgets.config.portfolio.items',
  'Images should be in <0/>16:9 format with a size of <0/>at least 1000 x 562 pixels.':
    'widgets.config.portfolio.items.hint.label',
  'Hint: Images should be in 16:9 format with a size of at least 1000 x 562 pixels.':
    'widgets.config.portfolio.items.hint.aria-label',
  'Add item': 'widgets.config.portfolio.items.add-item',
  'Panel title': 'widgets.config.portfolio.panel-title.placeholder',
  'https://www.example.com': 'widgets.config.portfolio.url.placeholder',
  'Add image': 'widgets.config.portfolio.image.add-image',
  '<0>Unsupported file, please select another file</0>':
    'widgets.config.hero-image.image.dropzone.unsupported',
} as const;

export const t = createTranslator(portfolioConfigMessages);

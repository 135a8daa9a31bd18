/** The texts of the news stage dialog. */
import { commonConfigMessages, createTranslator } from '../common/messages';

/**
 * Maps the wording used as keys in the news stage dialog to the ids of the translated texts, and
 * builds the translator `t` over that map. Entries below replace common messages with the same
 * key. The validation message about the arrows is in the map too, since the schema looks it up
 * with the same translator as the labels.
 */
export const newsStageConfigMessages = {
  ...commonConfigMessages,
  'News stage widget': 'widgets.config.news-stage.heading',
  'News stage settings': 'widgets.config.news-stage.settings',
  Source: 'widgets.config.news-stage.source',
  'News Page': 'widgets.config.news-stage.source-type.page',
  Channel: 'widgets.config.news-stage.source-type.channel',
  'Search channel...': 'widgets.config.news-stage.source.channel.placeholder',
  'Search news page...': 'widgets.config.news-stage.source.page.placeholder',
  'Number of posts': 'widgets.config.news-stage.number-of-posts',
  Advanced: 'widgets.config.news-stage.advanced',
  Layout: 'widgets.config.news-stage.layout',
  Gradient: 'widgets.config.news-stage.layout.gradient',
  Overlay: 'widgets.config.news-stage.layout.overlay',
  Effect: 'widgets.config.news-stage.effect',
  Slide: 'widgets.config.news-stage.effect.slide',
  Fade: 'widgets.config.news-stage.effect.fade',
  Coverflow: 'widgets.config.news-stage.effect.coverflow',
  'Show dots': 'widgets.config.news-stage.show-dots',
  'Show channel names': 'widgets.config.news-stage.show-channel-names',
  'Show arrows': 'widgets.config.news-stage.show-arrows',
  'Arrows have to be shown when autoplay is disabled': 'widgets.config.news-stage.show-arrows.label',
  'Show topic headline': 'widgets.config.news-stage.show-kicker',
  'Show teaser text': 'widgets.config.news-stage.show-teaser',
  'Show social interactions': 'widgets.config.news-stage.show-social-actions',
  'Autoplay slider': 'widgets.config.news-stage.autoplay',
  'Autoplay hint': 'widgets.config.news-stage.autoplay.label',
  'Autoplay hint label': 'widgets.config.news-stage.autoplay.hint',
} as const;

/**
 * The dialog also hands this function to the shared source field and source schema. Keys without a
 * direct call in the dialog, such as 'Search channel...', can therefore still be in use.
 */
export const t = createTranslator(newsStageConfigMessages);

/** The settings of a news stage, with defaults for missing ones. */
import { NewsSliderEffect, NewsSliderLayout } from '../../blocks/newsSlider/NewsSliderProps';
import type { WidgetConfig } from '../ContentWidget';
import type { NewsWidgetValues } from '../newsSource/NewsWidget';
import { readCount, readFeedSource, readSwitch } from '../newsSource/newsSource';

/**
 * Used for a missing, zero, negative or invalid speed. The classic stage passes the speed on as
 * its autoplay delay.
 */
const DEFAULT_SPEED = 5000;

/**
 * Compares with the values of the choices, not with their keys, and strictly. A stored layout such
 * as "odd" matches none and gives the fallback.
 */
const readChoice = <Choice>(value: unknown, choices: Record<string, Choice>, fallback: Choice) =>
  Object.values(choices).find(choice => choice === value) ?? fallback;

/** The appearance settings of the settings dialog. */
export const readStageLook = (values: NewsWidgetValues) => ({
  layout: readChoice<NewsSliderLayout>(values.layout, NewsSliderLayout, NewsSliderLayout.GRADIENT),
  effect: readChoice<NewsSliderEffect>(values.effect, NewsSliderEffect, NewsSliderEffect.SLIDE),
  showArrows: readSwitch(values.showArrows, true),
  showDots: readSwitch(values.showDots, true),
  showChannelNames: readSwitch(values.showChannelNames),
  showKicker: readSwitch(values.showKicker),
  showTeaser: readSwitch(values.showTeaser),
  showSocialActions: readSwitch(values.showSocialActions),
  autoplay: readSwitch(values.autoplay),
});

/**
 * Takes two views of the same settings: config has the stored names, such as "feed-type", and
 * values has the field names from settingKeys. Settings missing from settingKeys, such as the
 * speed, can only be read from config.
 */
export const readStageSettings = (config: WidgetConfig, values: NewsWidgetValues) => ({
  ...readFeedSource(config),
  ...readStageLook(values),
  speed: readCount(config.speed, DEFAULT_SPEED),
  loop: readSwitch(config.loop, true),
  hideIfEmpty: readSwitch(values.hideIfEmpty),
  renderStaticForSingleEntry: readSwitch(values.renderStaticForSingleEntry),
  isDesign2: values.design === '2',
  blankslateText: String(config.blankslate ?? ''),
  errorText: String(config['error-string'] ?? ''),
});

/**
 * Derived from the function above, so a setting added there is part of the type at once.
 */
export type StageSettings = ReturnType<typeof readStageSettings>;

/** A carousel with the newest posts of a channel or news page. Readers see it in the news stage widget. */
import type { AttributeSpec, BlockDefinition } from '../BlockDefinition';
import { createBlockBase } from '../BlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import type { NewsSliderProps } from './NewsSliderProps';

/**
 * Only the type is imported here; the slider's code arrives with the `import()` in `loadView`.
 */
type View = typeof import('~/news/slider/NewsSlider');

export const newsSliderBlockName = 'news-slider-block';
/**
 * Maps each property of `NewsSliderProps` to its attribute, with the value used when the attribute
 * is absent. A block with only a `source-id` therefore shows 5 posts of a channel, loops, has dots
 * and arrows, and does not advance by itself. Changing a default also changes stored blocks that
 * lack the attribute. Entries without a default, such as `sourceID`, may be undefined in the view.
 */
export const newsSliderAttributes: AttributeSpec[] = [
  { name: 'sourceID', attr: 'source-id', type: 'string' },
  { name: 'sourceType', attr: 'source-type', type: 'string', defaultValue: 'channel' },
  { name: 'feedType', attr: 'feed-type', type: 'string', defaultValue: 'posts' },
  { name: 'layout', attr: 'layout', type: 'string', defaultValue: 'gradient' },
  { name: 'effect', attr: 'effect', type: 'string', defaultValue: 'slide' },
  { name: 'limit', attr: 'limit', type: 'number', defaultValue: 5 },
  { name: 'offset', attr: 'offset', type: 'number', defaultValue: 0 },
  { name: 'autoplay', attr: 'autoplay', type: 'boolean', defaultValue: false },
  { name: 'speed', attr: 'speed', type: 'number', defaultValue: 5000 },
  { name: 'loop', attr: 'loop', type: 'boolean', defaultValue: true },
  { name: 'showChannelNames', attr: 'show-channel-names', type: 'boolean', defaultValue: false },
  { name: 'showKicker', attr: 'show-kicker', type: 'boolean', defaultValue: false },
  { name: 'showTeaser', attr: 'show-teaser', type: 'boolean', defaultValue: false },
  { name: 'showSocialActions', attr: 'show-social-actions', type: 'boolean', defaultValue: false },
  { name: 'showDots', attr: 'show-dots', type: 'boolean', defaultValue: true },
  { name: 'showArrows', attr: 'show-arrows', type: 'boolean', defaultValue: true },
  { name: 'blankslateText', attr: 'blank-slate-text', type: 'string' },
  { name: 'errorText', attr: 'error-text', type: 'string' },
  { name: 'hideIfEmpty', attr: 'hide-if-empty', type: 'boolean', defaultValue: false },
  {
    name: 'renderStaticForSingleEntry',
    attr: 'render-static-for-single-entry',
    type: 'boolean',
    defaultValue: false,
  },
  { name: 'updated', attr: 'updated', type: 'number' },
];

export const NewsSliderBlockDefinition: BlockDefinition = {
  name: newsSliderBlockName,
  attributes: newsSliderAttributes.map(({ attr }) => attr),
  configurationSchema: {},
  factory: win =>
    class NewsSliderBlock extends createBlockBase(win)<View> {
      /**
       * The browser reports changes of this attribute only. Changing `limit` from 5 to 10 triggers
       * no callback by itself, so code that edits settings must also change `updated`, and do so
       * last, so that the other new values are already in place.
       */
      static observedAttributes = ['updated'];
      readonly blockName = newsSliderBlockName;

      /**
       * Parsed from the attributes on each access, so there is no second copy of the settings to
       * keep in step.
       */
      get props() {
        return ContentBlockUtil.parseAttributes<NewsSliderProps>(this, newsSliderAttributes);
      }

      loadView() {
        return import('~/news/slider/NewsSlider');
      }

      /**
       * The element is passed along so that the view can find the wrapper to hide.
       */
      renderContent({ NewsSlider }: View) {
        return <NewsSlider {...this.props} block={this} />;
      }

      /**
       * Without `block` the view has no wrapper to hide, even if `hideIfEmpty` is set, so an empty
       * slider does not hide its wrapper while someone edits the page.
       */
      override renderContentInEditor({ NewsSlider }: View) {
        return <NewsSlider {...this.props} />;
      }
    },
};

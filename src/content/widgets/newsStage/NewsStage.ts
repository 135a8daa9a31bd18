/** The news stage widget: the newest posts of a news page or channel as large slides. */
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { zura } from '~/foundation/app/zura';
import { newsSliderAttributes, newsSliderBlockName } from '../../blocks/newsSlider/NewsSliderBlock';
import { NewsSourceType } from '../../blocks/newsSlider/NewsSliderProps';
import { NewsWidget, type NewsWidgetValues } from '../newsSource/NewsWidget';
import { loadSourceOptions, readLimit } from '../newsSource/newsSource';
import { ClassicStage } from './ClassicStage';
import { readStageLook, readStageSettings, type StageSettings } from './stageSettings';

/**
 * Serves as the widget's full name in its markup and as the key of the registered class, so the
 * two have to stay equal.
 */
const NAME = 'trovane.content.widgets.NewsStage';

/**
 * Turns the settings into attributes of the slider element, which loads its posts itself. If both
 * ids are set, the news page takes precedence.
 */
function createSliderBlock(settings: StageSettings): HTMLElement {
  const props: Record<string, string | number | boolean | undefined> = {
    ...settings,
    sourceID: settings.newspageId || settings.channelId,
    sourceType: settings.newspageId ? NewsSourceType.NEWSPAGE : NewsSourceType.CHANNEL,
  };
  // Looks up each attribute by the block's property name, so a setting reaches the slider only if
  // both names are the same.
  const attributes = newsSliderAttributes.map(({ name, attr }) => [attr, props[name]]);
  return domUtil.createEl(newsSliderBlockName, null, null, Object.fromEntries(attributes));
}

export class NewsStage extends NewsWidget {
  readonly fullName = NAME;
  protected readonly wrapperClass = 'news-stage-wrapper dynamic-widget-with-ptr';
  /**
   * The left side names fields of the values record, the right side the stored names: showDots is
   * written as "data-widget-conf-show-dots". Changing a name on the right would cut off the
   * settings in existing content.
   */
  protected readonly settingKeys = {
    design: 'design',
    layout: 'layout',
    effect: 'effect',
    limit: 'limit',
    showArrows: 'show-arrows',
    showDots: 'show-dots',
    showChannelNames: 'show-channel-names',
    showKicker: 'show-kicker',
    showTeaser: 'show-teaser',
    showSocialActions: 'show-social-actions',
    autoplay: 'autoplay',
    newspageId: 'newspage-id',
    channelId: 'channel-id',
    renderStaticForSingleEntry: 'render-static-for-single-entry',
    hideIfEmpty: 'hide-if-empty',
  };
  /** Readers see either this or the classic stage. */
  private slider?: HTMLElement;
  private classicStage?: ClassicStage;

  /**
   * The editor's view comes first, so no posts are requested there. For readers, the feature flag
   * decides between the slider and the classic stage.
   */
  protected _initUI() {
    if (this.config.isEditor)
      return this.renderEditorView('news-stage-widget', we.i18n.get('editor.toolbar.widgets.news-stage'));
    const settings = readStageSettings(this.config, this.getOwnValues());
    if (FlagMgr.has(FeatureFlag.NEWS_SLIDER)) {
      this.slider = createSliderBlock(settings);
      return this.slider;
    }
    this.classicStage = new ClassicStage(settings, hasSlides =>
      hasSlides ? this.showWidget() : this.hideWidget(),
    );
    // Not awaited, so the stage appears in its loading state. Without a source, load() reports the
    // missing slides before this method has even returned.
    void this.classicStage.load();
    return this.classicStage.element;
  }

  /**
   * The slider reloads when its attribute changes, and the current time provides a new value. Only
   * the classic stage returns a promise that callers can wait for.
   */
  refresh() {
    this.slider?.setAttribute('updated', String(Date.now()));
    return this.classicStage?.load();
  }

  dispose() {
    // The slider has no dispose method here; taking it out of the document ends its use.
    this.slider?.remove();
    this.classicStage?.dispose();
  }

  /**
   * Prepares the stored strings for the settings dialog: ids get the title of their source,
   * switches become booleans, and a missing or invalid limit appears as 5.
   */
  protected override async getDialogValues(values: NewsWidgetValues) {
    const source = await loadSourceOptions(values, {
      page: we.i18n.get('widgets.config.news-stage.source.page.not-available.label'),
      channel: we.i18n.get('widgets.config.news-stage.source.channel.not-available.label'),
    });
    return { ...source, ...readStageLook(values), postCount: readLimit(values.limit) };
  }
}

zura.setModule(NAME, NewsStage);

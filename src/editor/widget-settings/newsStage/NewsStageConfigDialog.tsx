/** The settings of a news stage: source, number of slides, their content and transitions. */
import { styled } from 'styled-components';
import { boolean, number } from 'yup';
import { NewsSliderEffect, NewsSliderLayout } from '~/content/blocks/newsSlider/NewsSliderProps';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigSelectField } from '../fields/ConfigSelectField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ConfigToggleField } from '../fields/ConfigToggleField';
import { FieldErrorMessage } from '../fields/FieldErrorMessage';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { NARROW } from '../layout/frame';
import { AdvancedConfigSection } from '../news/AdvancedConfigSection';
import {
  ConfigSourceType,
  createSourceSchema,
  NewsSourceField,
  type NewsSourceValues,
} from '../news/NewsSourceField';
import { t } from './newsStageConfigMessages';

/**
 * Shows the form for a news stage and validates it, with some rows depending on feature flags. The
 * form values combine the shared source fields with the slider's own settings. `ConfigDialog`
 * receives the defaults and `createSchema`, which builds the rules from the current values because
 * one rule depends on another field. The flags only decide which rows are rendered: a setting
 * without a row still belongs to the values that are submitted and stored.
 */
export interface NewsStageConfigValues extends WidgetSettingsValues, NewsSourceValues {
  /**
   * Optional because the input can be empty while editing; the schema demands a number before
   * saving.
   */
  postCount?: number;
  layout: NewsSliderLayout;
  effect: NewsSliderEffect;
  showDots: boolean;
  showChannelNames: boolean;
  /**
   * Must be true while `autoplay` is false, so that readers keep a way to move between slides. The
   * schema enforces it.
   */
  showArrows: boolean;
  showKicker: boolean;
  showTeaser: boolean;
  showSocialActions: boolean;
  autoplay: boolean;
}

/** Which of the slider's settings are available. */
interface NewsStageConfigOptions {
  /**
   * Covers layout, effect, teaser and social interactions, and is also a precondition for the
   * topic headline.
   */
  supportsNewsSlider: boolean;
  /**
   * Not sufficient by itself: the topic headline row also needs `supportsNewsSlider`.
   */
  supportsKickerField: boolean;
}

/**
 * A function, so that the flags are read at each rendering and not once when the module is loaded.
 */
const getOptions = (): NewsStageConfigOptions => ({
  supportsNewsSlider: FlagMgr.has(FeatureFlag.NEWS_SLIDER),
  supportsKickerField: FlagMgr.has(FeatureFlag.POST_FIELDS),
});

/**
 * These values satisfy the schema's own rules for count and arrows: 5 is a whole number of at
 * least 1, and the arrows are on. Keep it that way when changing one of them, or an untouched
 * dialog would start with an invalid setting.
 */
const defaults: Partial<NewsStageConfigValues> = {
  sourceType: ConfigSourceType.PAGE,
  postCount: 5,
  layout: NewsSliderLayout.GRADIENT,
  effect: NewsSliderEffect.SLIDE,
  showDots: true,
  showChannelNames: false,
  showArrows: true,
  showKicker: false,
  showTeaser: false,
  showSocialActions: false,
  autoplay: true,
};

/**
 * The rule for the arrows exists only while autoplay is off; spreading `false` adds nothing. With
 * autoplay and arrows both off, the error is reported for `showArrows`, not for `autoplay`. A
 * count of 0 or 2.5 is rejected, 1 is accepted. The source rules get this dialog's `t`, so their
 * messages use its texts.
 */
const createSchema = (values: NewsStageConfigValues) => ({
  ...createSourceSchema(values, t),
  postCount: number().required().min(1).integer().label(t('Number of posts')),
  ...(!values.autoplay && {
    showArrows: boolean().isTrue(t('Arrows have to be shown when autoplay is disabled')),
  }),
});

/**
 * `name` accepts each key of the values, not just the boolean ones, so the compiler does not
 * notice a toggle for, say, `postCount`.
 */
const ToggleRow = ({ name, label }: { name: keyof NewsStageConfigValues; label: string }) => (
  <ConfigFormRow label={label}>
    <ConfigToggleField name={name} />
  </ConfigFormRow>
);

/**
 * Kept together because both rows depend on the same flag. The values offered must include the
 * ones in `defaults`, currently GRADIENT and SLIDE.
 */
const SliderLookRows = () => (
  <>
    <ConfigFormRow label={t('Layout')}>
      <ConfigSelectField
        name="layout"
        options={[
          { value: NewsSliderLayout.GRADIENT, label: t('Gradient') },
          { value: NewsSliderLayout.OVERLAY, label: t('Overlay') },
        ]}
      />
    </ConfigFormRow>
    <ConfigFormRow label={t('Effect')}>
      <ConfigSelectField
        name="effect"
        options={[
          { value: NewsSliderEffect.SLIDE, label: t('Slide') },
          { value: NewsSliderEffect.FADE, label: t('Fade') },
          { value: NewsSliderEffect.COVERFLOW, label: t('Coverflow') },
        ]}
      />
    </ConfigFormRow>
  </>
);

/**
 * `showArrows` is passed to the advanced section as its field with a validation rule; a further
 * rule for a setting in that section would need its name added there. The message for it is
 * rendered in a separate element below the toggle's row.
 */
export function NewsStageConfigDialog(props: ConfigDialogProps<NewsStageConfigValues>) {
  const { supportsNewsSlider, supportsKickerField } = getOptions();
  return (
    <ConfigDialog {...props} title={t('News stage widget')} defaults={defaults} createSchema={createSchema}>
      <ConfigSection title={t('News stage settings')}>
        <ConfigFormRow label={t('Source')}>
          <NewsSourceField t={t} />
        </ConfigFormRow>
        <ConfigFormRow label={t('Number of posts')}>
          <ConfigTextField name="postCount" type="number" min={1} placeholder={t('Number of posts')} />
        </ConfigFormRow>
      </ConfigSection>
      <AdvancedConfigSection label={t('Advanced')} fields={['showArrows']}>
        {supportsNewsSlider && <SliderLookRows />}
        <ToggleRow name="showDots" label={t('Show dots')} />
        <ToggleRow name="showChannelNames" label={t('Show channel names')} />
        <ToggleRow name="showArrows" label={t('Show arrows')} />
        <BelowToggle>
          <FieldErrorMessage name="showArrows" />
        </BelowToggle>
        {supportsNewsSlider && supportsKickerField && (
          <ToggleRow name="showKicker" label={t('Show topic headline')} />
        )}
        {supportsNewsSlider && <ToggleRow name="showTeaser" label={t('Show teaser text')} />}
        {supportsNewsSlider && <ToggleRow name="showSocialActions" label={t('Show social interactions')} />}
        <ConfigFormRow
          label={t('Autoplay slider')}
          hint={{ content: t('Autoplay hint'), ariaLabel: t('Autoplay hint label') }}
        >
          <ConfigToggleField name="autoplay" ariaLabel={t('Autoplay hint label')} />
        </ConfigFormRow>
      </AdvancedConfigSection>
    </ConfigDialog>
  );
}

/** Outside the row, so that its switch stays next to the label on narrow screens. */
const BelowToggle = styled.div`
  margin-left: 190px;

  ${NARROW} {
    margin-left: 0;
  }
`;

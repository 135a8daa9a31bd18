/** The settings of a news feed widget: source, number of posts, order and layout. */
import { useEffect } from 'react';
import { useFormContext } from 'react-hook-form';
import { number } from 'yup';
import type { NewsFeedLayout } from '~/content/widgets/newsFeed/feedSettings';
import type { WidgetSettingsValues } from '../common/WidgetSettingsValues';
import { ConfigSelectField } from '../fields/ConfigSelectField';
import { ConfigTextField } from '../fields/ConfigTextField';
import { ConfigToggleField } from '../fields/ConfigToggleField';
import { createRequiredTextSchema } from '../fields/createRequiredTextSchema';
import { ConfigDialog, type ConfigDialogProps } from '../form/ConfigDialog';
import { useFormValues } from '../form/useField';
import { ConfigFormRow } from '../layout/ConfigFormRow';
import { ConfigSection } from '../layout/ConfigSection';
import { AdvancedConfigSection } from '../news/AdvancedConfigSection';
import { ChoicesAndField } from '../news/ChoicesAndField';
import {
  ConfigSourceType,
  createSourceSchema,
  NewsSourceField,
  type NewsSourceValues,
} from '../news/NewsSourceField';
import { LayoutChooserField } from './LayoutChooserField';
import { t } from './newsFeedConfigMessages';

/**
 * Builds the form of the news feed widget, in which some values restrict others. A channel as
 * source fixes the order to `posts`, and endless scrolling switches the link off. These rules are
 * applied to the initial values and again whenever the source type or the scrolling changes, while
 * the affected controls are disabled. The schema is built from the current values and covers only
 * the fields that can be edited at that moment.
 */
type NewsFeedScrolling = 'endless' | 'limited';
type FeedType = 'posts' | 'dashboard';

export interface NewsFeedConfigValues extends WidgetSettingsValues, NewsSourceValues {
  scrolling: NewsFeedScrolling;
  /**
   * Stays in the form during endless scrolling, but is required, as an integer of at least 1, only
   * for `limited`.
   */
  postCount?: number;
  feedType: FeedType;
  /**
   * Not validated while the feed type is `dashboard`, because its field is disabled then.
   */
  offset?: number;
  showChannelNames: boolean;
  showAllPosts: boolean;
  showAllPostsLabel: string;
  /**
   * Can be chosen only for a channel whose content type is `articles`.
   */
  layout: NewsFeedLayout;
}

/**
 * There is no default page or channel, so a new widget cannot be saved until one is selected. The
 * values already obey the forced ones: endless scrolling comes with `showAllPosts` off. Because
 * `postCount` is set, switching to a limited feed starts with 5 instead of an empty field.
 */
const defaults: Partial<NewsFeedConfigValues> = {
  sourceType: ConfigSourceType.PAGE,
  scrolling: 'endless',
  postCount: 5,
  feedType: 'posts',
  offset: 0,
  showChannelNames: false,
  showAllPosts: false,
  showAllPostsLabel: '',
  layout: 'compact',
};

/** Hidden and disabled fields are not validated, because they cannot be corrected. */
const createSchema = (values: NewsFeedConfigValues) => ({
  ...createSourceSchema(values, t),
  ...(values.scrolling === 'limited' && {
    postCount: number().required().min(1).integer().label(t('Number of posts')),
  }),
  ...(values.feedType === 'posts' && { offset: number().required().min(0).integer().label(t('Skip posts')) }),
  ...(values.showAllPosts && { showAllPostsLabel: createRequiredTextSchema(t('Show all posts label')) }),
});

/** Channels cannot be sorted by channel, and an endless list has no link below it. */
const getForcedValues = ({ sourceType, scrolling }: Partial<NewsFeedConfigValues> = {}) => ({
  ...(sourceType === ConfigSourceType.CHANNEL && { feedType: 'posts' as const }),
  ...(scrolling === 'endless' && { showAllPosts: false }),
});

/**
 * The fields in the advanced section are unmounted while it is collapsed. Those that can be
 * invalid are listed in its `fields`, so that a failed save opens it; another validated field
 * there has to be added to that list, or its error stays hidden.
 */
function NewsFeedFields() {
  const { setValue } = useFormContext();
  const { sourceType, channelId, scrolling, feedType, showAllPosts } = useFormValues<NewsFeedConfigValues>();
  const isChannel = sourceType === ConfigSourceType.CHANNEL;

  // Runs after the first rendering and after a change of source type or scrolling. A forced value
  // replaces the user's choice for good: with `dashboard` selected, switching to a channel sets
  // `posts`, and switching back to a page leaves it at `posts`.
  useEffect(() => {
    for (const [name, value] of Object.entries(getForcedValues({ sourceType, scrolling })))
      setValue(name, value);
  }, [sourceType, scrolling, setValue]);

  return (
    <>
      <ConfigSection title={t('News feed settings')}>
        <ConfigFormRow label={t('Source')}>
          <NewsSourceField t={t} />
        </ConfigFormRow>
        <ConfigFormRow label={t('Type of display')}>
          <ChoicesAndField
            name="scrolling"
            choices={{ endless: t('Infinite scrolling'), limited: t('Limit number of posts') }}
          >
            {scrolling === 'limited' && (
              <ConfigTextField
                name="postCount"
                type="number"
                min={1}
                placeholder={t('Number of posts')}
                aria-label={t('Number of posts')}
              />
            )}
          </ChoicesAndField>
        </ConfigFormRow>
      </ConfigSection>
      <AdvancedConfigSection label={t('Advanced')} fields={['offset', 'showAllPostsLabel']}>
        <ConfigFormRow
          label={t('Sorting')}
          hint={{ content: t('Sorting hint'), ariaLabel: t('Sorting hint label'), interactive: true }}
        >
          <ConfigSelectField
            name="feedType"
            disabled={isChannel}
            options={[
              { value: 'posts', label: t('Recent News (sorted chronologically)') },
              { value: 'dashboard', label: t('Top News (sorted by channels)') },
            ]}
          />
        </ConfigFormRow>
        <ConfigFormRow
          label={t('Skip posts')}
          hint={{ content: t('Skip posts hint'), ariaLabel: t('Skip posts hint label'), interactive: true }}
        >
          <ConfigTextField name="offset" type="number" min={0} disabled={feedType === 'dashboard'} />
        </ConfigFormRow>
        <ConfigFormRow label={t('Show channel names')}>
          <ConfigToggleField name="showChannelNames" />
        </ConfigFormRow>
        <ConfigFormRow label={t('Show all posts')}>
          <ConfigToggleField name="showAllPosts" disabled={scrolling === 'endless'} />
        </ConfigFormRow>
        {showAllPosts && (
          <ConfigFormRow>
            <ConfigTextField
              name="showAllPostsLabel"
              placeholder={t('Link text')}
              aria-label={t('Show all posts label')}
            />
          </ConfigFormRow>
        )}
        {isChannel && channelId?.contentType === 'articles' && (
          <ConfigFormRow
            label={t('Layout')}
            hint={{ content: t('Layout hint'), ariaLabel: t('Layout hint') }}
            twoLines
          >
            <LayoutChooserField name="layout" />
          </ConfigFormRow>
        )}
      </AdvancedConfigSection>
    </>
  );
}

/**
 * The forced values are spread last to override stored ones, so a channel stored with `dashboard`
 * starts with `posts` in the first rendering, before the effect in `NewsFeedFields` runs. Without
 * initial values, both spreads add nothing and the defaults remain.
 */
export const NewsFeedConfigDialog = ({
  initialValues,
  ...props
}: ConfigDialogProps<NewsFeedConfigValues>) => (
  <ConfigDialog
    {...props}
    title={t('News feed widget')}
    initialValues={{ ...initialValues, ...getForcedValues(initialValues) }}
    defaults={defaults}
    createSchema={createSchema}
  >
    <NewsFeedFields />
  </ConfigDialog>
);

/** The news feed widget's dialog. */
import type { WidgetValues } from '~/content/widgets/ContentWidget';
import { postHighlightingByLayout } from '~/content/widgets/newsFeed/feedSettings';
import type { WidgetDialog } from '../common/WidgetDialog';
import { getStoredDefaults } from '../news/getStoredDefaults';
import { toStoredSource } from '../news/NewsSourceField';
import { NewsFeedConfigDialog, type NewsFeedConfigValues } from './NewsFeedConfigDialog';

/**
 * Connects the settings form with the stored widget: `toWidgetValues` turns the submitted form
 * values into the values the widget is saved with. Stored defaults come first and the form's
 * results are spread over them, so the order of the entries decides which one wins.
 */
export const newsFeedWidgetDialog: WidgetDialog<NewsFeedConfigValues> = {
  Dialog: NewsFeedConfigDialog,
  toWidgetValues(values, request) {
    // Scrolling and limit exclude each other. With 'endless' the limit becomes undefined even if a
    // post count was entered; otherwise `endlessScrolling` is undefined instead of false.
    const isEndless = values.scrolling === 'endless';
    // Needed for the raw attributes below; a request without initial values counts as an empty
    // widget.
    const stored: WidgetValues = request.initialValues ?? {};
    return {
      ...getStoredDefaults(request),
      ...toStoredSource(values),
      endlessScrolling: isEndless || undefined,
      limit: isEndless ? undefined : values.postCount,
      feedType: values.feedType,
      offset: values.offset,
      showChannelNames: values.showChannelNames,
      postHighlighting: postHighlightingByLayout[values.layout],
      showAllLink: values.showAllPosts ? values.showAllPostsLabel : undefined,
      // Otherwise the older setting would show a link that was switched off.
      attributes: { ...stored.attributes, 'data-widget-conf-show-read-more': undefined },
    };
  },
};

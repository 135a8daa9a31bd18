/** Renders a post's publication dates: two date choosers for a draft, otherwise two lines of text. */
import { createTextEl } from '~/ui/util/elements';
import { formatDate } from '~/ui/util/text/dates';
import type { BoxContext } from '../BoxContext';
import { appendBlock, appendRow } from '../elements';
import { isDue } from '../isDue';
import { DateChooser } from './DateChooser';

const getStartText = (date: string) =>
  isDue(date)
    ? we.i18n.get('editor.toolbar.scheduling.published', formatDate(date))
    : we.i18n.get('editor.toolbar.scheduling.published.scheduled', formatDate(date));

/**
 * A missing end date has its own text, since `isDue` would report it as not due.
 */
function getEndText(date?: string) {
  if (!date) return we.i18n.get('editor.toolbar.scheduling.unpublished.nodate');
  return isDue(date)
    ? we.i18n.get('editor.toolbar.scheduling.unpublished', formatDate(date))
    : we.i18n.get('editor.toolbar.scheduling.unpublished.scheduled', formatDate(date));
}

export function renderSchedulingSettings(context: BoxContext, body: HTMLElement, onChange: () => void) {
  const { published, unpublished } = context.post;
  // A date counts as enabled only while it lies ahead. For a post that is already out, `publish`
  // holds its date but `publishEnabled` is false; for a draft without dates both flags are false,
  // which `reportScheduling` turns into immediate publication.
  const state = {
    publish: published,
    publishEnabled: !!published && !isDue(published),
    unpublish: unpublished,
    unpublishEnabled: !!unpublished && !isDue(unpublished),
  };
  // The choosers receive this same object. It is stored before the early return below, so
  // published posts have a scheduling state too.
  context.settings.scheduling = state;

  const group = appendBlock(body, 'scheduling');
  // The result is spread into the options of a `DateChooser`, so its keys must match the names
  // used there.
  const appendSide = (title: string, className: string) => {
    group.append(createTextEl('h3', '', title));
    return { title, row: appendRow(context, group, className) };
  };
  const start = appendSide(we.i18n.get('editor.toolbar.scheduling.publication.title'), 'published');
  const end = appendSide(we.i18n.get('editor.toolbar.scheduling.unpublication.title'), 'unpublished');
  // A date in the future also counts here: a scheduled post shows text, not choosers.
  if (published) {
    start.row.textContent = getStartText(published);
    end.row.textContent = getEndText(unpublished);
    return;
  }
  // The end chooser is created first because the start chooser takes it as `following`. The order
  // on the page does not change, as both rows were appended above.
  const following = new DateChooser(context, { side: 'unpublish', state, onChange, ...end });
  new DateChooser(context, { side: 'publish', state, onChange, following, ...start });
}

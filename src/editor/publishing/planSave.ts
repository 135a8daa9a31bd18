/** Calculates the settings and publication fields of a save request, and what the request will do. */
import type { Timestamp } from '~/foundation/server/records';
import { isDue } from './toolbar/isDue';
import type { PostSettingsUpdate } from './toolbar/PostSettings';

/** True publishes now, false unpublishes, null cancels the schedule. */
type Moment = boolean | Timestamp | null | undefined;

export interface SaveSettings extends Omit<PostSettingsUpdate, 'publish' | 'unpublish'> {
  publish?: Moment;
  unpublish?: Moment;
}

/**
 * The request uses other names than the settings: `publish` becomes `published`, `unpublish`
 * becomes `unpublished`, and `push` becomes a list of channels.
 */
interface SaveFields extends Omit<SaveSettings, 'publish' | 'unpublish' | 'push'> {
  published?: Moment;
  unpublished?: Moment;
  notificationChannels?: string[];
}

export type EditorSaveAction =
  | 'publish'
  | 'publish-scheduled'
  | 'scheduling-canceled'
  | 'unpublish'
  | 'unpublish-scheduled'
  | 'save'
  | 'delete';

export interface SaveInput {
  isPost: boolean;
  /** Undefined for a new post. */
  record?: {
    published?: boolean | Timestamp;
    updated?: Timestamp;
    sharingURLs?: { default?: string };
  } | null;
  /** The caller's own settings. */
  settings?: SaveSettings;
  /**
   * With true, the toolbar is asked to leave the publication as it is and to return only the other
   * settings.
   */
  getToolbarSettings?: (keepPublication: boolean) => PostSettingsUpdate | undefined;
  mayNotify?: boolean;
}

/** The backend unpublishes a page with this string, not with null. */
const UNPUBLISHED_PAGE = 'null';

/**
 * Dates go through `isDue`, so one that is about to be reached can already count as now.
 */
const isNow = (moment: true | Timestamp) => moment === true || isDue(moment);

/**
 * Pages have no schedule: any start date, even a later one, becomes the current time. Null and
 * undefined pass through unchanged.
 */
function toPageMoment(publish: Moment): Moment {
  if (publish) return new Date().toISOString();
  return publish === false ? UNPUBLISHED_PAGE : publish;
}

function getPageAction(published: Moment): EditorSaveAction {
  // This comparison has to come first, because the string `null` is truthy and would otherwise
  // count as publishing.
  if (published === UNPUBLISHED_PAGE) return 'unpublish';
  return published ? 'publish' : 'save';
}

/**
 * The start is checked before the end, so `published: false` with `unpublished: null` is
 * `unpublish`, not `scheduling-canceled`. The result is undefined only if neither value says
 * anything.
 */
function getPostAction(published: Moment, unpublished: Moment): EditorSaveAction | undefined {
  if (published === null) return 'scheduling-canceled';
  if (published) return isNow(published) ? 'publish' : 'publish-scheduled';
  if (published === false) return 'unpublish';
  if (unpublished === null) return 'scheduling-canceled';
  if (unpublished) return isNow(unpublished) ? 'unpublish' : 'unpublish-scheduled';
  return undefined;
}

export function planSave({ isPost, record, settings = {}, getToolbarSettings, mayNotify }: SaveInput): {
  fields: SaveFields;
  action?: EditorSaveAction;
} {
  // A null from the caller cancels a schedule, and then the toolbar is asked for its full settings
  // even if the post is published.
  const keepPublication = !!record?.published && settings.publish !== null && settings.unpublish !== null;
  const {
    publish: merged,
    unpublish,
    push,
    ...others
  } = { ...settings, ...getToolbarSettings?.(keepPublication) };
  // The toolbar overrides the caller's settings in the merge above, except here: a start date,
  // true or false from the caller wins. With `false` from the caller and tomorrow from the
  // toolbar, the post is unpublished.
  const publish = settings.publish || settings.publish === false ? settings.publish : merged;

  const isNew = !record?.updated;
  const changesPublication = isNew || publish !== undefined || !!unpublish || unpublish === null;
  // A new record is published at once, and the dates from the settings are ignored.
  const published = isNew || (isPost ? publish : toPageMoment(publish));
  const unpublished = isNew || !isPost ? undefined : unpublish;

  // The rest pattern has created a new object, so the changes below do not reach the caller's
  // settings.
  const fields: SaveFields = others;
  // The toolbar always reports a direct link. Sent unchanged, it would replace the one that a colleague has just entered.
  const link = record?.sharingURLs?.default ?? '';
  // With no stored link, the toolbar's `{"default":""}` equals the stored state and is removed.
  if (!isNew && fields.sharingURLs === JSON.stringify({ default: link })) delete fields.sharingURLs;
  // Assigned only when defined, so that the request has no key for an unchanged publication.
  if (changesPublication && published !== undefined) fields.published = published;
  if (changesPublication && unpublished !== undefined) fields.unpublished = unpublished;
  // Without a chosen channel, an empty list is sent explicitly. `push, email` becomes `push` and
  // `email`, without the space.
  if (isPost && published && mayNotify)
    fields.notificationChannels = push ? push.split(',').map(channel => channel.trim()) : [];

  if (!isPost) return { fields, action: getPageAction(published) };
  // A post whose publication is untouched is a plain `save`, even if other settings have changed.
  return { fields, action: changesPublication ? getPostAction(published, unpublished) : 'save' };
}

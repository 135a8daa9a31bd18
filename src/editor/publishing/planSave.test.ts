/*
 * Checks which fields a save request gets and which action it is reported as, for posts and pages
 * that are new, drafts or published. Each row of one table is a save: its input goes through
 * `planSave`, and the complete result is compared. The clock is fixed before each test, because
 * dates are judged relative to the current time, and is released afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { planSave, type SaveInput } from './planSave';
import type { PostSettingsUpdate } from './toolbar/PostSettings';

const now = '2026-03-01T10:00:00.000Z';
/**
 * Near enough to count as now, so the expected action is `publish` and not `publish-scheduled`,
 * although the date itself is sent unchanged.
 */
const inTwoSeconds = '2026-03-01T10:00:02.000Z';
const tomorrow = '2026-03-02T10:00:00.000Z';
/**
 * `updated` is what makes a record count as saved before. Without it, `planSave` treats the record
 * as new.
 */
const draft = { updated: '2026-02-01T10:00:00.000Z' };
const live = { ...draft, published: draft.updated };

beforeEach(() => void vi.setSystemTime(now));
afterEach(() => void vi.useRealTimers());

/** Like the real toolbar, it offers to unpublish a published post unless told to keep the publication. */
const toolbar = (settings: PostSettingsUpdate) => ({
  getToolbarSettings: (keep: boolean) => {
    const { publish, unpublish, ...others } = settings;
    return keep ? others : settings;
  },
});
/**
 * The publication state of a page is a boolean here, while that of a post is a date.
 */
const page = { isPost: false, record: { ...draft, published: true } };

// A row holds its name, the input, the exact fields and the action. In the row for unpublishing,
// the caller's `false` must win over the toolbar's start date, and the cancelled end date must not
// turn the action into `scheduling-canceled`. The rows for new posts expect `true`, whatever dates
// the toolbar reports.
test.each<[string, Partial<SaveInput>, object, string | undefined]>([
  [
    'a new post with notifications',
    { mayNotify: true, ...toolbar({ push: 'push, email', likingEnabled: false }) },
    { published: true, notificationChannels: ['push', 'email'], likingEnabled: false },
    'publish',
  ],
  ['a new post without', { mayNotify: true }, { published: true, notificationChannels: [] }, 'publish'],
  ['a new post without notifications', toolbar({ push: 'push' }), { published: true }, 'publish'],
  [
    'a new post, ignoring dates',
    toolbar({ publish: tomorrow, unpublish: tomorrow }),
    { published: true },
    'publish',
  ],
  [
    'a published post',
    { record: live, mayNotify: true, ...toolbar({ publish: false, push: 'push' }) },
    {},
    'save',
  ],
  [
    'a post with the same link for sharing',
    { record: live, ...toolbar({ sharingURLs: '{"default":""}', highlighted: true }) },
    { highlighted: true },
    'save',
  ],
  [
    'unpublishing',
    { record: live, settings: { publish: false, unpublish: null }, ...toolbar({ publish: tomorrow }) },
    { published: false, unpublished: null },
    'unpublish',
  ],
  [
    'a later start date',
    { record: draft, ...toolbar({ publish: tomorrow }) },
    { published: tomorrow },
    'publish-scheduled',
  ],
  [
    'a start date in two seconds',
    { record: draft, settings: { publish: inTwoSeconds } },
    { published: inTwoSeconds },
    'publish',
  ],
  [
    'removing the start date',
    { record: live, settings: { publish: null } },
    { published: null },
    'scheduling-canceled',
  ],
  [
    'a later end date',
    { record: live, settings: { unpublish: tomorrow } },
    { unpublished: tomorrow },
    'unpublish-scheduled',
  ],
  [
    'an end date that has been reached',
    { record: live, settings: { unpublish: now } },
    { unpublished: now },
    'unpublish',
  ],
  [
    'removing the end date',
    { record: live, settings: { unpublish: null } },
    { unpublished: null },
    'scheduling-canceled',
  ],
  ['a page', page, {}, 'save'],
  ['a new page', { isPost: false, record: {} }, { published: true }, 'publish'],
  [
    'publishing a page',
    { ...page, mayNotify: true, settings: { publish: true } },
    { published: now },
    'publish',
  ],
  [
    'unpublishing a page',
    { ...page, settings: { publish: false, unpublish: null } },
    { published: 'null' },
    'unpublish',
  ],
])('%s', (_name, input, fields, action) => {
  // Rows are posts unless they say otherwise. The strict comparison also fails for a key whose
  // value is undefined, so unchanged fields have to be absent from the request.
  expect(planSave({ isPost: true, ...input })).toStrictEqual({ fields, action });
});

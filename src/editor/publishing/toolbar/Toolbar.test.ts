// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { setUpApp } from '~/testing';
import { Toolbar } from './Toolbar';
import type { ToolbarChannel, ToolbarPost } from './ToolbarPost';
import type { ToolbarState } from './ToolbarState';

/**
 * Drives a real toolbar in jsdom through clicks and input events, then compares the settings it
 * returns. The clock is fixed, because the scheduling rules depend on the current time. In the app
 * the toolbar renders synchronously; in the administration its boxes are loaded by a dynamic
 * import, so those tests have to wait before they query anything. Each test assigns the shared
 * toolbar, which is disposed afterwards.
 */
const NOW = new Date(2030, 2, 5, 10, 30);
/**
 * Negative values lie in the past, and fractions work too: 2 / 3600 hours are 2000 ms, so two
 * seconds ahead.
 */
const inHours = (hours: number) => new Date(NOW.getTime() + hours * 3_600_000).toISOString();
const stored = { id: 'p1', entityType: 'post', updated: inHours(-9) } as const;
const channel: ToolbarChannel = {
  contentType: 'articles',
  published: true,
  notificationChannelsAllowed: ['push', 'email'],
  notificationChannelsDefault: ['push'],
};

let toolbar: Toolbar;
/**
 * The assertion only satisfies the compiler. A missing element still yields null, which the test
 * for the removed group relies on.
 */
const find = <T extends HTMLElement = HTMLInputElement>(selector: string) =>
  document.querySelector<T>(selector)!;
const click = (selector: string) => find(selector).click();

/**
 * The event does not bubble and has to be the one the field reacts to: input for the share link,
 * blur for the times.
 */
function type(selector: string, value: string, event: string) {
  find(selector).value = value;
  find(selector).dispatchEvent(new Event(event));
}

/**
 * The surrounding group is what the toolbar searches for, and the widget is attached before the
 * update, as on the real page. Fields given here override those of the default channel, which
 * allows notifications.
 */
function show(post: ToolbarPost, fields: ToolbarChannel = {}, earlier?: ToolbarState) {
  document.body.innerHTML = '<div class="advanced-settings"></div>';
  toolbar = new Toolbar(earlier);
  find('.advanced-settings').append(toolbar.getWidget());
  toolbar.update({ ...post, channel: { ...channel, ...fields } });
}

beforeEach(() => {
  setUpApp();
  // Without fake timers this mocks only the date, so real timers keep running while the
  // administration's boxes load.
  vi.setSystemTime(NOW);
});
afterEach(() => {
  toolbar.dispose();
  vi.useRealTimers();
});

describe('in the app', () => {
  beforeEach(() => {
    // Runs after the outer hook, so the app is already set up when the mode is chosen.
    we.component = 'client';
  });

  test('has no settings before its first update', () => {
    toolbar = new Toolbar();
    toolbar.getWidget();
    expect([toolbar.getUpdatedSettings(), toolbar.hasChanged(), toolbar.checkRequiredInputs()]).toEqual([
      {},
      false,
      true,
    ]);
  });

  test('removes the surrounding group if there are no settings', () => {
    // With neither notification channels nor any allowed interaction, no property is registered,
    // and the group goes.
    show({}, { notificationChannelsAllowed: [] });
    expect(find('.advanced-settings')).toBeNull();
  });

  test('a new post returns the differences to the defaults of its channel', () => {
    show(
      {},
      {
        commentingAllowed: true,
        commentingEnabledDefault: true,
        likingAllowed: true,
        likingEnabledDefault: true,
      },
    );
    // Push is on by the channel's default, so switching on the last entry adds email.
    // Notifications alone do not count as a change.
    click('.notifications .last .switch');
    expect(toolbar.getUpdatedSettings()).toEqual({ push: 'push, email' });
    expect(toolbar.hasChanged()).toBe(false);
    // Comments were on by default, so one click yields false. Likes keep their default and are
    // therefore missing from the result.
    click('.comments > label');
    expect(toolbar.getUpdatedSettings()).toEqual({ push: 'push, email', commentingEnabled: false });
    expect(toolbar.hasChanged()).toBe(true);
  });

  test('a stored post sends no notifications, and keeps its own values', () => {
    show(
      { ...stored, published: inHours(-1), likingEnabled: false },
      { likingAllowed: true, likingEnabledDefault: true, highlightingAllowed: true },
    );
    // Passing true leaves out the schedule. The stored false for likes beats the channel's default
    // of true without being reported as a change.
    expect([toolbar.getUpdatedSettings(true), toolbar.hasChanged()]).toEqual([{}, false]);
  });

  const sharing = { sharingAllowed: true, sharingEnabledDefault: true, visibleInPublicArea: true };
  const feed = { type: 'feed', externalLink: 'https://feed.example/1' };

  // Covers no stored link, the post's own link, an imported page that is not a feed, the feed's
  // link, and a foreign link. Only the last one fills the URL field.
  test.each([
    ['direct', {}, ''],
    ['direct', { sharingURLs: { default: 'https://app.example/article/p1' } }, ''],
    ['direct', { source: { externalLink: 'https://imported.example' } }, ''],
    ['source', { source: feed, sharingURLs: { default: feed.externalLink } }, ''],
    ['url', { source: feed, sharingURLs: { default: 'https://other.example' } }, 'https://other.example'],
  ])('sharing is initially "%s" for %j', (expected, post, url) => {
    show({ ...stored, ...post }, sharing);
    expect([find(':checked').dataset.type, find('.share-url').value]).toEqual([expected, url]);
    expect([toolbar.hasChanged(), toolbar.checkRequiredInputs()]).toEqual([false, true]);
  });

  test('a share link must be a complete URL, and is kept while another option is selected', () => {
    show(stored, sharing);
    // Typing alone selects the URL option, although direct was selected initially.
    type('.share-url', 'www.example.com', 'input');
    expect(toolbar.checkRequiredInputs()).toBe(false);
    expect(find('.growl').textContent).toContain('complete link');

    type('.share-url', 'https://www.example.com', 'input');
    click('.type-direct');
    expect(toolbar.getSettings()?.sharingURL).toMatch(/\/article\/p1$/);
    click('.type-url');
    expect(toolbar.checkRequiredInputs()).toBe(true);
    expect(toolbar.getUpdatedSettings()).toEqual({ sharingURLs: '{"default":"https://www.example.com"}' });
  });

  test('continues with the choices of an earlier toolbar until it shows a newer post', () => {
    const fields = { ...sharing, commentingAllowed: true };
    show({}, fields);
    click('.comments > label');
    // Push starts switched on, so this turns it off. If the second toolbar did not take that over,
    // its result would contain push again.
    click('.notifications .first .switch');
    type('.share-url', 'https://www.example.com', 'input');
    const chosen = { commentingEnabled: true, sharingURLs: '{"default":"https://www.example.com"}' };
    expect(toolbar.getUpdatedSettings()).toEqual(chosen);

    // The round trip through JSON makes sure that the choices survive being serialized.
    show({}, fields, JSON.parse(JSON.stringify(toolbar.choices)));
    expect(toolbar.getUpdatedSettings()).toEqual(chosen);
    const sharingURLs = { default: 'https://other.example' };
    // The earlier choices apply to one update only, so the stored post now shows its own link and
    // reports no change.
    toolbar.update({ ...stored, sharingURLs, channel: { ...channel, ...fields } });
    expect([toolbar.getUpdatedSettings(true), toolbar.hasChanged()]).toEqual([{}, false]);
  });
});

describe('in the administration area', () => {
  async function showAdmin(post: ToolbarPost) {
    // Must be set before the toolbar is created, since the mode is read when its root element is
    // built.
    we.component = 'admin';
    show(post);
    await vi.dynamicImportSettled();
  }
  // Expects two digits, because the calendar's class names pad the day to three: 12 gives 012.
  const chooseDay = (side: string, day: string) => click(`.plan-${side} .react-datepicker__day--0${day}`);
  const at = (day: number, hours: number, minutes: number) =>
    new Date(2030, 2, day, hours, minutes).toISOString();

  // A start two seconds ahead is treated as already reached and offers unpublishing, whereas one a
  // day ahead offers to cancel. An end two seconds ahead can still be cancelled.
  test.each([
    ['Publish', {}, { publish: true, unpublish: null }],
    ['Unpublish', { published: inHours(-1) }, { publish: false, unpublish: null }],
    ['Unpublish', { published: inHours(2 / 3600) }, { publish: false, unpublish: null }],
    ['Cancel scheduling', { published: inHours(24) }, { publish: null, unpublish: null }],
    ['Cancel scheduling', { published: inHours(-1), unpublished: inHours(2 / 3600) }, { unpublish: null }],
  ])(
    'offers "%s" for %j',
    async (caption, post, expected) => {
      await showAdmin({ ...stored, ...post });
      const { push, ...publication } = toolbar.getSettings()!;
      expect([toolbar.submitBtn?.firstChild?.textContent, publication]).toEqual([caption, expected]);
    },
    20_000,
  );

  test('the start cannot be in the past, and the end not before the start', async () => {
    await showAdmin({});
    click('.published .switch');
    click('.unpublished .switch');
    // 08:00 has passed at 10:30, so the start becomes 10:30 and the end is pushed to one minute
    // later, 10:31.
    type('.publish-time input', '08:00', 'blur');
    expect(toolbar.getSchedulingSettings()).toEqual({ publish: at(5, 10, 30), unpublish: at(5, 10, 31) });

    // The end, still on the 5th, would now precede the start, so it moves along to one minute
    // after 11:00 on the 12th.
    chooseDay('publish', '12');
    type('.publish-time input', '11:00', 'blur');
    expect(toolbar.getSchedulingSettings()).toEqual({ publish: at(12, 11, 0), unpublish: at(12, 11, 1) });
    expect(toolbar.submitBtn?.textContent).toBe(
      'Schedule and notify readers by push notification on March 12',
    );

    // An end that is later on the same day stays.
    chooseDay('unpublish', '14');
    type('.unpublish-time input', '18:00', 'blur');
    chooseDay('publish', '14');
    expect(toolbar.getSchedulingSettings()).toEqual({ publish: at(14, 11, 0), unpublish: at(14, 18, 0) });
    expect(toolbar.hasChanged()).toBe(false);

    // One that moves over midnight is marked on its new day.
    type('.unpublish-time input', '11:30', 'blur');
    // The end at 11:30 is overtaken by 23:59 and moves one minute past it, to 00:00 on the 15th.
    type('.publish-time input', '23:59', 'blur');
    expect(toolbar.getSchedulingSettings()).toEqual({ publish: at(14, 23, 59), unpublish: at(15, 0, 0) });
    expect(find('.plan-unpublish .react-datepicker__day--selected').textContent).toBe('15');
  });

  test('returns no settings while a time is invalid', async () => {
    await showAdmin({});
    click('.published .switch');
    // A time field would discard text that is not a time, so it becomes a plain text field before
    // the invalid value is entered.
    find('.publish-time input').type = 'text';
    type('.publish-time input', 'noon', 'blur');
    expect(toolbar.getUpdatedSettings()).toBeUndefined();
    expect(find('.growl').textContent).toContain('valid date and time for publishing');
    // A dot is accepted as separator, and the single digit counts as minutes: 19.5 means 19:05.
    type('.publish-time input', '19.5', 'blur');
    expect(toolbar.getUpdatedSettings()?.publish).toBe(at(5, 19, 5));
  });
});

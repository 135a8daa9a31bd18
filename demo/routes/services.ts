/** Campaigns, analytics, the company's settings, and services for embedding and translation. */
import type { Campaign, CampaignList, PageEmbed, Translation } from '../../src/foundation/server/records';
import { Chance } from '../data/random';
import type { Api } from '../http/api';
import type { Call, UserCall } from '../http/call';
import { invalidParameter, missingParameter, notFound } from '../http/errors';
import { cursorPage, listPage } from '../http/lists';
import { newId } from '../ids';
import { lookUpEmbed } from '../media/embeds';
import { photoUrl } from '../media/pictures';
import { requireRight } from '../rules/rights';
import { readTime } from '../rules/saving';
import { translateText } from '../rules/translation';
import { postRecord } from '../views/posts';

/**
 * Registers handlers on the given api that read and change the shared state in call.state.
 * Campaign routes go through one helper that checks the right and finds the record, and analytics
 * routes first turn the query into a checked period. The embed routes validate the address before
 * they use it. Helpers report bad input by throwing, so a handler that goes on has valid values.
 */
const DAY = 86_400_000;

export function serviceRoutes(api: Api) {
  campaignRoutes(api);
  figureRoutes(api);

  api.user('POST', '/api/branch/config', call => {
    requireRight(call.me, 'ACCESS_ADMIN_SETTINGS');
    // The remaining members are merged one level deep: a nested object in the body replaces the
    // stored one as a whole. Because the flags check comes first, a refused request changes
    // nothing.
    const { flags, ...config } = call.body;
    if (flags !== undefined) throw invalidParameter('flags');
    Object.assign(call.state.branch.config, config);
  });

  api.user('GET', '/api/iframely', call => lookUpEmbed(webAddress(call)));
  api.user('GET', '/api/embed', (call): PageEmbed => {
    const url = webAddress(call);
    return {
      url: url.href,
      title: `A page of ${url.host}`,
      teaser: 'The demo reads no outside pages, so it made this text up.',
      content: '<p>The demo reads no outside pages, so it made this text up.</p>',
      providerName: url.host,
      images: [{ url: photoUrl('sky'), caption: 'Stand-in' }],
    };
  });

  api.user('POST', '/api/translations', (call): Translation => {
    const target = call.required('targetLocale');
    const { contents } = call.body;
    if (typeof contents !== 'object' || contents === null) throw missingParameter('contents');
    // Entries that are not strings are dropped without an error, so the answer can have fewer
    // slugs than the request.
    const texts = Object.entries(contents).filter(([, text]) => typeof text === 'string');
    return { contents: Object.fromEntries(texts.map(([slug, text]) => [slug, translateText(text, target)])) };
  });
  api.user('GET', '/api/widgets', () => []);

  // Performance events are ignored.
  api.open('POST', '/demo/merla/event', () => undefined);
}

function webAddress(call: Call): URL {
  const text = call.query('url');
  if (!text) throw missingParameter('url');
  const url = URL.canParse(text) ? new URL(text) : undefined;
  // URL.protocol includes the colon, hence the colon in the pattern. Other schemes, such as
  // mailto:, are refused like text that does not parse.
  if (!url || !/^https?:$/.test(url.protocol)) throw invalidParameter('url');
  return url;
}

function campaignRoutes(api: Api) {
  // The right is checked before the lookup, so people without it get the same refusal for existing
  // and unknown ids.
  const find = (call: UserCall): Campaign => {
    requireRight(call.me, 'ACCESS_CAMPAIGNS');
    const campaign = call.state.campaigns.get(call.param('id'));
    if (!campaign) throw notFound('campaign');
    return campaign;
  };
  // Without a goal the result holds an empty string, so a PUT that leaves the goal out clears the
  // stored one.
  const read = (call: UserCall) => ({ title: call.required('title'), goal: call.text('goal') ?? '' });

  api.user('GET', '/api/campaigns', (call): CampaignList => {
    requireRight(call.me, 'ACCESS_CAMPAIGNS');
    return cursorPage([...call.state.campaigns.values()], call.number('limit'), call.query('cursor'));
  });
  api.user('POST', '/api/campaigns', call => {
    requireRight(call.me, 'ACCESS_CAMPAIGNS');
    const campaign = { id: newId(), ...read(call) };
    call.state.campaigns.set(campaign.id, campaign);
    return campaign;
  });
  api.user('GET', '/api/campaigns/:id', find);
  // Both arguments are evaluated before anything is assigned, so a missing title leaves the
  // campaign as it was. The stored object itself is changed and needs no second set.
  api.user('PUT', '/api/campaigns/:id', call => Object.assign(find(call), read(call)));
  api.user('DELETE', '/api/campaigns/:id', call => {
    const { id } = find(call);
    call.state.campaigns.delete(id);
    // Posts outlive their campaign, and clearing the id keeps them from pointing to a deleted one.
    for (const post of call.state.posts.values()) if (post.campaignId === id) post.campaignId = null;
  });
  api.user('GET', '/api/campaigns/:id/references', call => {
    const { id } = find(call);
    const posts = [...call.state.posts.values()].filter(({ campaignId }) => campaignId === id);
    return listPage(call, posts, post => postRecord(call.state, call.reader, post));
  });
}

/** Returns plausible figures, which are always the same for the same days. */
function figureRoutes(api: Api) {
  const period = (call: UserCall) => {
    requireRight(call.me, 'ACCESS_ADMIN');
    const since = call.query('since');
    const until = call.query('until');
    const end = until ? Date.parse(readTime(until, 'until')) : Date.now();
    // With only "until" given, the period is the seven days before it.
    const start = since ? Date.parse(readTime(since, 'since')) : end - 7 * DAY;
    // A period of exactly 1100 days still passes. The limit also bounds the array that the time
    // series builds.
    if (start > end || end - start > 1100 * DAY) throw invalidParameter('since');
    return { start, end };
  };

  api.user('GET', '/api/analytics/ranking/:key', call => {
    const { start, end } = period(call);
    const posts = [...call.state.posts.values()].filter(
      ({ published }) => published && Date.parse(published) >= start && Date.parse(published) <= end,
    );
    // The period selects posts by publication time, but the value is the whole visit counter of
    // each post. Sorting comes before the cut, so the limit keeps the highest values.
    const data = posts
      .map(({ id, visits }) => ({ id, value: visits }))
      .sort((one, other) => other.value - one.value);
    return { data: data.slice(0, call.number('limit')) };
  });

  api.user('GET', '/api/analytics/timeseries/:key', call => {
    const { start, end } = period(call);
    const firstDay = Math.floor(start / DAY);
    // Both the first and the last day count: from noon of day 10 to noon of day 17 gives 17 - 10 +
    // 1 = 8 entries.
    const days = Math.floor(end / DAY) - firstDay + 1;
    const data = Array.from({ length: days }, (_, index) => {
      const day = firstDay + index;
      // Day 0 being a Thursday, remainder 2 is a Saturday and 3 a Sunday.
      const isWeekend = [2, 3].includes(day % 7); // the first day of 1970 was a Thursday
      // The day number is the only seed, so a day's value does not depend on where the period
      // starts. On weekends the shift divides by four and rounds down: 50 becomes 12.
      const value = new Chance(day).between(20, 58) >> (isWeekend ? 2 : 0);
      return { time: new Date(day * DAY).toISOString(), value };
    });
    return { data };
  });
}

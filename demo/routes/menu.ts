/** The menu, the contents of news pages, and unread markers. */
import type { Channel } from '../../src/foundation/server/records';
import type { Api } from '../http/api';
import type { Call } from '../http/call';
import { notFound } from '../http/errors';
import { listPage, matches } from '../http/lists';
import { present } from '../present';
import { channelsOfPage, postsOf } from '../rules/channels';
import { markRead } from '../rules/unread';
import type { StoredMenuItem } from '../state';
import { installationRecord } from '../views/installations';
import { locate, menuRecord, type Place, rootMenu, visibleItems } from '../views/menu';
import { postRecord } from '../views/posts';

/**
 * Gathers what the menu views need from a call. Contents are left out by default, as most uses
 * here merely test visibility; `show` has the opposite default.
 */
const viewOf = ({ state, reader, platform }: Call, withContents = false) => ({
  state,
  reader,
  platform,
  withContents,
});

/**
 * Turns a place into a record. Level and parent must be supplied by the caller, because a stored
 * item does not know its position in the tree.
 */
const show = (call: Call, { item, level, parentID }: Place, withContents = true) =>
  menuRecord(viewOf(call, withContents), item, level, parentID);

/**
 * Tests visibility by passing the single item through `visibleItems`, so the same rule applies
 * here as in the lists. A hidden item and an unknown ID give the same error.
 */
function find(call: Call): Place {
  const place = locate(call.state.menu, call.param('id'));
  if (!place || visibleItems(viewOf(call), [place.item]).length === 0) throw notFound('menu item');
  return place;
}

/**
 * Flattens the tree, with each item directly before its descendants. The result no longer shows
 * levels and parents, which is why the handlers below call `locate` for the items that they list.
 */
const everyItem = (items: StoredMenuItem[]): StoredMenuItem[] =>
  items.flatMap(item => [item, ...everyItem(item.children)]);

const titlesOf = (item: StoredMenuItem) => Object.values(item.config.localization).map(({ title }) => title);

export function menuRoutes(api: Api) {
  api.visitor('GET', '/api/menu', call => rootMenu(viewOf(call)));

  api.visitor('GET', '/api/menu/quicklinks', call => {
    // Items are collected from all levels, so a quick link deep inside a folder is found as well.
    const items = visibleItems(
      viewOf(call),
      everyItem(call.state.menu).filter(item => item.quickLink),
    );
    return listPage(call, items, item => show(call, present(locate(call.state.menu, item.id))));
  });

  api.visitor('GET', '/api/menu/restrictedPluginID/news', call => {
    // The search covers the titles in all languages, not just the one that the reader sees.
    const pages = visibleItems(
      viewOf(call),
      everyItem(call.state.menu).filter(
        item => item.restrictedPluginID === 'news' && matches(call.query('query'), ...titlesOf(item)),
      ),
    );
    return listPage(call, pages, item => show(call, present(locate(call.state.menu, item.id))));
  });

  // The fixed paths above also fit this pattern. Keep them registered before it, so that
  // `quicklinks` is not taken for an ID.
  api.visitor('GET', '/api/menu/:id', call => show(call, find(call)));

  api.visitor('GET', '/api/menu/:id/children', call => {
    const { item, level } = find(call);
    // The position follows from the parent here, so no lookup is needed: children of an item at
    // level 1 are shown at level 2.
    return listPage(call, visibleItems(viewOf(call), item.children), child =>
      show(call, { item: child, level: level + 1, parentID: item.id }),
    );
  });

  api.visitor('GET', '/api/menu/:id/dashboard', call => {
    const { state, reader } = call;
    // Only a missing limit falls back to 3. A limit of 0 stays 0 and gives channels with their
    // totals but without posts.
    const postLimit = call.number('postLimit') ?? 3;
    return listPage(call, channelsOfPage(state, reader, find(call).item), (channel): Channel => {
      // All posts of the channel are fetched, since `total` counts them all. With 10 posts and a
      // limit of 3, `data` has 3 records and `total` is 10.
      const posts = postsOf(state, [channel.id]);
      const data = posts.slice(0, postLimit).map(post => postRecord(state, reader, post, false));
      return {
        ...(installationRecord(state, reader, channel) as Channel),
        articles: { data, total: posts.length, offset: 0, limit: postLimit },
      };
    });
  });

  api.visitor('GET', '/api/menu/:id/posts', call => {
    const { state, reader, url } = call;
    // The parameter can be repeated to ask for several types. Without it, all channels pass; with
    // it, a channel that has no `contentType` is normally left out.
    const types = url.searchParams.getAll('postType');
    const channels = channelsOfPage(state, reader, find(call).item).filter(
      ({ contentType }) => types.length === 0 || types.includes(contentType ?? ''),
    );
    // The channels are passed together, so that paging runs over one common list of posts instead
    // of one list per channel.
    const posts = postsOf(
      state,
      channels.map(({ id }) => id),
    );
    return listPage(call, posts, post => postRecord(state, reader, post));
  });

  api.user('DELETE', '/api/unreads/:ref', ({ state, me, params }) => markRead(state, me, params.ref ?? ''));
}

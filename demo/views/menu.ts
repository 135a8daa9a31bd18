/** Records of the menu for one person, with unread markers. */
import { createHash } from 'node:crypto';
import type { Id, MenuItem, Platform } from '../../src/foundation/server/records';
import type { Reader } from '../http/call';
import { isFollowed } from '../rules/channels';
import { canSee } from '../rules/rights';
import { marker, unreadCount } from '../rules/unread';
import type { DemoState, StoredMenuItem } from '../state';
import { installationRecord } from './installations';

interface View {
  state: DemoState;
  reader: Reader;
  platform: Platform;
  withContents?: boolean; // include the contents of installations
}

/**
 * Builds the whole tree in one go: `visibleItems` filters the top level first, so the count, the
 * total and the records all rest on the same items.
 */
export function rootMenu(view: View): MenuItem {
  const children = visibleItems(view, view.state.menu);
  // Items the reader cannot see add nothing, so the number on the root matches what can be opened
  // from the menu.
  const count = sum(children.map(item => countBelow(view, item)));
  const unreadMarker = marker('all', count);
  // The label is capped while the marker's count is not: 99 gives "99", and 100 or 250 gives
  // "99+". Children start at level 1 without a parent id, and `deep` is true, so contents, if
  // asked for, reach every level.
  const root: MenuItem = {
    id: 'root',
    nodeType: 'folder',
    level: 0,
    ...(unreadMarker && { unreadMarker: { ...unreadMarker, label: count > 99 ? '99+' : String(count) } }),
    config: { localization: { en_US: { title: 'Menu' }, de_DE: { title: 'Menü' } } },
    children: {
      total: children.length,
      data: children.map(item => menuRecord(view, item, 1, undefined, true)),
    },
  };
  // The hash covers the finished record before `etag` is added to it. Equal menus give equal tags,
  // and a changed unread count alone gives a new one.
  return { ...root, etag: createHash('sha1').update(JSON.stringify(root)).digest('hex') };
}

/** Finds a menu item, with its level and parent. */
export function locate(items: StoredMenuItem[], id: Id, level = 1, parentID?: Id): Place | undefined {
  // Searches depth first and stops at the first match. Items at the top have level 1 and no
  // parent; each step down adds one to the level and passes on the id of the folder just entered.
  for (const item of items) {
    const place = item.id === id ? { item, level, parentID } : locate(item.children, id, level + 1, item.id);
    if (place) return place;
  }
  return undefined;
}
export interface Place {
  item: StoredMenuItem;
  level: number;
  parentID?: Id;
}

/**
 * The item itself follows `view.withContents`. Without `deep`, everything below it is built with
 * contents switched off; with `deep`, the view is passed down unchanged.
 */
export function menuRecord(
  view: View,
  item: StoredMenuItem,
  level: number,
  parentID?: Id,
  deep = false,
): MenuItem {
  const { state, reader } = view;
  // `children`, `hiddenOn` and `quickLink` are held back from the record. The stored children
  // return only for folders, filtered for this reader and converted to records.
  const { children: stored, hiddenOn, quickLink, ...shared } = item;
  const installation = item.installationID ? state.installations.get(item.installationID) : undefined;
  const children = visibleItems(view, stored);
  // An installation brings its marker along in its own record, so this one is for the other items,
  // whose number is the sum of what lies below them.
  const unreadMarker = installation ? undefined : marker(`folder-${item.id}`, countBelow(view, item));
  const record = installation && installationRecord(state, reader, installation, view.withContents ?? false);
  return {
    ...shared,
    level,
    ...(parentID && { parentID, parent: { id: parentID } }),
    ...(installation && {
      pluginID: installation.pluginID,
      contentType: installation.contentType,
      installation: record,
      rights: record?.rights,
    }),
    ...((record?.unreadMarker ?? unreadMarker) && { unreadMarker: record?.unreadMarker ?? unreadMarker }),
    ...(item.nodeType === 'folder' && {
      children: {
        total: children.length,
        data: children.map(child =>
          menuRecord(deep ? view : { ...view, withContents: false }, child, level + 1, item.id, deep),
        ),
      },
    }),
  };
}

/**
 * Decides what the reader sees on this platform. The order matters: a platform exclusion beats
 * everything else, and the type of the item then picks the rule that applies.
 */
export function visibleItems(view: View, items: StoredMenuItem[]): StoredMenuItem[] {
  const { state, reader, platform } = view;
  return items.filter(item => {
    if (item.hiddenOn?.includes(platform)) return false;
    // A folder shows only if at least one item in it does, at any depth. A folder holding nothing
    // but empty folders therefore disappears too.
    if (item.nodeType === 'folder') return visibleItems(view, item.children).length > 0;
    // Items that are neither folders nor installations are kept for signed-in readers only.
    if (item.nodeType !== 'installation') return reader.person !== undefined;
    const installation = state.installations.get(item.installationID ?? '');
    if (!installation || !canSee(state, reader, installation) || !installation.published) return false;
    // A news channel also has to be followed by the reader; for other plugins being visible and
    // published is enough.
    return installation.pluginID !== 'news' || isFollowed(reader, installation);
  });
}

/**
 * An item with an installation gives that installation's count, and any other item the sum over
 * its visible children. A folder holding channels with 2 and 3 unread posts gives 5, and one
 * without children gives 0.
 */
const countBelow = (view: View, item: StoredMenuItem): number =>
  item.installationID
    ? unreadCount(view.state, view.reader.person, item.installationID)
    : sum(visibleItems(view, item.children).map(child => countBelow(view, child)));

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0);

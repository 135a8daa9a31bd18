/** Channels, pages, the chat and links of the company, and the menu that leads to them. */
import type { Id, Localized, NewsContentType } from '../../src/foundation/server/records';
import { BRANCH_ID, installationId, menuId } from '../ids';
import { present } from '../present';
import type { ChannelSettings, StoredInstallation, StoredMenuItem } from '../state';
import { CAFE, PAGES } from './pages';
import { groupId, personId } from './people';

/**
 * Passes the id helpers on, so that other data modules, such as the one for notifications, can
 * import them from here.
 */
export { installationId, menuId };

/**
 * Puts a pair of titles into the shape that config.localization needs. The order matters, English
 * before German, because both are plain strings and swapping them would still compile.
 */
const titles = (english: string, german: string): Localized<{ title: string }> => ({
  en_US: { title: english },
  de_DE: { title: german },
});

/**
 * The settings a channel has unless its plan says otherwise. channel() copies them with a shallow
 * spread, so the notifications array is the same object in the channels that don't replace it;
 * assign a new array to change one channel, don't push to this one.
 */
const CHANNEL: ChannelSettings = {
  displayAuthor: true,
  primaryMedia: 'big-first',
  forced: false,
  commenting: true,
  liking: true,
  acknowledging: true,
  sharing: true,
  highlighting: true,
  notifications: ['push'],
};

/**
 * A channel in short form. What a plan omits is filled in by channel(): readers become everybody,
 * authors become nobody, settings come from CHANNEL, and isPublic becomes false.
 */
interface Plan {
  slug: string;
  title: [english: string, german: string];
  contentType: NewsContentType;
  /**
   * Replaces the default audience and doesn't add to it. An empty array would stay empty, because
   * only a missing value falls back to EVERYBODY.
   */
  readers?: Id[];
  /**
   * Become the contributors. Without them the list is empty and only the editors are entered, as
   * managers.
   */
  authors?: Id[];
  /**
   * Only the differences from CHANNEL; a key given here wins over the default.
   */
  settings?: Partial<ChannelSettings>;
  isPublic?: boolean;
}

/**
 * The id of the branch stands for all of its people, so a single entry is enough in the lists of
 * accessors and contributors.
 */
const EVERYBODY = [BRANCH_ID];
const EDITORS = [groupId('editors')];

/**
 * The slugs are keys for other code: the menu finds a channel's title by its slug, and
 * addNotifications asks for "company" and "nord". Rename a slug in those places too. Titles are
 * markup, hence the entity for the ampersand in the last plan.
 */
const CHANNELS: Plan[] = [
  {
    slug: 'company',
    title: ['Company news', 'Unternehmen'],
    contentType: 'articles',
    settings: { forced: true },
    isPublic: true,
  },
  {
    slug: 'nord',
    title: ['Plant Nord', 'Werk Nord'],
    contentType: 'articles',
    authors: [groupId('team-leads')],
  },
  {
    slug: 'moments',
    title: ['People and moments', 'Menschen und Momente'],
    contentType: 'pictures',
    authors: EVERYBODY,
    settings: { acknowledging: false },
    isPublic: true,
  },
  {
    slug: 'south',
    title: ['Plant South', 'Werk Süd'],
    contentType: 'articles',
    settings: { displayAuthor: false, primaryMedia: 'small' },
  },
  {
    slug: 'shift',
    title: ['Shift notes', 'Schichtnotizen'],
    contentType: 'updates',
    authors: [groupId('plant-nord')],
  },
  {
    slug: 'canteen',
    title: ['Canteen', 'Kantine'],
    contentType: 'updates',
    authors: [personId('Yasmin Haddad')],
    settings: { sharing: false },
  },
  {
    slug: 'leads',
    title: ['Team leads', 'Teamleitungen'],
    contentType: 'updates',
    readers: [groupId('team-leads')],
    authors: [groupId('team-leads')],
    settings: { sharing: false },
  },
  {
    slug: 'sport',
    title: ['Sailing &amp; Sport', 'Segeln &amp; Sport'],
    contentType: 'articles',
    authors: [groupId('running')],
  },
];

/**
 * Completes a plan. For "leads", readers and authors are both the team leads, sharing turns false,
 * and the other settings stay as in CHANNEL. The plan's settings must be spread after CHANNEL, or
 * the defaults would overwrite them.
 */
function channel(plan: Plan): StoredInstallation {
  return {
    id: installationId(plan.slug),
    pluginID: 'news',
    spaceID: BRANCH_ID,
    published: true,
    visibleInPublicArea: plan.isPublic ?? false,
    contentType: plan.contentType,
    config: { localization: titles(...plan.title) },
    accessorIDs: plan.readers ?? EVERYBODY,
    contributorIDs: plan.authors ?? [],
    managerIDs: EDITORS,
    channel: { ...CHANNEL, ...plan.settings },
  };
}

/**
 * Builds an installation that isn't a channel: published, readable by everybody and without
 * contributors, unless more says otherwise. As more comes last and is spread shallowly, a config
 * in it replaces the whole default config, including the titles.
 */
const installation = (
  slug: string,
  pluginID: string,
  title: [string, string],
  more: Partial<StoredInstallation> = {},
): StoredInstallation => ({
  id: installationId(slug),
  pluginID,
  spaceID: BRANCH_ID,
  published: true,
  config: { localization: titles(...title) },
  accessorIDs: EVERYBODY,
  contributorIDs: [],
  managerIDs: EDITORS,
  ...more,
});

/**
 * Creates new installation objects on each call. The timestamp goes only to the pages. They pass
 * their own config, which displaces the one from installation(), so the titles have to be repeated
 * there; page.config comes last and can override both the titles and the background setting. A
 * page that doesn't mention published is published, and one that doesn't mention isPublic is not
 * public.
 */
export const makeInstallations = (updated: string): StoredInstallation[] => [
  ...CHANNELS.map(channel),
  installation('chat', 'chat', ['Chat', 'Chat'], { contributorIDs: EVERYBODY }),
  installation('people', 'network', ['People', 'Menschen'], { targetActivationStates: ['activated'] }),
  installation('travel', 'link', ['Travel portal', 'Reiseportal'], {
    targetURL: 'https://travel.kvor.example/',
    enforceNewWindow: true,
  }),
  installation('launchpad', 'link', ['Apps', 'Apps'], { targetURL: '/launchpad' }),
  installation('faults-nord', 'faults', ['Faults at Plant Nord', 'Störungen Werk Nord']),
  installation('faults-south', 'faults', ['Faults at Plant South', 'Störungen Werk Süd']),
  installation('faults-fleet', 'faults', ['Faults in the fleet', 'Störungen Fuhrpark'], { published: false }),
  ...PAGES.map(page =>
    installation(page.slug, 'page', page.title, {
      updated,
      contents: page.contents,
      visibleInPublicArea: page.isPublic ?? false,
      published: page.published ?? true,
      config: { localization: titles(...page.title), showPageBackground: true, ...page.config },
    }),
  ),
];

type Entry = Partial<StoredMenuItem>;

/**
 * Creates a folder unless more names another nodeType. The config is merged after more has been
 * spread: otherwise a config with only toolbar values would replace the icon and the titles. The
 * chat shows this: it keeps its icon "D" and gains toolbar position 2. A missing more.config adds
 * nothing.
 */
const entry = (slug: string, title: [string, string], icon: string, more: Entry): StoredMenuItem => ({
  id: menuId(slug),
  nodeType: 'folder',
  children: [],
  ...more,
  config: { icon, localization: titles(...title), ...more.config },
});

/**
 * A menu item that opens an installation. One slug yields both ids, so it has to be the slug of an
 * installation from makeInstallations. This is why the canteen's page, "canteen-week", needs
 * another slug than the channel "canteen".
 */
const place = (slug: string, title: [string, string], icon: string, more: Entry = {}) =>
  entry(slug, title, icon, { nodeType: 'installation', installationID: installationId(slug), ...more });

/**
 * Takes the title from the plan, so that menu and channel carry the same one. It accepts only the
 * slug and can therefore be handed directly to map; with place, the index from map would arrive as
 * the title.
 */
const channelPlace = (slug: string) =>
  place(slug, present(CHANNELS.find(plan => plan.slug === slug)).title, 'N');

/**
 * Values for the config of an entry that also appears in the toolbar. Its localization overrides
 * the one that entry() builds from its own title, so pass the same titles to both. The positions
 * in use are 1 to 4.
 */
const toolbar = (position: number, title: [string, string]) => ({
  localization: titles(...title),
  showInToolbar: true,
  toolbarPosition: position,
});

/**
 * Builds the menu as a tree, in which the order of the arrays is the order of the items. The
 * divider is written out because entry() would give it an icon. In the guides, flatMap drops the
 * pages without a guideIcon, as an empty array adds no item, and keeps the order of PAGES for the
 * rest.
 */
export const makeMenu = (): StoredMenuItem[] => [
  entry('news', ['News', 'Neuigkeiten'], 'H', {
    isHome: true,
    restrictedPluginID: 'news',
    sidebarChannelList: 'always',
    feedTypes: ['dashboard', 'posts'],
    config: toolbar(1, ['News', 'Neuigkeiten']),
    children: ['company', 'nord', 'moments'].map(channelPlace),
  }),
  place('start', ['Start', 'Start'], '{'),
  place('chat', ['Chat', 'Chat'], 'D', { config: toolbar(2, ['Chat', 'Chat']) }),
  place('people', ['People', 'Menschen'], 'g', { config: toolbar(3, ['People', 'Menschen']) }),
  place('working-here', ['Working here', 'Arbeiten bei K-VOR'], 'n', { quickLink: true }),
  place('canteen-week', ['Canteen', 'Kantine'], 'f', {
    quickLink: true,
    config: toolbar(4, ['Canteen', 'Kantine']),
  }),
  // Desktops have the apps in their header.
  place('launchpad', ['Apps', 'Apps'], 'F', { hiddenOn: ['web'] }),
  entry('apps', ['Useful links', 'Nützliche Links'], 'W', {
    children: [
      place('travel', ['Travel portal', 'Reiseportal'], 'W', { quickLink: true }),
      place('phone-book', ['Emergency numbers', 'Notrufnummern'], 'T'),
      place('faults-nord', ['Report a fault', 'Störung melden'], 'e'),
    ],
  }),
  { id: 'divider', nodeType: 'divider', children: [], config: { localization: titles('', '') } },
  entry('guides', ['Guides', 'Ratgeber'], '?', {
    children: PAGES.flatMap(({ slug, title, guideIcon }) => (guideIcon ? place(slug, title, guideIcon) : [])),
  }),
  entry('sites', ['Sites and teams', 'Standorte und Teams'], 'L', {
    children: [
      entry('site-news', ['Around the sites', 'Aus den Standorten'], 'N', {
        restrictedPluginID: 'news',
        sidebarChannelList: 'active',
        feedTypes: ['posts', 'dashboard'],
        children: ['south', 'shift', 'canteen', 'leads', 'sport'].map(channelPlace),
      }),
      entry('nord-folder', ['Plant Nord', 'Werk Nord'], 'B', {
        children: [
          place('hangar-two', ['Hangar 2', 'Hangar 2'], '/'),
          place('first-day', ['Your first day', 'Dein erster Tag'], 'h'),
          place('cafe', CAFE, 'f'),
        ],
      }),
      place('text-samples', ['Writing for K-VOR', 'Schreiben für K-VOR'], 'e', { hiddenOn: ['ios'] }),
    ],
  }),
];

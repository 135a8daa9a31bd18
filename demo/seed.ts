/** The initial data of the demo company. Its dates are relative to the current day. */
import type { AppDistribution, Branch, Plugin, ProfileField } from '../src/foundation/server/records';
import { makeComments } from './data/comments';
import { makeConversations } from './data/conversations';
import { makeCampaigns, makeLaunchpad } from './data/everyday';
import { installationId, makeInstallations, makeMenu } from './data/installations';
import { LEGAL_DOCUMENTS } from './data/legal';
import { addNotifications } from './data/notifications';
import { makeGroups, makePeople } from './data/people';
import { makeBookmarks, makePosts } from './data/posts';
import { seedVisits } from './data/visits';
import { HERE } from './http/links';
import { BRANCH_ID, seedId } from './ids';
import { type PhotoName, photoVariants } from './media/pictures';
import { present } from './present';
import { BRANCH_COLOR, type DemoSettings, defaultSettings } from './settings';
import type { DemoState, StoredPost } from './state';

const byId = <T extends { id: string }>(entries: T[]) => new Map(entries.map(entry => [entry.id, entry]));

export function seedState(settings: Partial<DemoSettings> = {}, now = new Date()): DemoState {
  const daysAgo = (days: number) => new Date(now.getTime() - days * 86_400_000).toISOString();
  const people = makePeople(daysAgo);
  const posts = makePosts(people, daysAgo, now);
  const installations = makeInstallations(daysAgo(12));
  const state = seedVisits({
    settings: { ...defaultSettings(), ...settings },
    lastStamp: now.getTime(),
    branch: {
      id: BRANCH_ID,
      slug: 'k-vor',
      name: 'K-VOR',
      colors: { backgroundColor: BRANCH_COLOR, textColor: '#ffffff' },
      backgroundImage: photoVariants('alps'),
      tags: ['demo'],
      profilefields: structuredClone(PROFILE_FIELDS),
      apps: APP_STORES,
      config: {
        displayName: 'K-VOR',
        availableLocales: ['en_US', 'de_DE'],
        defaultLocale: 'en_US',
        passwordPolicy: { minimumLength: 12, minimumComplexity: 0 },
        tutorialParts: TUTORIAL,
        internalTranslationEnabled: true,
        walkthrough_usedApps: true,
      },
    },
    legal: LEGAL_DOCUMENTS,
    plugins: structuredClone(PLUGINS),
    people: byId(people),
    groups: byId(makeGroups()),
    spaces: byId([
      { id: BRANCH_ID, name: 'K-VOR', accessorIDs: [BRANCH_ID] },
      { id: seedId('space nord'), name: 'Plant Nord', accessorIDs: [seedId('group plant-nord')] },
    ]),
    installations: byId(installations),
    menu: makeMenu(),
    posts: byId(posts),
    comments: byId(makeComments(posts, people, now)),
    bookmarks: makeBookmarks(),
    conversations: byId(makeConversations(now)),
    notifications: [],
    notificationsSeen: {},
    apps: makeLaunchpad(),
    campaigns: byId(makeCampaigns()),
    tokens: byId([{ id: seedId('token gate'), name: 'Gate display' }]),
    readUntil: readMarks(
      people.map(({ id }) => id),
      posts,
    ),
    sessions: new Map(),
    codes: new Map(),
    files: new Map(),
  });
  return addNotifications(state);
}

const UNREAD: { [channel: string]: number } = { company: 3, nord: 3, moments: 1 };

/** Marks everything as read for everybody, except for the newest posts of the home page's channels. */
function readMarks(people: string[], posts: StoredPost[]): DemoState['readUntil'] {
  const marks: DemoState['readUntil'] = new Map();
  const now = new Date().toISOString();
  for (const channel of ['company', 'nord', 'moments', 'south', 'shift', 'canteen', 'leads', 'sport']) {
    const channelID = installationId(channel);
    const dates = posts
      .filter(post => post.channelID === channelID && post.published && post.published <= now)
      .map(post => present(post.published))
      .sort()
      .reverse();
    const readUntil = dates[UNREAD[channel] ?? 0];
    for (const id of people) marks.set(`${id} ${channelID}`, readUntil ?? now);
  }
  return marks;
}

const APP_STORES: AppDistribution = {
  sections: [
    {
      type: 'customerPublicStore',
      links: [
        { platform: 'ios', link: 'https://apps.kvor.example/ios' },
        { platform: 'android', link: 'https://apps.kvor.example/android' },
      ],
    },
  ],
};

const TUTORIAL: Branch['config']['tutorialParts'] = [
  ['alps', 'Welcome on board', 'Willkommen an Bord', 'News from the hangars, the harbour and the road.'],
  ['sheep', 'Find your people', 'Finde deine Leute', 'Everybody is here, with a picture and a phone number.'],
  ['harbour', 'Say something', 'Sag etwas', 'Comment, ask, show what you have built.'],
].map(([photo, english, german, text]) => {
  const image = photoVariants(photo as PhotoName);
  const content = `<p>${text}</p>`;
  return {
    contents: { en_US: { title: english, content, image }, de_DE: { title: german, content, image } },
  };
});

const field = (
  slug: string,
  english: string,
  german: string,
  icon: string,
  more: Partial<ProfileField> = {},
): ProfileField => ({
  slug,
  type: 'string',
  format: 'simpleString',
  readOnly: false,
  optional: true,
  visible: true,
  localization: { en_US: { title: english, icon }, de_DE: { title: german, icon } },
  ...more,
});

const PROFILE_FIELDS: ProfileField[] = [
  field('avatar', 'Picture', 'Bild', 'P', { type: 'image', format: 'userAvatar' }),
  field('firstName', 'First name', 'Vorname', 'p', { optional: false }),
  field('lastName', 'Last name', 'Nachname', 'p', { optional: false }),
  field('position', 'Position', 'Position', 'B', { primary: true }),
  field('department', 'Department', 'Abteilung', '5', { primary: true, readOnly: true }),
  field('location', 'Site', 'Standort', 'L', { readOnly: true }),
  field('phoneNumber', 'Phone', 'Telefon', 'T', { format: 'phone' }),
  field('publicEmailAddress', 'Email', 'E-Mail', 'M', { format: 'email' }),
  field('building', 'Building', 'Gebäude', 'B'),
];

const plugin = (id: string, english: string, german: string, icon: string, entity?: string): Plugin => ({
  id,
  config: {
    localization: {
      en_US: { title: english, ...(entity && { entity_singular: entity }) },
      de_DE: { title: german },
    },
    icon,
  },
  trustedOrigins: [],
  availableInPublicArea: id === 'news' || id === 'page',
});

const PLUGINS: Plugin[] = [
  plugin('news', 'News', 'Neuigkeiten', 'N', 'Channel'),
  plugin('page', 'Pages', 'Seiten', 'n', 'Page'),
  plugin('chat', 'Chat', 'Chat', 'D', 'Chat'),
  plugin('network', 'People', 'Menschen', 'g', 'Directory'),
  plugin('link', 'Links', 'Links', 'q', 'Link'),
  plugin('launchpad', 'Apps', 'Apps', 'F'),
  {
    ...plugin('faults', 'Fault reports', 'Störungsmeldungen', 'F', 'reports'),
    trustedOrigins: [HERE],
    sandboxed: true,
    nativeViewTargets: ['ios'],
  },
];

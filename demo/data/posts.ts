/** Creates the company's posts with dates and likes, and the bookmarks. */
import type { Id, Locale, Localized, PostContents, Timestamp } from '../../src/foundation/server/records';
import { seedId } from '../ids';
import { photoVariants } from '../media/pictures';
import type { Bookmark, Person, StoredPost } from '../state';
import { addCollection, collectionOf } from './collection';
import { installationId } from './installations';
import { attachment, mediaBox, paragraphs, picture, VIDEO_STILL, VIDEO_URL, video } from './markup';
import { CANTEEN, LEADS, MOMENTS, type Note, SHIFT } from './moments';
import { personId } from './people';
import { Chance } from './random';
import { COMPANY, NORD, SOUTH, SPORT, type Story } from './stories';
import { atHour, DAY, HOUR, lastAtHour, onWeekday } from './times';

type DaysAgo = (days: number) => Timestamp;
/**
 * Only the contents and the author are required; any other field given here replaces the default
 * that complete would set.
 */
type Draft = Pick<StoredPost, 'contents' | 'authorID'> & Partial<StoredPost>;

/**
 * The post at index n lies firstDay + n * every days before the newest company post, so higher
 * numbers are older. Hours may be fractions: 6.75 means 6:45. Without onWeekends the date is
 * passed through onWeekday.
 */
interface Calendar {
  channel: string;
  drafts: Draft[];
  firstDay: number;
  every: number; // days between two posts
  hours: [from: number, to: number];
  onWeekends?: boolean;
}

/**
 * The number is the position in the channel's drafts, with 0 as the newest. Inserting a draft
 * shifts the numbers after it, and with them the posts that the collection and the bookmarks refer
 * to. Numbers from 900 on are for posts outside the calendars.
 */
export const postId = (channel: string, number: number): Id => seedId(`post ${channel} ${number}`);

const OFFICE_HOURS: Calendar['hours'] = [8, 16];

/**
 * The newest post is one hour old during office hours, and otherwise from the end of the last office day. The dates of
 * all other posts are relative to it.
 */
function getLeadTime(now: Date): Date {
  const time = new Date(now.getTime() - HOUR);
  const [from, to] = OFFICE_HOURS;
  // With office hours from 8 to 16, a call at 9:30 gives 8:30. At 8:30 the candidate would be
  // 7:30, which is too early, so the fallback to 16:00 applies.
  return time >= atHour(time, from) && time <= atHour(time, to) ? time : lastAtHour(time, 0, to);
}

/**
 * One Chance serves the channels in the order of the calendars, so an additional draft or calendar
 * also changes the times and likes of the posts that follow it.
 */
export function makePosts(people: Person[], daysAgo: DaysAgo, now: Date): StoredPost[] {
  const chance = new Chance(11);
  const lead = getLeadTime(now);
  const calendars: Calendar[] = [
    {
      channel: 'company',
      drafts: woven(COMPANY.map(story), newcomers(people, now)),
      firstDay: 0,
      every: 6.2,
      hours: OFFICE_HOURS,
    },
    {
      channel: 'nord',
      drafts: woven(NORD.map(story), figures(now)),
      firstDay: 1.1,
      every: 6.9,
      hours: OFFICE_HOURS,
    },
    {
      channel: 'moments',
      drafts: MOMENTS.map(moment),
      firstDay: 0,
      every: 4.3,
      hours: [6.75, 18],
      onWeekends: true,
    },
    { channel: 'south', drafts: SOUTH.map(story), firstDay: 3.2, every: 19, hours: OFFICE_HOURS },
    {
      channel: 'shift',
      drafts: SHIFT.map(note),
      firstDay: 0,
      every: 2.7,
      hours: [6.2, 15],
      onWeekends: true,
    },
    { channel: 'canteen', drafts: CANTEEN.map(note), firstDay: 0.1, every: 5.1, hours: [12.2, 12.9] },
    { channel: 'leads', drafts: LEADS.map(note), firstDay: 2, every: 14, hours: OFFICE_HOURS },
    { channel: 'sport', drafts: SPORT.map(story), firstDay: 12, every: 23, hours: OFFICE_HOURS },
  ];
  // People who are still invited have not signed in and therefore cannot like or acknowledge
  // anything.
  const readers = people.filter(({ status }) => status === 'activated').map(({ id }) => id);
  const posts = calendars.flatMap(({ channel, drafts, firstDay, every, hours: [from, to], onWeekends }) =>
    drafts.map((draft, index) => {
      const isLead = channel === 'company' && index === 0;
      // The first post of a channel takes the start of its hours without a draw. In "nord", index
      // 2 lies 1.1 + 2 * 6.9 = 14.9 days back, at a drawn time between 8 and 16.
      const time = lastAtHour(
        lead,
        firstDay + index * every,
        from + (index ? chance.next() : 0) * (to - from),
      );
      // The newest company post keeps the exact lead time, since rounding it to an hour or moving
      // it to a weekday would undo getLeadTime.
      const date = isLead ? lead : onWeekends ? time : onWeekday(time);
      const published = date.toISOString();
      // Acknowledgements are spread over at most three days and end at the present, so that a post
      // that is one hour old gets them within that hour.
      const readingTime = Math.min(now.getTime() - date.getTime(), 3 * DAY);
      // Squaring favours small values, so a few posts stand out: a draw of 0.5 becomes 0.25 and
      // gives 13 likes.
      const popularity = chance.next() ** 2;
      // The draft is spread after the likes so that a quiet story can replace them with an empty
      // list. The acknowledgements come after the draft because they depend on its
      // acknowledgingEnabled.
      return complete(postId(channel, index), channel, published, {
        likes: chance.some(readers, isLead ? 48 : Math.round(2 + popularity * 45)),
        ...draft,
        acknowledgements: draft.acknowledgingEnabled
          ? chance.some(readers.slice(3), 31).map(userID => ({
              userID,
              created: new Date(date.getTime() + readingTime * chance.next()).toISOString(),
            }))
          : [],
      });
    }),
  );
  const gathered = [postId('company', 4), postId('company', 7), postId('nord', 3)];
  // The third element is a company post only because that calendar comes first. Reordering the
  // calendars would change the date of the collection.
  const gatheredAt = onWeekday(lastAtHour(new Date(posts[2].created), 0.1, 15)).toISOString();
  const collection = complete(postId('company', 902), 'company', gatheredAt, collectionOf(gathered));
  return addCollection([...posts, ...unpublished(daysAgo)], collection);
}

/**
 * The defaults come first and the draft last, so the draft wins. Sharing is on by default in two
 * channels only.
 */
function complete(id: Id, channel: string, published: Timestamp, draft: Draft): StoredPost {
  return {
    id,
    channelID: installationId(channel),
    created: published,
    published,
    updated: published,
    highlighted: false,
    likingEnabled: true,
    commentingEnabled: true,
    acknowledgingEnabled: false,
    sharingEnabled: ['company', 'moments'].includes(channel),
    likes: [],
    acknowledgements: [],
    visits: 0,
    ...draft,
  };
}

/** Returns a scheduled post and a draft, both by the editor. */
function unpublished(daysAgo: DaysAgo): StoredPost[] {
  const draft = (title: string, teaser: string): Draft => ({
    authorID: personId('Jonas Weber'),
    contents: { en_US: { title, teaser, content: paragraphs(teaser), image: photoVariants('hangar') } },
  });
  // A negative number of days lies in the future, here three days ahead at nine o'clock.
  const scheduled = complete(
    postId('company', 900),
    'company',
    atHour(new Date(daysAgo(-3)), 9).toISOString(),
    draft(
      'Open day: bring your family into the hangars',
      'On the last Saturday of the month, from ten to four.',
    ),
  );
  // Taking published out of the object leaves a post without a publication date, which makes it a
  // draft.
  const { published, ...later } = complete(
    postId('company', 901),
    'company',
    daysAgo(2),
    draft('Ideas for the summer party', 'Boat or barn? We collect ideas.'),
  );
  // complete also used the future date for created and updated, so both are set back to yesterday.
  return [{ ...scheduled, created: daysAgo(1), updated: daysAgo(1) }, later];
}

/**
 * Both languages share the picture and the video, and a caption without a German version falls
 * back to the English one. A quiet story carries its own empty list of likes, which displaces the
 * drawn ones.
 */
const story = ({ en, de, photo, caption, withVideo, quiet, ...plan }: Story): Draft => {
  const media: PostContents = {
    ...(photo && { image: photoVariants(photo) }),
    ...(withVideo && {
      video: { url: VIDEO_URL, thumbnail: { url: VIDEO_STILL }, width: 640, height: 360, duration: 6 },
    }),
  };
  return {
    authorID: personId(plan.by),
    highlighted: plan.highlighted ?? false,
    acknowledgingEnabled: plan.acknowledge ?? false,
    ...(quiet && { likingEnabled: false, commentingEnabled: false, likes: [] }),
    contents: locales(
      en && { ...en, ...media, ...(caption && { imageCaption: caption[0] }) },
      de && { ...de, ...media, ...(caption && { imageCaption: caption[1] ?? caption[0] }) },
    ),
  };
};

const moment = ([by, photo, english, german]: (typeof MOMENTS)[number]): Draft => {
  const image = photoVariants(photo);
  return {
    authorID: personId(by),
    contents: locales(
      english ? { title: english, image } : undefined,
      german ? { title: german, image } : undefined,
    ),
  };
};

const note = ({ by, en, de, photos = [], file, video: film }: Note): Draft => {
  const media = [
    ...photos.map(name => picture(name)),
    ...(film ? [video(...film)] : []),
    ...(file ? [attachment(...file)] : []),
  ];
  // The box for media is added only if there is something to put into it, in the order photos,
  // film, file.
  const content = (text: string) => `<p>${text}</p>${media.length ? mediaBox(...media) : ''}`;
  return {
    authorID: personId(by),
    contents: locales(en ? { content: content(en) } : undefined, de ? { content: content(de) } : undefined),
  };
};

/**
 * A missing language gets no key at all, so the keys tell which translations exist.
 */
function locales(english?: PostContents, german?: PostContents): Localized<PostContents> {
  const contents: { [locale: Locale]: PostContents } = {};
  if (english) contents.en_US = english;
  if (german) contents.de_DE = german;
  return contents;
}

/** Merges two lists: two posts of the first list are followed by one of the second. */
const woven = (main: Draft[], series: Draft[]): Draft[] => {
  // The copy is needed because splice removes what it returns, and the caller's list should stay
  // intact.
  const rest = [...series];
  // After each odd index one entry of the series follows: A, B, C, D and 1, 2, 3 become A, B, 1,
  // C, D, 2, 3. Once the series is used up, splice returns nothing.
  const mixed = main.flatMap((draft, index) => (index % 2 ? [draft, ...rest.splice(0, 1)] : [draft]));
  return [...mixed, ...rest];
};

/**
 * Date.UTC carries negative months over, so one month before January is December of the previous
 * year. The first day exists in every month, unlike the 31st.
 */
const monthBefore = (now: Date, months: number) =>
  new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - months, 1));
/**
 * The zone must match monthBefore; west of Greenwich, midnight UTC on the first would show the
 * month before.
 */
const monthName = (date: Date, language: string) =>
  date.toLocaleDateString(language, { month: 'long', year: 'numeric', timeZone: 'UTC' });

function newcomers(people: Person[], now: Date): Draft[] {
  return Array.from({ length: 14 }, (_, index) => {
    const month = monthBefore(now, index + 1);
    // Groups of three and four people alternate: index 0 takes positions 3 to 5, index 1 takes 7
    // to 10. The last of the 14 months reaches position 58, so a shorter list of people leaves the
    // oldest posts with fewer names or none.
    const team = people.slice(3 + index * 4, 6 + index * 4 + (index % 2));
    const names = team.map(({ profile }) => `${profile.firstName} ${profile.lastName}`).join(', ');
    const list = team.map(
      ({ profile }) =>
        `<li><strong>${profile.firstName} ${profile.lastName}</strong>, ${profile.position}, ${profile.location}</li>`,
    );
    return {
      authorID: personId('Amelie Roth'),
      contents: {
        en_US: {
          title: `Anniversaries in ${monthName(month, 'en')}`,
          teaser: `Thank you for your years with us: ${names}.`,
          content: paragraphs('Say thank you when you meet them:', `<ul>${list.join('')}</ul>`),
        },
        de_DE: {
          title: `Jubiläen im ${monthName(month, 'de')}`,
          teaser: `Danke für eure Jahre bei uns: ${names}.`,
          content: paragraphs('Sagt Danke, wenn ihr sie trefft:', `<ul>${list.join('')}</ul>`),
        },
      },
    };
  });
}

/**
 * Its own Chance keeps these figures independent of the draws in makePosts.
 */
function figures(now: Date): Draft[] {
  const chance = new Chance(23);
  return Array.from({ length: 13 }, (_, index) => {
    const month = monthBefore(now, index + 1);
    // The teaser reads the first and the fourth row by position, so reordering the rows would make
    // it state the wrong figures.
    const rows = [
      ['Aircraft released', chance.between(9, 17)],
      ['Wings repaired', chance.between(2, 6)],
      ['Hours without an accident', chance.between(8, 14) * 1000],
      ['Ideas from the teams', chance.between(5, 28)],
    ];
    const table = rows.map(([name, value]) => `<tr><td>${name}</td><td>${value}</td></tr>`).join('');
    return {
      authorID: personId('Ada Brandt'),
      contents: {
        en_US: {
          title: `Our ${monthName(month, 'en')} in four figures`,
          teaser: `${rows[0][1]} aircraft left the hangars, and ${rows[3][1]} ideas came in.`,
          content: paragraphs(
            `<table><tbody>${table}</tbody></table>`,
            'The long list hangs beside the planning board.',
          ),
        },
      },
    };
  });
}

/**
 * The seed of a bookmark contains only the post, so a second person with the same post would get
 * the same ID.
 */
export const makeBookmarks = (): Bookmark[] =>
  [postId('nord', 0), postId('company', 6), postId('moments', 3)].map(postID => ({
    id: seedId(`bookmark ${postID}`),
    userID: personId('Ada Brandt'),
    postID,
  }));

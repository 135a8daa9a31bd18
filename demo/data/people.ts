/** The people of the demo company with their faces, groups and passwords. */
import type { Id, Timestamp } from '../../src/foundation/server/records';
import accountFile from '../accounts.json';
import { seedId } from '../ids';
import { faceVariants } from '../media/pictures';
import type { Person, Role, StoredGroup } from '../state';
import { COLLEAGUES } from './colleagues';
import { Chance } from './random';

/**
 * The position counts as well: Nikolai Berg at position 1 receives the second of the access codes
 * in the accounts file, so another name needs another code. The spelling must equal the name in
 * COLLEAGUES, accents included.
 */
const INVITED = ['Jakob Winter', 'Nikolai Berg', 'Magda Zielińska']; // have not signed in yet
/**
 * The keys are compared with the location of a colleague, and the values must be slugs from
 * GROUPS. A location that is not listed leads to no site group.
 */
const SITE_GROUPS: { [site: string]: string } = {
  'Plant Nord': 'plant-nord',
  'Plant South': 'plant-south',
  'Head office': 'head-office',
  'On the road': 'field',
};

/**
 * The ID depends on the full name alone, which lets posts name their author without a lookup.
 * Renaming a person therefore means renaming them wherever the name is passed in.
 */
export const personId = (name: string): Id => seedId(`person ${name}`);
export const groupId = (slug: string): Id => seedId(`group ${slug}`);

/**
 * The letter ü must be replaced before the normalisation, which would split it into u and a mark
 * that is then removed. The dotless ı and the ł do not split and need their own replacements.
 * "Magda.Zielińska" becomes "magda.zielinska".
 */
const plainLetters = (text: string) =>
  text
    .replace(/[ıİ]/g, 'i')
    .replace(/ü/g, 'ue')
    .replace(/ł/g, 'l')
    .replace(/&apos;/g, '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/**
 * The position in COLLEAGUES sets the extension and the age of the account: index 10 gets 110 and
 * 810 days. From index 101 on, the creation date would lie in the future.
 */
export function makePeople(daysAgo: (days: number) => Timestamp): Person[] {
  const chance = new Chance(7);
  return COLLEAGUES.split('\n').map((line, index) => {
    const [who = '', department = '', position = '', location = ''] = line
      .split('|')
      .map(part => part.trim());
    // A trailing dash after the name is a mark for faceVariants, not part of the name, so it must
    // go before the ID and the user name are built.
    const name = who.replace(/ -$/, '');
    const [firstName = '', ...rest] = name.split(' ');
    const lastName = rest.join(' ');
    // A surname of several words is joined: "Anna van Dam" gives "anna.vandam". The entries in the
    // accounts file must use this form to be found.
    const userName = plainLetters(`${firstName}.${rest.join('')}`);
    const account = accountFile.accounts.find(entry => entry.userName === userName);
    // The draw comes first so that it also happens for people with a listed account; the other way
    // round, the results of the people after them would shift.
    const isGerman = chance.next() < 0.5 && !account;
    const isInvited = INVITED.includes(name);
    return {
      id: personId(name),
      userName,
      email: `${userName}@kvor.example`,
      password: account?.password ?? accountFile.everybodyElse,
      role: (account?.role ?? 'user') as Role,
      status: isInvited ? 'pending' : 'activated',
      created: daysAgo(900 - index * 9),
      profile: {
        firstName,
        lastName,
        position,
        department,
        location,
        phoneNumber: `+49 40 5550 ${String(100 + index)}`,
        publicEmailAddress: `${userName}@kvor.example`,
        building: location === 'Plant Nord' ? chance.pick(['Hangar 1', 'Hangar 2', 'Harbour office']) : null,
      },
      avatar: isInvited ? undefined : faceVariants(userName, who.endsWith(' -')),
      groupIDs: groupsOf(department, location, position),
      tags: [department.toLowerCase().replace('&amp;', 'and').replaceAll(' ', '-')],
      signinMethods: ['credentials'],
      flags: [],
      config: {
        locale: isGerman ? 'de_DE' : 'en_US',
        tutorialActive: isInvited,
        signupGroupsActive: isInvited,
        preventTracking: false,
        notificationSettings: {
          posts: { push: true, email: false },
          comments: { push: true, email: false },
          mentions: { push: true },
          chat: { push: true, email: false },
        },
        notifications: { email: false },
      },
      confirmed: [],
      ...(isInvited && { accessCode: accountFile.accessCodes[INVITED.indexOf(name)] }),
      mustSetPassword: false,
      missingInput: isInvited ? ['firstName', 'lastName', 'secret'] : [],
    };
  });
}

/**
 * Conditions that fail leave undefined in the list, and flatMap drops it. A team lead at Plant
 * Nord ends up in "plant-nord" and "team-leads".
 */
function groupsOf(department: string, location: string, position: string): Id[] {
  return [
    SITE_GROUPS[location],
    position.startsWith('Team lead') ? 'team-leads' : undefined,
    department === 'Apprentices' || position.startsWith('Apprentice') ? 'apprentices' : undefined,
    department === 'Communications' ? 'editors' : undefined,
    position.startsWith('Production') ? 'running' : undefined,
  ].flatMap(slug => (slug ? [groupId(slug)] : []));
}

/**
 * An "open" group can be joined by oneself, a "fixed" one is conditional and required, and one
 * without a kind is neither. Slugs used by groupsOf must exist here, or people would refer to
 * missing groups.
 */
const GROUPS: [slug: string, english: string, german: string, kind?: 'open' | 'fixed'][] = [
  ['plant-nord', 'Plant Nord', 'Werk Nord', 'fixed'],
  ['plant-south', 'Plant South', 'Werk Süd', 'fixed'],
  ['head-office', 'Head office', 'Zentrale', 'fixed'],
  ['field', 'Field service', 'Außendienst', 'fixed'],
  ['team-leads', 'Team leads', 'Teamleitungen'],
  ['editors', 'Editorial team', 'Redaktion'],
  ['apprentices', 'Apprentices', 'Auszubildende', 'open'],
  ['running', 'Running group', 'Laufgruppe', 'open'],
  ['first-aid', 'First aiders', 'Ersthelfende', 'open'],
  ['choir', 'Hangar choir', 'Hangarchor', 'open'],
  ['band', 'Parts&notes', 'Parts&notes', 'open'],
];

export const makeGroups = (): StoredGroup[] =>
  GROUPS.map(([slug, english, german, kind]) => ({
    id: groupId(slug),
    title: { en_US: { title: english }, de_DE: { title: german } },
    ...(kind === 'fixed' && { type: 'conditional', required: true }),
    selfService: kind === 'open',
    managerIDs: slug === 'editors' ? [personId('Isabel Fuchs')] : [],
  }));

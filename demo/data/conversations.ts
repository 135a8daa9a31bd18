/** Creates the chat's conversations. Their messages are dated back from now, within working hours. */
import type { ChatMessage } from '../../src/foundation/server/records';
import { HERE } from '../http/links';
import { CHAT_ID, directConversationId, seedId } from '../ids';
import { makePdf } from '../media/documents';
import { photoSize, photoUrl, photoVariants } from '../media/pictures';
import { present } from '../present';
import type { StoredConversation } from '../state';
import { DOCUMENTS } from './documents';
import { VIDEO_STILL, VIDEO_URL } from './markup';
import { personId } from './people';
import { Chance } from './random';
import { ADA, type Attached, type Line, ROUTINE, TALKS, type Talk } from './talks';

const MINUTE = 60_000;
/**
 * Working time is from 7:00 to 17:00, so a full day has 600 minutes.
 */
const [FIRST_HOUR, LAST_HOUR] = [7, 17];

/** Subtracts working minutes, which exclude nights and weekends. */
function goBack(from: Date, minutes: number): Date {
  const time = new Date(from);
  let left = minutes * MINUTE;
  // From Monday 9:00, going back 180 minutes uses the 120 since 7:00, skips Sunday and Saturday,
  // and takes the other 60 from Friday's end, which gives 16:00.
  for (;;) {
    // Sunday is 0 and Saturday is 6, the only days that 6 divides.
    const isWeekend = time.getDay() % 6 === 0;
    time.setTime(Math.min(time.getTime(), new Date(time).setHours(LAST_HOUR, 0, 0, 0)));
    const available = isWeekend
      ? 0
      : Math.max(0, time.getTime() - new Date(time).setHours(FIRST_HOUR, 0, 0, 0));
    // If the minutes end exactly at 7:00, the search goes on and returns 17:00 of the working day
    // before.
    if (available > left) return new Date(time.getTime() - left);
    left -= available;
    // Hour -1 is 23:00 of the day before, which the next round cuts back to 17:00.
    time.setHours(-1);
  }
}

function filePart(file: Attached): ChatMessage['parts'][number] {
  if ('photo' in file) {
    const resourceInfo = { url: photoUrl(file.photo), ...photoSize(file.photo), format: 'jpg' };
    return { mimeType: 'image/jpeg', attachment: { name: `${file.photo}.jpg`, resourceInfo } };
  }
  if ('video' in file) {
    const resourceInfo = { url: VIDEO_URL, format: 'webm' };
    return {
      mimeType: 'video/webm',
      attachment: { name: 'flight.webm', resourceInfo, preview: { url: VIDEO_STILL } },
    };
  }
  const document = DOCUMENTS[file.document];
  const url = `${HERE}/media/raw/upload/v1/files/${file.document}.pdf`;
  // The PDF is built just to measure it, so the stated size fits the generated file. Documents
  // without lines have no size here.
  const bytes = 'lines' in document ? makePdf(document.lines).length : undefined;
  const name = `${file.document.replaceAll('-', ' ')}.pdf`;
  return { mimeType: 'application/pdf', attachment: { name, resourceInfo: { url, format: 'pdf', bytes } } };
}

/** Returns groups of messages, oldest first. The pauses between groups are longer than those between messages. */
function makeExchanges({ lines, history = 0 }: Talk, chance: Chance): Line[][] {
  const exchanges: Line[][] = [];
  let round: Line[][] = [];
  // The history is a minimum: whole exchanges are added until it is reached, so there can be a few
  // messages more.
  for (let count = 0; count < history; count += present(exchanges.at(-1)).length) {
    // A round leaves out three routine exchanges, so rounds differ in more than their order.
    if (!round.length) round = chance.some(ROUTINE, ROUTINE.length - 3);
    const number = String(chance.between(2, 6));
    exchanges.push(present(round.pop()).map(([by, text]) => [by, text.replace('{n}', number)]));
  }
  return [...exchanges, lines];
}

/**
 * Works backwards from the newest message, because only its age is given, and turns the list round
 * at the end.
 */
function makeMessages(talk: Talk, index: number, now: Date): StoredConversation['messages'] {
  const chance = new Chance(index + 1);
  // Lines name their sender by first name, so the first names within a talk have to differ.
  const senders = new Map(talk.members.map(name => [name.split(' ')[0], personId(name)]));
  // The number added to this prefix counts from the newest message, which gets 000000.
  const prefix = seedId(`messages ${index}`).slice(0, 18);
  const messages: StoredConversation['messages'] = [];
  // The age is in working hours: an age of 10 goes back one full working day, plus a few minutes.
  let time = goBack(now, talk.age * 60 + chance.between(1, 19));
  for (const exchange of makeExchanges(talk, chance).reverse()) {
    // Copied before reversing, because the last exchange is the talk's own list in TALKS, which
    // later calls read again.
    for (const [by, text, file] of exchange.toReversed()) {
      messages.push({
        id: prefix + String(messages.length).padStart(6, '0'),
        senderID: present(senders.get(by)),
        created: time.toISOString(),
        parts: [...(file ? [filePart(file)] : []), ...(text ? [{ mimeType: 'text/plain', body: text }] : [])],
      });
      time = goBack(time, chance.between(1, 14));
    }
    time = goBack(time, chance.between(30, 240));
  }
  return messages.reverse();
}

export function makeConversations(now: Date): StoredConversation[] {
  const ada = personId(ADA);
  return TALKS.map((talk, index) => {
    const { title, picture, unread = 0 } = talk;
    const memberIDs = talk.members.map(personId);
    const messages = makeMessages(talk, index, now);
    const end = present(messages.at(-1)).created;
    // With 2 unread messages Ada has read up to the third from the end, with 0 up to the last. A
    // talk needs more messages than unread ones.
    const readByAda = present(messages.at(-1 - unread)).created;
    // The title decides between group and direct conversation. A direct one takes its ID from its
    // two members, and only a group has an admin, its first member.
    return {
      id: title ? seedId(`conversation ${title}`) : directConversationId(memberIDs[0], memberIDs[1]),
      type: title ? 'group' : 'direct',
      installationID: CHAT_ID,
      memberIDs,
      adminIDs: title ? memberIDs.slice(0, 1) : [],
      title,
      image: picture && photoVariants(picture),
      messages,
      readUntil: Object.fromEntries(memberIDs.map(id => [id, id === ada ? readByAda : end])),
      mutedBy: talk.muted ? [ada] : [],
      archivedBy: talk.archived ? [ada] : [],
      created: messages[0].created,
      updated: end,
      changed: end,
    };
  });
}

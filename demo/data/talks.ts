/** The texts of the chat. Most conversations are in Ada's inbox. */
import type { PhotoName } from '../media/pictures';

/**
 * What a message can carry, told apart by which key is present, since there is no common field to
 * switch on; use a check such as `'photo' in file`. A document is named without an extension and
 * as a plain string, so a wrong name is not caught by the compiler. A video has no name at all,
 * only the mark that there is one.
 */
export type Attached = { photo: PhotoName } | { document: string } | { video: true };
/** The sender's first name, the text, and a file that is shown before the text. */
export type Line = [by: string, text: string, file?: Attached];

/**
 * One conversation, either between two people or in a group. In `TALKS` the two signs of a group
 * agree: the five entries with a title have four or more members, and those without a title have
 * exactly two. Keep it that way, so that it makes no difference which of the two a reader of this
 * data tests.
 */
export interface Talk {
  /** The first member is the administrator of a group. */
  members: string[];
  /** Only for groups. */
  title?: string;
  /**
   * Three of the five groups in `TALKS` have one; the planning and the running group do not, so a
   * reader must be ready for undefined. Conversations between two people leave it out as well.
   */
  picture?: PhotoName;
  /**
   * Oldest message first. `unread` therefore counts from the end: the group for the hangar has
   * seven lines and four unread, which are the last four, all sent by others after Ada's question.
   * Keep her own messages out of that stretch when adding lines. The messages counted by `history`
   * come before the first line here.
   */
  lines: Line[];
  /** The working hours since the last message. */
  age: number;
  /** `unread`, `muted` and `archived` apply to Ada. */
  unread?: number;
  /**
   * Independent of the unread count and of `archived`, so the type allows any combination. In the
   * data it is set on two groups, the runners and the car pool, and neither of them has unread
   * messages.
   */
  muted?: boolean;
  /**
   * Set on the two oldest conversations, which are 200 and 600 working hours old, but it does not
   * follow from the age: an entry of 150 hours is not archived, and a new old one has to be marked
   * by hand.
   */
  archived?: boolean;
  /** The number of older messages, which are generated from `ROUTINE`. */
  history?: number;
}

/**
 * The full name, exactly as it stands in the member lists, so membership can be tested by
 * comparing strings. The messages do not use this constant: they give the sender as the literal
 * first name "Ada", here and in `ROUTINE`. Changing the name means changing those lines too.
 */
export const ADA = 'Ada Brandt';

/**
 * Makes a conversation between Ada and one partner. `more` is spread last, so it adds fields such
 * as `unread: 1` or `archived: true` and would also replace `members`, `age` or `lines` if it
 * contained them; left out, it adds nothing. It puts Ada in first, which has no meaning for two
 * people but would make her the administrator of a group. Groups are therefore written out as
 * literals.
 */
const direct = (partner: string, age: number, lines: Line[], more?: Partial<Talk>): Talk => ({
  members: [ADA, partner],
  age,
  lines,
  ...more,
});

/**
 * Sorted by age from 0.3 to 600 working hours, except for the last entry. That one is 4 hours old
 * and has two members without Ada, which is why it is not made with `direct`. Senders are first
 * names that must each fit one member, so two members of a conversation should not share one. Only
 * the hangar group has a `history`, and its eight members are exactly the eight people who speak
 * in `ROUTINE`; giving another group a history would bring in messages from people who are not in
 * it.
 */
export const TALKS: Talk[] = [
  direct(
    'Leyla Demir',
    0.3,
    [
      ['Leyla', 'Morning! Is the paint shop still ours tomorrow?'],
      ['Ada', 'Until noon. How far are you with rib 10?'],
      ['Leyla', 'Riveted and sealed.', { photo: 'wing' }],
      ['Leyla', 'Rasmus inspects it today. If he is happy, we close the wing.'],
      ['Ada', 'Then I keep the slot.'],
      ['Leyla', 'Please do!'],
      ['Leyla', 'And tell Elif that we need the long rivets.'],
    ],
    { unread: 1 },
  ),
  {
    members: [
      ADA,
      'Samuel Osei',
      'Tomasz Wójcik',
      'Elif Kaya',
      'Sofia Marques',
      'Nina Petrova',
      'Bernd Hofmann',
    ],
    title: 'Planning next week',
    age: 1,
    unread: 2,
    lines: [
      [
        'Ada',
        'Next week is tight: two annual checks, the wing, and the coast guard wants its aircraft back by Friday.',
      ],
      ['Tomasz', 'Who promised Friday?'],
      ['Ada', 'Sales. I have already had a word 🙂'],
      ['Nina', 'I can inspect on Tuesday and Thursday. Wednesday I am at Plant South.'],
      ['Bernd', 'Gate B is closed on Monday morning, deliveries go round by the harbour.'],
      ['Ada', 'It is all on the board: https://planning.kvor.example/next-week'],
      ['Samuel', 'Shift B can take the coast guard’s aircraft.'],
      ['Tomasz', 'Good, then we finish the wing first.'],
      ['Ada', 'I move the engine test to Thursday, 13:00.'],
      ['Sofia', 'If the boat is on time. Low tide until noon!', { photo: 'village' }],
      ['Elif', 'Material is there on Wednesday evening.', { document: 'Material-list' }],
    ],
  },
  {
    members: [
      'Fatima El Amrani',
      ADA,
      'Piet van Dijk',
      'Carla Bianchi',
      'Deniz Aydın',
      'Oskar Lindgren',
      'Tomasz Wójcik',
      'Greta Holm',
    ],
    title: 'Hangar 2',
    picture: 'plane',
    age: 2.5,
    unread: 4,
    history: 3000,
    lines: [
      ['Fatima', 'Here is the ground floor as it will be.', { document: 'Hangar-plan' }],
      ['Ada', 'Thanks. From when can I plan with bay 3?'],
      ['Fatima', 'As soon as the big crane is out. That is today.'],
      ['Piet', 'Boom is down, we roll in ten minutes. Please keep gate A clear.'],
      ['Carla', 'Gate A is clear.'],
      ['Deniz', 'Power in bay 3 is back on.'],
      ['Fatima', 'The crane has left. First time we see the whole front!', { photo: 'hangar' }],
    ],
  },
  direct('Jonas Weber', 7, [
    ['Jonas', 'May I use your picture from the run for the news?'],
    ['Ada', 'Sure, but cut out the hat.'],
    ['Jonas', 'The hat is the story.'],
  ]),
  {
    members: [ADA, 'Greta Holm', 'Malte Petersen', 'Kofi Mensah'],
    title: 'Running group',
    age: 12,
    muted: true,
    lines: [
      ['Kofi', 'The upper path is open again. Saw it from above.', { photo: 'forest' }],
      ['Greta', 'Saturday, 8:00, valley station?'],
      ['Malte', '8:30?'],
      ['Ada', '8:15 and I bring tea.'],
    ],
  },
  direct('Nina Petrova', 16, [
    ['Ada', 'Do you have the last safety report at hand? The auditors are asking.'],
    ['Nina', 'One second.'],
    ['Nina', '', { document: 'Safety-report' }],
  ]),
  direct('Bernd Hofmann', 21, [
    ['Ada', 'The board says the seals have arrived, but nobody can find them.'],
    ['Bernd', 'They came in the box with the filters. Shelf 12, at the very top.'],
    ['Ada', 'Thank you, shelf 12 it is.'],
  ]),
  {
    members: ['Greta Holm', ADA, 'Rasmus Krogh', 'Carla Bianchi'],
    title: 'Car pool, pass road',
    picture: 'peaks',
    age: 27,
    muted: true,
    lines: [
      ['Rasmus', 'I drive this week. 6:40 at the bakery?'],
      ['Carla', 'Not on Wednesday, I take the shuttle.', { document: 'Shuttle-timetable' }],
      ['Ada', 'I am in. The rolls are on me.'],
      ['Greta', 'The second bend is icy, take care.'],
    ],
  },
  direct('Yasmin Haddad', 33, [
    ['Ada', 'The coast guard is visiting on the 14th. Could we have the long table?'],
    ['Yasmin', 'Of course. How many, and any vegetarians?'],
    ['Ada', 'Twelve, three of them vegetarian.'],
    ['Yasmin', 'Lunch for twelve, noted.'],
  ]),
  direct('Kofi Mensah', 40, [
    ['Ada', 'And? Did the new receiver work?'],
    ['Kofi', 'Seven minutes above the field, and not one dropout.', { video: true }],
  ]),
  direct('Priya Raman', 52, [
    [
      'Priya',
      'You still have two training days this year. Spreadsheets for experts, or welding for beginners?',
    ],
    ['Ada', 'The welding course, please.'],
  ]),
  direct('Lars Engström', 60, [
    ['Ada', 'My laptop sounds like it wants to take off.'],
    ['Lars', 'Wrong department for that. I have ordered a new one.'],
    ['Lars', 'Your new laptop is ready.'],
  ]),
  direct('Franziska Vogt', 75, [
    ['Franziska', 'Reminder: the new rule for the jacking points still needs your confirmation.'],
    ['Ada', 'Read and confirmed.'],
  ]),
  direct('Ole Jansen', 88, [
    ['Ole', 'Your container is on this one. Unloading after lunch.', { photo: 'harbour' }],
    ['Ada', 'A day early! What happened?'],
    ['Ole', 'Tailwind.'],
  ]),
  direct('Mira Okafor', 100, [
    ['Mira', 'You can now edit the planning board from your phone. Tell me if anything is odd.'],
    ['Ada', 'Works, even with gloves on 👍'],
  ]),
  direct('Johanna Reuter', 120, [
    ['Johanna', 'Hello Ms Brandt, I start in planning on Monday. When should I be there?'],
    ['Ada', 'At eight, first floor above the hangar. And it is Ada!'],
  ]),
  direct('Hannah Schreiber', 150, [
    ['Ada', 'Can I carry my extra hours over into next year?'],
    ['Hannah', 'Up to 60, see the second paragraph.', { document: 'Works-agreement-flexitime' }],
  ]),
  direct(
    'David Cohen',
    200,
    [
      ['David', 'Your travel expenses will come with the next payslip.'],
      ['Ada', 'Thanks, David.'],
    ],
    { archived: true },
  ),
  {
    members: ['Isabel Fuchs', ADA, 'Jonas Weber', 'Yasmin Haddad', 'Anton Maier'],
    title: 'Summer party',
    picture: 'blossom',
    age: 600,
    archived: true,
    lines: [
      ['Isabel', 'Thank you all, 240 guests and not a drop of rain!'],
      ['Yasmin', 'And not one sausage left.'],
      ['Anton', 'Even the neighbours came.', { photo: 'sheep' }],
    ],
  },
  {
    members: ['Jonas Weber', 'Isabel Fuchs'],
    age: 4,
    lines: [
      ['Isabel', 'Open day: can you write the teaser by noon?'],
      ['Jonas', 'It is in the drafts. Anton is still looking for a picture.'],
    ],
  },
];

/** Messages for long conversations. "{n}" is replaced with a small number, which is the same within a group. */
export const ROUTINE: Line[][] = [
  [
    ['Piet', 'Lifting in bay {n} in ten minutes. Nobody under the hook, please.'],
    ['Tomasz', 'Bay {n} is empty.'],
    ['Piet', 'Done, all clear.'],
  ],
  [
    ['Deniz', 'I need to switch off circuit {n} for half an hour.'],
    ['Greta', 'Can it wait until we have finished drilling?'],
    ['Deniz', 'Sure, give me a shout.'],
  ],
  [
    ['Carla', 'Lamp {n} above gate B is flickering again.'],
    ['Deniz', 'On my list.'],
  ],
  [
    ['Ada', 'Is bay {n} free tomorrow?'],
    ['Fatima', 'From ten. The floor has to dry first.'],
    ['Ada', 'Ten is fine, thanks.'],
  ],
  [
    ['Oskar', 'Revision {n} of the roof drawing is out. Please bin the old prints.'],
    ['Fatima', 'Thanks, I will pass it on to the fitters.'],
  ],
  [
    ['Tomasz', 'Who has torque wrench number {n}?'],
    ['Greta', 'Me, sorry. Bringing it back.'],
  ],
  [
    ['Fatima', 'Site meeting in {n}0 minutes at gate C.'],
    ['Oskar', 'Coming.'],
    ['Carla', 'I will be a little late.'],
  ],
  [
    ['Piet', '{n} pallets have arrived. Where do you want them?'],
    ['Carla', 'Along the north wall, not in front of the extinguishers.'],
    ['Piet', '👍'],
  ],
  [
    ['Greta', 'There is cake in the break room.'],
    ['Deniz', 'Was.'],
  ],
  [['Oskar', 'Column {n} is measured and within tolerance.']],
  [['Carla', 'The alarm test is at eleven. No need to leave the building.']],
  [
    ['Piet', 'Too much wind for the crane today.'],
    ['Fatima', 'Then we do the cable ducts first.'],
    ['Ada', 'I have moved it on the board.'],
  ],
  [
    ['Tomasz', 'A van is blocking gate A.'],
    ['Fatima', 'That is the roofer. I am calling him.'],
    ['Tomasz', 'Gone, thanks.'],
  ],
  [
    ['Fatima', 'Section {n} has passed inspection. Well done, everybody!'],
    ['Greta', '🎉'],
  ],
];

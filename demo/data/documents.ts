/** The content of the demo's attachments: the lines of PDF files, and the notes of audio files. */
export const DOCUMENTS: { [name: string]: { lines: string[] } | { notes: number[] } } = {
  'Shuttle-timetable': {
    lines: [
      'Shuttle timetable, valid from Monday',
      'Valley station - Plant Nord, every ten minutes from 05:10 to 22:40',
      '',
      ...Array.from({ length: 18 }, (_, hour) => {
        // The index runs from 0 to 17, so adding 5 yields the hours 5 to 22, one row of departures
        // for each. padStart turns 5 into "05" and leaves 22 alone, which keeps the columns of the
        // rows aligned. Changing the length moves the last hour: 18 rows end with hour 22, 17 rows
        // would end with 21. The callback returns a string, and the spread puts the rows directly
        // between the two empty lines, since lines has to stay a flat array of strings.
        const at = String(hour + 5).padStart(2, '0');
        return `${at}:10   ${at}:20   ${at}:30   ${at}:40   ${at}:50   via harbour gate`;
      }),
      '',
      'The ride is free with your K-VOR badge. Bikes travel on the trailer.',
    ],
  },
  'Safety-report': {
    lines: [
      'Safety report, third quarter',
      ...Array.from({ length: 4 }, (_, part) => [
        '',
        `${part + 1}. ${['Accidents and near misses', 'Walk-rounds', 'Protective gear', 'What we do next'][part]}`,
        'Near misses reported: 41, of which 33 were solved within a week.',
        'Most frequent cause: objects left on walkways beside the jacking points.',
        'Every team walks its area once a month together with the safety officer.',
        'New cut-resistant gloves are on trial in shift A; results in eight weeks.',
        'Questions and ideas: Franziska Vogt, harbour office, first floor.',
      ]).flat(),
      ...Array.from({ length: 30 }, (_, day) => `Day ${day + 1}: no accident with lost working time`),
    ],
  },
  'Travel-guideline': {
    lines: [
      'Travel guideline',
      'Train first: below five hours we do not fly.',
      'Book in the travel portal; cards are charged directly.',
      'Keep receipts above 10 euros and upload them within 30 days.',
    ],
  },
  'Works-agreement-flexitime': {
    lines: [
      'Works agreement on flexible working time',
      'Core time is gone for office jobs; teams agree on their own hours.',
      'Up to 60 hours can be saved, and 40 owed.',
      'Shift workers swap shifts in the planning board until 18:00 the day before.',
    ],
  },
  'Reading-your-payslip': {
    lines: [
      'Reading your payslip',
      'Top left: hours, shift allowances and overtime of the month before.',
      'Middle: tax and social insurance. Bottom right: what arrives on the 28th.',
    ],
  },
  'Company-pension': {
    lines: [
      'Company pension',
      'For every 100 euros that you put in, K-VOR adds 25.',
      'Join on the first of any month.',
    ],
  },
  'Material-list': {
    lines: [
      'Material for next week',
      '400 rivets, long, for the wing',
      '12 seals and 4 oil filters for the annual checks',
      '30 litres of primer, grey',
      '1 landing light for the coast guard',
    ],
  },
  'Hangar-plan': {
    lines: [
      'Hangar 2, ground floor',
      'Gate A: aircraft',
      'Gate B: deliveries',
      'Gate C: people and bicycles',
    ],
  },
  'Hangar-choir': { notes: [262, 330, 392, 523, 392, 440, 494, 523, 440, 392, 349, 330, 294, 330, 262, 262] },
  'Morning-signal': { notes: [392, 523, 659, 523, 659, 784] },
};

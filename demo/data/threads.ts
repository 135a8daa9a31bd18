/** The comments of the newest posts. Each line is "Name: text"; replies start with "> ". */
type Thread = [channel: string, post: number, lines: string[]];

/**
 * Comment threads for the seeded posts, one entry per post, keyed by channel name and a post
 * number that starts at 0 within its channel. Posts without comments have no entry, so the numbers
 * have gaps: company goes from 1 to 3. No channel and number pair occurs twice. The order of the
 * lines carries meaning, since a reply has nothing but its place below a comment to show what it
 * answers; no list therefore opens with a reply. A text may hold a colon and a space itself, as in
 * "For the record: the barrel", so the name ends at the first one.
 */
export const THREADS: Thread[] = [
  [
    'company',
    0,
    [
      'Greta Holm: Finally! That is twenty minutes more sleep for the early shift.',
      'Samuel Osei: The late shift ends at 22:00. Does the last bus wait if a handover takes longer?',
      '> Carla Bianchi: The last one leaves at 22:40, so there is some room. If it gets later, call the gate and they order a taxi.',
      '> Samuel Osei: That works, thank you.',
      'Malte Petersen: Gilt der Azubi-Ausweis auch als Fahrkarte?',
      '> Carla Bianchi: Ja, jeder K-VOR-Ausweis.',
      'Rasmus Krogh: The timetable says 6:10 for Sundays, the sign at the stop says 6:15. Which one is right?',
      '> Isabel Fuchs: The timetable. The sign will be changed before Monday.',
      'Elif Kaya: Are there charging points on the new deck?',
      '> Deniz Aydın: Six, on the lowest level. I connected them myself, so complaints go to me.',
      'Ole Jansen: Please think of those who cycle in from the other side of the harbour. The rack at gate A is full by seven.',
      '> Carla Bianchi: Good point. A second rack is ordered, this time with a roof.',
      'Bernd Hofmann: Wer fährt noch aus Richtung Hafen und hat einen Platz frei?',
      '> Piet van Dijk: Ich, jeden Tag um 5:30. Schreib mir im Chat.',
      'Leyla Demir: I can confirm the gravel below the second bend. So can my left knee.',
      '> Franziska Vogt: Oh no. Please come by, that belongs in the first-aid book. I have asked the county to sweep.',
      'Nina Petrova: May visitors take the shuttle too?',
      '> Isabel Fuchs: Yes, with the invitation on their phone.',
      'Tim Beck: A meadow in place of car park B: do the sheep know yet?',
      'Henrik Solberg: Thank you all for eleven months of patience with the detour. I will be on the first bus, with rolls.',
    ],
  ],
  [
    'company',
    1,
    [
      'Gregor Steiner: 31 beacons. My soldering iron would like a bonus too.',
      'Malte Petersen: In full for apprentices as well? Really?',
      '> Katharina Lindner: Really.',
      'Leyla Demir: Looking forward to the battery riveters. No more tripping over air hoses.',
      'Elif Kaya: Are the 600 euros before or after tax?',
      '> David Cohen: Before. It will be a line of its own on your payslip.',
    ],
  ],
  [
    'company',
    3,
    [
      'Piet van Dijk: Do I have to change my password now if it is shorter?',
      '> Mira Okafor: Only once, at your next sign-in. Four words in a row are easiest to remember.',
      'Eleni Papadakis: Can I send customers the guest code the day before?',
      '> Wei Zhang: It changes at midnight, but the gate has it ready when they arrive.',
      'Lars Engström: It is true, I do like these calls.',
    ],
  ],
  [
    'company',
    4,
    [
      'Kofi Mensah: The needle stood so still that I tapped the glass.',
      'Theresa Moser: Half of those 0.3 degrees belong to Lucía’s antenna.',
      '> Lucía Romero: I will take the smaller half.',
      'Claire Dubois: May I show the film to customers?',
      '> Henrik Solberg: Please do. Without the sound, I am cheering.',
    ],
  ],
  [
    'company',
    6,
    [
      'Paul Adeyemi: Does all this hold for fathers too?',
      '> Hannah Schreiber: Word for word.',
      'Aylin Şahin: I came back on three days a week and it went well. Ask me anything.',
    ],
  ],
  [
    'company',
    7,
    [
      'Leon Fischer: Nine days for sixty metres. I feel better about my week now.',
      'Anneke Visser: For the record: the barrel was watertight. The tent was not.',
      '> Ruben Castillo: And I never want to see a bean again.',
    ],
  ],
  [
    'company',
    9,
    [
      'Tomasz Wójcik: Die kürzeren Nachtschichten kommen bei uns gut an. Für die Übergabe bräuchten wir zehn Minuten mehr.',
      '> Renate Schulz: Das nehmen wir in die nächste Sitzung mit.',
      'Samuel Osei: Danke für das warme Essen, im Namen der ganzen Spätschicht.',
    ],
  ],
  [
    'nord',
    0,
    [
      'Piet van Dijk: So.',
      '> Fatima El Amrani: The best speech I have ever heard on a building site.',
      'Greta Holm: Heating in the floor! I may never get up from under an aircraft again.',
      'Bernd Hofmann: Wer hilft am Wochenende beim Umzug der Werkzeugschränke? Zwei fehlen noch.',
      '> Malte Petersen: Ich bin dabei.',
      '> Johanna Reuter: Ich auch.',
      'Matthias Egger: Congratulations from Plant South. Two weeks early, we are a little jealous.',
    ],
  ],
  [
    'nord',
    1,
    [
      'Rasmus Krogh: May inspectors enter the yellow zone while the aircraft is up?',
      '> Franziska Vogt: Yes, once the jacks are locked and the jacking team has said so.',
      'Deniz Aydın: I cannot tell red from green. Could the zones have patterns too?',
      '> Franziska Vogt: Thank you, yes: the green paths get arrows.',
    ],
  ],
  [
    'nord',
    3,
    [
      'Tomasz Wójcik: Shift A offers an apple cake for two trolleys.',
      '> Samuel Osei: With cream, and we have a deal.',
      'Nina Petrova: Half the time and not one finding at the inspection. Well done.',
    ],
  ],
  [
    'moments',
    0,
    [
      'Sofia Marques: So that is what I drive past every morning with my eyes on the road.',
      'Isabel Fuchs: May we use it for the calendar?',
      '> Anton Maier: Of course. There are 200 more.',
    ],
  ],
  [
    'moments',
    1,
    [
      'Rasmus Krogh: Fourth row, the copper one. Please tell me that it is out by now.',
      '> Leyla Demir: Out, and framed.',
    ],
  ],
  ['moments', 2, ['David Cohen: Mine has a better coffee machine. Yours wins on everything else.']],
  ['moments', 3, ['Greta Holm: Rivet.', 'Kofi Mensah: Lambda, obviously.', '> Carla Bianchi: Lambda it is.']],
  ['moments', 4, ['Emil Novak: She was on time, as always. She had the fish.']],
  [
    'moments',
    7,
    ['Greta Holm: I found the hat! It is on your desk.', '> Ada Brandt: My hero. Same time next Saturday?'],
  ],
  [
    'south',
    0,
    [
      'Ingrid Bauer: The lab held 21 degrees all summer, for the first time ever.',
      'Stefan Koller: Will there be honey?',
      '> Marlene Huber: The neighbour has promised us ten jars.',
    ],
  ],
  [
    'shift',
    0,
    [
      'Deniz Aydın: It is the lower roller. I have a spare and will fit it today.',
      '> Tomasz Wójcik: Thanks!',
    ],
  ],
  ['shift', 1, ['Rasmus Krogh: I will look at rib 10 first thing tomorrow.']],
  ['shift', 4, ['Malte Petersen: It is back in your drawer. No questions, you said.']],
  ['canteen', 0, ['Piet van Dijk: Worth the wait.']],
];

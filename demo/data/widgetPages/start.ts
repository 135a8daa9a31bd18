/** The company's start page, in English and German. It only uses settings that the editor's dialogs offer. */
import { installationId, menuId } from '../../ids';
import { inBothLanguages, type PagePlan, type Translate } from '../PagePlan';
import { files, panels, profile } from './blocks';
import { hero, pageLink, portfolio, quickLinks, section } from './layoutMarkup';
import { type WidgetPlan, widget } from './markup';

const TRAVEL_PORTAL = 'https://travel.kvor.example/';

const stage = (title: string, conf: WidgetPlan['conf']) =>
  widget('NewsStage', {
    title,
    conf: {
      design: 2,
      effect: 'slide',
      autoplay: false,
      'show-arrows': true,
      'show-dots': true,
      'show-channel-names': true,
      'show-teaser': true,
      ...conf,
    },
  });

const newsAndLinks = (t: Translate) =>
  section('66-33', [
    stage(t('Company news', 'Aus dem Unternehmen'), {
      'channel-id': installationId('company'),
      layout: 'gradient',
      limit: 5,
      'show-social-actions': true,
    }),
    quickLinks(
      'tiles',
      [
        ['k', t('Shift plan', 'Schichtplan'), 'https://planning.kvor.example/'],
        ['f', t('Canteen', 'Kantine'), pageLink('canteen-week')],
        ['z', t('My hours', 'Meine Zeiten'), 'https://hours.kvor.example/'],
        ['ü', t('Phone book', 'Telefonbuch'), pageLink('phone-book')],
        ['/', t('Site map', 'Lageplan'), pageLink('hangar-two')],
        ['?', t('IT help', 'IT-Hilfe'), 'mailto:servicedesk@kvor.example'],
      ],
      { title: t('Quick links', 'Schnellzugriff') },
    ) +
      quickLinks(
        'list',
        [
          ['F', t('Request holiday', 'Urlaub beantragen'), pageLink('working-here')],
          ['B', t('Book a business trip', 'Dienstreise buchen'), TRAVEL_PORTAL],
          ['K', t('Reset your password', 'Passwort zurücksetzen'), 'https://account.kvor.example/'],
          ['T', t('Emergency numbers', 'Notrufnummern'), pageLink('phone-book')],
        ],
        { title: t('Often needed', 'Oft gebraucht') },
      ),
  ]);

const sites = (t: Translate) =>
  portfolio(t('Our sites', 'Unsere Standorte'), [
    [
      'hangar',
      t('Plant Nord', 'Werk Nord'),
      t('Two hangars and the harbour quay.', 'Zwei Hangars und der Hafenkai.'),
      pageLink('plant-nord'),
    ],
    [
      'beacon',
      t('Plant South', 'Werk Süd'),
      t('Where our beacons are built.', 'Hier entstehen unsere Funkfeuer.'),
      pageLink('plant-south'),
    ],
    [
      'trail',
      t('On the road', 'Unterwegs'),
      t('Field service, wherever the signal is.', 'Außendienst, wo immer es funkt.'),
      TRAVEL_PORTAL,
    ],
  ]);

const questionsAndPlants = (t: Translate) =>
  section('50-50', [
    widget(
      'Accordion',
      { title: t('Asked every week', 'Jede Woche gefragt'), onCard: true },
      panels(
        [
          t('How do I swap a shift?', 'Wie tausche ich eine Schicht?'),
          t(
            '<p>Agree on it with a colleague, then enter the swap in the planning board until 18:00 the day before. Your team lead confirms it.</p>',
            '<p>Sprich dich im Team ab und trag den Tausch bis 18 Uhr am Vortag in die Plantafel ein. Deine Teamleitung bestätigt ihn.</p>',
          ),
        ],
        [
          t('Whom do I call when I am ill?', 'Wen rufe ich an, wenn ich krank bin?'),
          t(
            '<p>Your team lead, before the shift begins.</p>',
            '<p>Deine Teamleitung, vor Schichtbeginn.</p>',
          ),
        ],
        [
          t('How do learning hours work?', 'Wie funktionieren Lernstunden?'),
          t(
            '<p>Book them like working time and tell your team.</p>',
            '<p>Buche sie wie Arbeitszeit und sag im Team Bescheid.</p>',
          ),
        ],
        [
          t('Is the shuttle bus free?', 'Ist der Shuttlebus kostenlos?'),
          t('<p>Yes, with your K-VOR badge.</p>', '<p>Ja, mit deinem K-VOR-Ausweis.</p>'),
        ],
      ),
    ),
    stage(t('From the plants', 'Aus den Werken'), {
      'newspage-id': menuId('site-news'),
      'feed-type': 'posts',
      layout: 'overlay',
      limit: 3,
    }),
  ]);

const payslips = (t: Translate) =>
  widget(
    'Infobox',
    { onCard: true, conf: { type: 'info' } },
    t(
      '<h1>Payslips move into the app</h1><p>From January you find your payslip here and no longer in the letter box. Paper on request.</p>',
      '<h1>Die Gehaltsabrechnung zieht in die App</h1><p>Ab Januar findest du sie hier und nicht mehr im Briefkasten. Papier gibt es auf Wunsch.</p>',
    ),
  );

const documentsAndHelp = (t: Translate) =>
  section('66-33', [
    widget(
      'FileList',
      { title: t('Documents', 'Dokumente'), onCard: true },
      files(
        [
          'Shuttle-timetable',
          t('Shuttle timetable', 'Shuttle-Fahrplan'),
          t('Valley station to Plant Nord', 'Talstation bis Werk Nord'),
          5,
        ],
        [
          'Works-agreement-flexitime',
          t('Flexible working time', 'Gleitzeit'),
          t('All teams, both plants', 'Alle Teams, beide Werke'),
          12,
        ],
        [
          'Travel-guideline',
          t('Travel guideline', 'Reiserichtlinie'),
          t('Booking, receipts and cards', 'Buchung, Belege und Karten'),
          54,
        ],
      ),
    ),
    profile('Mira Okafor', t('Here to help', 'Wir helfen weiter')) +
      profile('Nina Petrova') +
      widget(
        'Button',
        { conf: { href: 'mailto:servicedesk@kvor.example' }, attributes: { style: 'text-align: left;' } },
        t('Send us your question', 'Schick uns deine Frage'),
      ),
  ]);

const content = (t: Translate) =>
  [
    hero(
      'sunrise',
      t('Good to see you, {{user.firstName}}', 'Hallo {{user.firstName}}'),
      t(
        'News, links and people for your day at K-VOR.',
        'Neuigkeiten, Links und Menschen für deinen Tag bei K-VOR.',
      ),
    ),
    ...[newsAndLinks, sites, questionsAndPlants, payslips, documentsAndHelp].map(row => row(t)),
  ].join('');

export const START_PAGE: PagePlan = {
  slug: 'start',
  title: ['Start', 'Start'],
  contents: inBothLanguages(content),
  config: { wideMode: true, showPageBackground: false },
};

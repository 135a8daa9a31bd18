/** The demo's plugin: a form for fault reports that uses all calls of the message protocol. Nothing is saved. */
import { hello, invoke, onText, sendText } from './connection.js';

/**
 * The keys must equal the trimmed English texts of the page. A text without a key stays as it is.
 */
const GERMAN = {
  'Report a fault': 'Störung melden',
  'Facilities read every report within the hour.':
    'Die Haustechnik liest jede Meldung innerhalb einer Stunde.',
  'What is affected?': 'Was ist betroffen?',
  Machine: 'Maschine',
  Building: 'Gebäude',
  'What is wrong?': 'Was ist kaputt?',
  'Send report': 'Meldung senden',
  'Add a photo': 'Foto hinzufügen',
  'Thank you. Your report has the number 2041.': 'Danke. Die Meldung hat die Nummer 2041.',
  'Share with your shift': 'Mit der Schicht teilen',
  'Report another': 'Weitere Meldung',
  'Emergency numbers': 'Notrufnummern',
  'Machine manuals': 'Handbücher',
};

const $ = selector => document.querySelector(selector);
const form = $('form');
const showProblem = problem => {
  $('#problem').textContent = problem;
};

/**
 * Some actions return a promise and others nothing; Promise.resolve accepts both, so a rejected
 * call ends up in showProblem. The old problem is cleared before each attempt.
 */
function onClick(selector, action) {
  $(selector).addEventListener('click', () => {
    showProblem('');
    Promise.resolve(action()).catch(showProblem);
  });
}

async function translate() {
  if ((await invoke('getPreferredContentLocale', ['en_US', 'de_DE'])) !== 'de_DE') return;
  document.documentElement.lang = 'de';
  // Setting textContent replaces child elements too, so the selected elements should hold nothing
  // but text.
  for (const element of document.querySelectorAll('h1, p, legend, span, button'))
    element.textContent = GERMAN[element.textContent.trim()] ?? element.textContent;
}

async function showFacts() {
  const [platform, language] = await Promise.all([
    invoke('getPluginPlatformInfo'),
    invoke('getPluginLanguageInfo'),
  ]);
  // Any other value of native, or none, falls through to "Browser".
  const device = { ios: 'iOS', android: 'Android' }[platform.native] ?? 'Browser';
  $('#facts').textContent = `App ${platform.version} · ${device} · ${language.contentLanguage.localizedName}`;
}

/** The picture is a blob in a frame, and a data URL in a tab. */
function showPhoto(file) {
  Object.assign($('#photo'), { src: file instanceof Blob ? URL.createObjectURL(file) : file, hidden: false });
}

function showSent(isSent) {
  form.hidden = isSent;
  $('#sent').hidden = !isSent;
  // The focus moves last, because an element cannot take it while it is hidden.
  $(isSent ? '#sent p' : 'textarea').focus();
}

function offerPhoto({ native }) {
  $('#add-photo').hidden = !native;
}

form.addEventListener('submit', event => {
  event.preventDefault();
  showSent(true);
});
onClick('#again', () => {
  form.reset();
  $('#photo').hidden = true;
  showSent(false);
});
onClick('#add-photo', () =>
  invoke('nativeFileUpload').then(showPhoto, problem => {
    // The rejection is handled here and does not reach showProblem. If the app lacks the
    // procedure, the older text message asks for the photo, which then arrives through the
    // listener for finishedImageUploadForPlugin.
    if (String(problem).startsWith('Procedure not available')) sendText('startImageUploadForPlugin');
  }),
);
onClick('#share', () =>
  invoke('nativeShareDialog', { subject: $('h1').textContent, text: `2041: ${form.elements.text.value}` }),
);
onClick('#emergency', () => invoke('openLink', '/content/page/{{emergencyPage}}'));
onClick('#manuals', () => invoke('openLink', 'https://manuals.kvor.example/', { inAppBrowser: true }));

// Older versions of the app only support the text messages.
onText('platformInfo', ({ info }) => offerPhoto(info));
onText('finishedImageUploadForPlugin', ({ file }) => showPhoto(file));
onText('appResumed', showFacts);
// The listeners are registered before this message so that no answer to it is missed. It also
// precedes the wait for hello, which an app that knows only text messages would leave unanswered.
sendText('pluginLoaded');

offerPhoto((await hello()).platform);
await Promise.all([translate(), showFacts()]);

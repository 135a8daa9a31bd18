/**
 * What a person sees when the app stops before anything of it can draw: no configuration, or no connection while
 * the first bundles load. Its texts cannot come from the text files, which may be what is missing.
 */
import { logger } from '../foundation/app/logger';
import { hideStartSpinner } from './startSpinner';

const texts = {
  en: {
    title: 'The app could not start.',
    help: 'Please check your connection and try again.',
    button: 'Try again',
  },
  de: {
    title: 'Die App konnte nicht gestartet werden.',
    help: 'Bitte prüfen Sie die Verbindung und versuchen Sie es noch einmal.',
    button: 'Noch einmal versuchen',
  },
};

/** For the steps of the start that nobody waits for: the error handler of the page reports the failure as well. */
export function failStart(error: unknown): never {
  showStartFailure(error);
  throw error;
}

export function showStartFailure(error: unknown) {
  logger.error('The app could not start.', error);
  hideStartSpinner();
  const text = navigator.language.startsWith('de') ? texts.de : texts.en;
  const page = document.createElement('main');
  page.className = 'start-failure';
  page.setAttribute('role', 'alert');
  const heading = document.createElement('h1');
  heading.textContent = text.title;
  const help = document.createElement('p');
  help.textContent = text.help;
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = text.button;
  button.addEventListener('click', () => location.reload());
  page.append(heading, help, button);
  document.getElementById('wrapper')?.replaceChildren(page);
}

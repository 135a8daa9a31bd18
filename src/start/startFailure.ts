/**
 * Shown when the app fails before it can render anything: no configuration, or no connection while the first bundles
 * load. Its texts are inline, because the text bundles may be what is missing.
 */

import { logger } from '~/foundation/app/logger';
import { markup, setMarkup } from '~/foundation/app/markup';
import { HttpError } from '~/foundation/server/rest/errors';
import { hideStartSpinner } from './startSpinner';
import './errors/errorPage.css';

const texts = {
  en: {
    title: 'The app could not start',
    connection: 'Please check your internet connection and try again.',
    server: 'The server is not available at the moment. Please try again in a few minutes.',
    configuration:
      'Its settings cannot be read. Please tell the people who look after the app in your company.',
    button: 'Try again',
  },
  de: {
    title: 'Die App konnte nicht starten',
    connection: 'Bitte prüfen Sie Ihre Internetverbindung und versuchen Sie es noch einmal.',
    server:
      'Der Server ist im Moment nicht erreichbar. Bitte versuchen Sie es in ein paar Minuten noch einmal.',
    configuration:
      'Ihre Einstellungen sind nicht lesbar. Bitte sagen Sie denen Bescheid, die in Ihrem Unternehmen die App betreuen.',
    button: 'Erneut versuchen',
  },
};

function findReason(error: unknown): 'connection' | 'server' | 'configuration' {
  if (!(error instanceof Error)) return 'connection';
  if (error.cause instanceof HttpError) return 'server';
  // "app.json" was loaded but is empty or invalid, so retrying will not help.
  const isMisconfigured = error.cause instanceof SyntaxError || error.message === 'App config is empty.';
  return isMisconfigured ? 'configuration' : 'connection';
}

export function showStartFailure(error: unknown) {
  logger.error('The app could not start.', error);
  hideStartSpinner();
  const text = navigator.language.startsWith('de') ? texts.de : texts.en;
  const page = document.createElement('main');
  page.className = 'page error';
  setMarkup(
    page,
    markup`<div class="page-content"><div class="scroller" role="alert">
    <h1>${text.title}</h1>
    <p>${text[findReason(error)]}</p>
    <button type="button" class="light neutral">${text.button}</button>
  </div></div>`,
  );
  const reload = () => location.reload();
  page.querySelector('button')?.addEventListener('click', reload);
  addEventListener('online', reload);
  document.getElementById('wrapper')?.replaceChildren(page);
}

/** For start steps that are not awaited: rethrows, so that the global error handler reports the failure too. */
export function failStart(error: unknown): never {
  showStartFailure(error);
  throw error;
}

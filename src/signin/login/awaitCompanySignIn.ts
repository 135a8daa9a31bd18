/**
 * If the discovery has failed or is late at the start, the app's own login page opens, without the sign-in that the
 * company has configured. That one takes its place as soon as it is known, unless somebody has begun to sign in.
 */
import { AppVisibility } from '~/foundation/runtime/AppVisibility';
import { onRetry } from '~/foundation/runtime/retryLoads';
import { discoverAsStranger, missedDiscovery } from '~/foundation/server/session/startUp';
import { applySignInInfo } from '~/foundation/server/session/state';
import { getOpenDialogs } from '~/ui/widgets/dialog/openDialogs';
import { loadSignIn } from '../loadSignIn';
import type { LoginPage } from './LoginPage';

const PAUSE = 10_000;
/** Afterwards only when the browser is online again, or when the app resumes. */
const MAX_REPEATS = 30;

export function awaitCompanySignIn(page: LoginPage) {
  let discovery = missedDiscovery.answer;
  missedDiscovery.answer = undefined;
  const { widget } = page;
  if (!discovery || !widget) return;

  let unusedState = readState(page);
  let clicked = { view: page.curView, isUnused: true };
  // Opening another view is no input. The second listener runs after the view has changed.
  const noteView = () => {
    clicked = { view: page.curView, isUnused: readState(page) === unusedState };
  };
  widget.addEventListener('click', noteView, true);
  widget.addEventListener('click', () => {
    if (page.curView !== clicked.view) unusedState = clicked.isUnused ? readState(page) : '';
  });
  const isUnused = () =>
    NavigationMgr.getPage() === page &&
    !getOpenDialogs().length &&
    !we.authMgr.hasUser() &&
    readState(page) === unusedState;

  let isAsking = false;
  const ask = async () => {
    if (isAsking || !isUnused()) return;
    isAsking = true;
    try {
      const answer = await (discovery ?? discoverAsStranger());
      if (answer?.app?.onboarding) await import('../onboarding');
      if (!isUnused()) return;
      stop();
      if (!answer?.app) return;
      applySignInInfo(answer.app);
      page.dispose();
      const signIn = await loadSignIn();
      await signIn.show();
      NavigationMgr.updateTitle(signIn);
    } catch {
      // Still no connection. The start has already said so.
    } finally {
      discovery = undefined;
      isAsking = false;
    }
  };

  let repeats = 0;
  const timer = setInterval(() => {
    repeats += 1;
    if (repeats === MAX_REPEATS) clearInterval(timer);
    void ask();
  }, PAUSE);
  const stopRetrying = onRetry(ask);
  const resumeID = AppVisibility.subscribeToResume(ask);
  const stop = () => {
    clearInterval(timer);
    stopRetrying();
    AppVisibility.unsubscribe(resumeID);
  };
  void ask();
}

/** Changes when somebody types, goes to another step, or presses a button that then waits. */
function readState({ widget, curView }: LoginPage): string {
  const fields = [...(widget?.querySelectorAll('input') ?? [])];
  const typed = fields.map(field => (field.matches(':autofill') ? '' : field.value));
  return JSON.stringify([curView, typed, widget?.querySelectorAll('[disabled]').length]);
}

/** Completes a sign-up or sign-in that produced a session id. Also used by the sign-in pages. */
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { SessionInfo } from '~/foundation/server/records';
import { loadSignIn } from '~/signin/loadSignIn';

type Done = (result: SessionInfo) => void;
type Fail = (error?: ApiError) => void;

declare global {
  interface We {
    afterSignupStep(result?: SessionInfo, sessionID?: string, onDone?: Done, onFail?: Fail): void;
  }
}

// A result with a user goes straight to `finish`. Otherwise the session is looked up by its id,
// and the function calls itself with the answer, which then has a user, so it recurses at most
// once.
we.afterSignupStep = (result, sessionID, onDone, onFail) => {
  const id = result?.sessionID ?? sessionID;
  const done: Done = answer => (typeof onDone === 'function' ? onDone(answer) : we.reload());
  const fail: Fail = error => {
    // The server-exception manager asks for the missing input and then continues.
    if (error && we.api.isInputRequiredException(error)) return;
    if (typeof onFail === 'function') onFail(error);
    else we.reload();
  };

  // Without an id only the session cookie can identify the session. If that flag is off too,
  // `fail` runs without an error, so `onFail` gets undefined or the page reloads.
  if (!id && !we.authMgr.hasFlag(FeatureFlag.USE_SESSION_COOKIE)) return fail();
  if (result?.user) return void finish(result, onDone, fail);

  we.api
    .discover({ sessionID: id, skipToken: true }, { sessionProcessing: false })
    .done(answer => {
      // Ends here because calling itself without a user would send the same discovery again,
      // endlessly.
      if (!answer.user) return done(answer);
      if (answer.csrfToken) we.authMgr.setCsrfToken(answer.csrfToken);
      if (answer.app?.onboarding) we.authMgr.setHasOnboardingConfig();
      we.afterSignupStep(answer, answer.sessionID, onDone, onFail);
    })
    .fail(fail);
};

/** A branch can let new users choose their groups first. */
async function finish(result: SessionInfo, onDone: Done | undefined, fail: Fail) {
  const choosesGroups =
    result.user?.branch?.config?.signupGroupsActive &&
    result.user.config?.signupGroupsActive &&
    !!result.groups?.total;
  if (choosesGroups) {
    // A failed import becomes undefined and ends in `fail`, so `onDone` is not called as well.
    const signIn = await loadSignIn().catch(() => undefined);
    if (!signIn) return fail({ type: 'req-abort-bad-connection' });
    signIn.showGroupChooser(result);
  } else we.api.obtainSessionInfo(result);
  // Runs as soon as the chooser is opened, without awaiting a choice. Unlike `done`, it does not
  // reload when there is no callback.
  if (typeof onDone === 'function') onDone(result);
}

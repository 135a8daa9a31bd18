/** Catches uncaught errors and rejections and reports them to the backend as usage events. */
import { App } from '~/foundation/app/App';
import { startSettings } from '../settings';
import { showErrorAsDialog } from './showErrorAsDialog';

/**
 * What is sent for one error. The optional fields at the end stay out when the session or the
 * navigation cannot be read; showErrorAsDialog is sent too, and also decides whether the dialog
 * opens.
 */
export interface ClientErrorRecord {
  errorID: string;
  errorFile?: string;
  errorLine?: number;
  errorColumn?: number;
  errorStack: string[];
  errorNavHistory: string;
  errorIsPublic: boolean;
  errorPathName: string;
  errorCommitHash: string;
  errorActiveDialogs: number;
  showErrorAsDialog: boolean;
  errorHasOnboardingConfig?: boolean;
  errorHasQuickNav?: boolean;
  errorHasSidebar?: boolean;
  errorIsLoggedIn?: boolean;
}

/**
 * The position fields are not standard: Firefox sets them, other browsers leave them undefined.
 */
type ReportedError = Error & { fileName?: string; lineNumber?: number; columnNumber?: number };

/** A script that fails again and again must not flood the backend. */
const MAX_REPORTS = 20;

class ClientErrorHandler {
  isRegistered = false;
  /**
   * Keys of the errors accepted so far. It is never emptied, so its size also counts towards
   * MAX_REPORTS until the page is reloaded.
   */
  private readonly reported = new Set<string>();
  private readonly handle = this.handleWindowErrors.bind(this);

  register() {
    if (this.isRegistered) return;
    this.isRegistered = true;
    // Replaces an earlier onerror handler. It returns undefined, so the browser still logs the
    // error to its console.
    window.onerror = (...error) => void this.handle(...error);
    window.addEventListener('unhandledrejection', event => void this.handleRejection(event.reason));
  }

  /**
   * For errors that were caught elsewhere. Null is accepted: it has no message, so nothing is
   * reported.
   */
  handleError(error: ReportedError): Promise<void> {
    return this.handleWindowErrors(
      error?.message,
      error?.fileName,
      error?.lineNumber,
      error?.columnNumber,
      error,
    );
  }

  /**
   * Takes the same arguments as window.onerror. It filters and remembers the error before its
   * first await, so a burst of equal errors yields one report even while the first is still being
   * put together.
   */
  async handleWindowErrors(
    first: unknown,
    file?: string,
    line?: number,
    column?: number,
    error?: Error | null,
  ): Promise<void> {
    // The browser may pass an event instead of a text, and a rejection can have any reason.
    // Without a text message there is nothing to report, as for { type: 'req-abort-by-user' }.
    const message = typeof first === 'string' ? first : isErrorEventIsh(first) ? first.message : undefined;
    if (message === undefined) return;
    const errorStack = this.extractStackTrace(error);
    if (!this.isNew([message, file, line, column, errorStack])) return;
    // The spreads come last so that they override the defaults above them. If a lookup fails, the
    // defaults stay: an empty history and no dialog.
    const record: ClientErrorRecord = {
      errorID: message,
      errorFile: file,
      errorLine: line,
      errorColumn: column,
      errorStack,
      errorNavHistory: '',
      errorIsPublic: App.isPublic,
      errorPathName: location.pathname,
      errorCommitHash: App.commitHash,
      errorActiveDialogs: Object.keys(we._dialogs ?? {}).length,
      showErrorAsDialog: false,
      ...(await getAuthMgrProperties()),
      ...getNavigationMgrProperties(),
    };
    // Each of the two catches its own loading failure, so a missing dialog does not prevent the
    // report, nor the other way round.
    await Promise.all([sendErrorEvent(record), showErrorAsDialog(record)]);
  }

  /** The stack trace as lines, without the page's origin. */
  extractStackTrace(error: Error | null | undefined): string[] {
    return error?.stack ? error.stack.replaceAll(location.origin, '').split('\n') : [];
  }

  /** Equal errors are reported once. */
  private isNew(error: unknown[]): boolean {
    // Undefined becomes null in the array, so an error without a position still has a stable key,
    // such as ["broken",null,null,null,[]].
    const key = JSON.stringify(error);
    // The 20th different error is accepted at size 19. From then on, new errors are dropped as
    // well.
    if (this.reported.has(key) || this.reported.size >= MAX_REPORTS) return false;
    this.reported.add(key);
    return true;
  }

  /**
   * Strings and objects with a message are reported too, but without position and stack.
   */
  private handleRejection(reason: unknown) {
    return reason instanceof Error ? this.handleError(reason) : this.handle(reason);
  }
}

export const isErrorEventIsh = (value: unknown): value is { message: string } =>
  typeof (value as { message?: unknown } | null)?.message === 'string';

async function sendErrorEvent(record: ClientErrorRecord) {
  try {
    const { ActivityTracker } = await import('~/foundation/server/ActivityTracker');
    ActivityTracker.trackActivity(ActivityTracker.EVENTS.ERROR, { ...record });
  } catch {
    // Ignored: a failed report must not cause another one.
  }
}

/** Whether to show the error to this user in a dialog, and whether the branch uses onboarding. */
async function getAuthMgrProperties(): Promise<Partial<ClientErrorRecord>> {
  // If the session module cannot be loaded, the error is still reported, just without a dialog.
  try {
    const { authMgr } = await import('~/foundation/server/session/authMgr');
    return {
      showErrorAsDialog: isInternalUser(
        authMgr.getUser()?.emails?.primary ?? '',
        authMgr.getBranch(false)?.slug ?? '',
      ),
      errorHasOnboardingConfig: authMgr.hasOnboardingConfig(),
    };
  } catch {
    return { showErrorAsDialog: false };
  }
}

function isInternalUser(address: string, branchSlug: string): boolean {
  const { staffMailDomains, partnerName, testerMailDomain } = startSettings;
  const mail = address.toLowerCase();
  const isStaff = staffMailDomains.some(domain => mail.includes(`@${domain}`));
  const isPartner =
    !!partnerName && (mail.includes(`@${partnerName}`) || branchSlug.toLowerCase().includes(partnerName));
  const isTester = !!testerMailDomain && /tester.*@/.test(mail) && mail.includes(`@${testerMailDomain}`);
  return (isStaff || isPartner) && !isTester && !App.isProduction;
}

/** Returns nothing if the navigation is not loaded yet. */
function getNavigationMgrProperties(): Partial<ClientErrorRecord> {
  try {
    // NavigationMgr is a global variable. Until it is defined, reading it throws, which leads to
    // the catch below.
    const { history, hasQuickNav, hasSidebar, isLoggedIn } = NavigationMgr;
    return {
      errorNavHistory: history.map(({ id }) => (typeof id === 'string' ? id : 'unknown')).join(' > '),
      errorHasQuickNav: hasQuickNav,
      errorHasSidebar: hasSidebar,
      errorIsLoggedIn: isLoggedIn,
    };
  } catch {
    return {};
  }
}

export const ErrorHandler = new ClientErrorHandler();

/** What start-up leaves on `we` for the rest of the app. */
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { SessionInfo } from '~/foundation/server/records';

/** What the session start ended with: a session response, the failure that stopped it, or nothing. */
export type StartResult = SessionInfo | ApiError | undefined;

declare global {
  interface We {
    /** The failure of the session start. With a member in it, the error page stands in place of the app's pages. */
    _haltLoadErrorOrUpdate?: Partial<ApiError>;
    /** The branch wants a passcode on the device and there is none. */
    _appLocked?: boolean;
    os_version?: string;
    appState?: 'active' | 'paused';
    useNativeUpload?: boolean;
    eventClient?: string;
    _skipResume?: boolean;
    _completeProfileLink?: unknown;
    _globalSearch?: { dispose?(): void };
    _classes?: string[];
  }
}

/** The router then shows the error page, and the steps after the first page stop early. */
export function haltWith(error: ApiError | undefined) {
  we._haltLoadErrorOrUpdate = error ?? {};
}

/** What one step of the start leaves to a later one. */
export const startContext: {
  /** The key under which the start is measured. */
  measure: string;
  /** Told to the person on the page that follows. */
  failure?: ApiError;
} = { measure: '' };

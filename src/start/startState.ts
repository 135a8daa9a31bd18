/** State that the start sets on `we` for the rest of the app. */
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { SessionInfo } from '~/foundation/server/records';

/** Result of the session start: a session response, the error that stopped it, or undefined. */
export type StartResult = SessionInfo | ApiError | undefined;

declare global {
  interface We {
    /** The failure that stopped the start. If it has any property, the router shows the error page. */
    _haltLoadErrorOrUpdate?: Partial<ApiError>;
    /** The branch requires a device passcode and there is none. */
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

/** Skips the rest of the start and, if there is an error, makes the router show the error page. */
export function haltWith(error: ApiError | undefined) {
  we._haltLoadErrorOrUpdate = error ?? {};
}

/** Passed from one step of the start to a later one. */
export const startContext: {
  /** The key of the start's performance measurement. */
  measure: string;
  /** Shown to the user on the next page. */
  failure?: ApiError;
} = { measure: '' };

/** Excludes people who have never signed in, unless the directory is configured to list them. */
import type { Installation } from '~/foundation/server/records';

export const getPendingParameter = (installation?: Partial<Installation> | null): false | undefined =>
  installation?.targetActivationStates?.includes('pending') ? undefined : false;

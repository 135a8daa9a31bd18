/** Leaves out people who have not signed in yet, unless the directory is meant to list them. */
import type { Installation } from '~/foundation/server/records';

export const getPendingParameter = (installation?: Partial<Installation> | null): false | undefined =>
  installation?.targetActivationStates?.includes('pending') ? undefined : false;

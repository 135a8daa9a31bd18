/** Shows a message when a search fails, once per failure. */
import { useEffect } from 'react';
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { defaultOnError } from '~/ui/util/ui/feedback';

export function useFailureGrowl(error: unknown) {
  useEffect(() => {
    if (error) defaultOnError(toErrorRecord(error));
  }, [error]);
}

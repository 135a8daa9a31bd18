/** The reason why a search has failed, as plain text. */
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { toPlainText } from '~/ui/util/text/plainText';

export const getFailureText = (failure: unknown) =>
  toPlainText(we.i18n.getErrorMessage(toErrorRecord(failure)));

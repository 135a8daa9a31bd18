/** The reason why a request has failed, as plain text: some messages contain links. */
import { toErrorRecord } from '~/foundation/server/rest/errorRecord';
import { toPlainText } from './text/plainText';

export const getFailureText = (failure: unknown) =>
  toPlainText(we.i18n.getErrorMessage(toErrorRecord(failure)));

/** Tells the user that a video does not play. Its player does not know whether the file or the connection is missing. */
import { defaultOnError } from '../../util/ui/feedback';

export const reportVideoFailure = () =>
  defaultOnError(navigator.onLine ? we.i18n.get('video.failure') : { type: 'req-abort-bad-connection' });

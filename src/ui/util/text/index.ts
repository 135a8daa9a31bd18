/** `we.util.text`: the text functions that all screens share, one module per concern. */
import { zura } from '~/foundation/app/zura';
import { formatBytes, unformatBytes } from '~/foundation/state/i18n/ByteFormat';
import * as dates from './dates';
import * as mediaBox from './mediaBox';
import * as plainText from './plainText';
import * as strings from './strings';
import * as addresses from './urls';

/**
 * The three sizes in bytes are parsed from readable strings at each call. The video limit also
 * exists as a string, so its two entries have to change together.
 */
const limits = {
  getMaxFileUploadSize: () => unformatBytes('25 MB') as number,
  getMaxAttachmentUploadSize: () => unformatBytes('2 GB') as number,
  getMaxVideoUploadSize: () => unformatBytes('4 GB') as number,
  getMaxVideoUploadSizeString: () => '4 GB',
};

/**
 * If two modules export the same name, the later spread replaces the earlier one without an error.
 */
const text = {
  ...dates,
  ...plainText,
  ...addresses,
  ...strings,
  ...mediaBox,
  ...limits,
  formatBytes,
  unformatBytes,
};

declare global {
  interface WeUtil {
    text: typeof text;
  }
}
export default zura.deploy('we.util.text', () => text);

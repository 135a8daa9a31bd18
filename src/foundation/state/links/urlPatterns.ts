/** Patterns that recognise URLs and the app's own links. */
import { App } from '../../app/App';

const appScheme = `trovane-${(App.branchSlug || 'trovane').replace(/[^\w-]/g, '\\$&')}`;
/** "trovane://…" and the like: a link into the app itself. */
export const appSchemeRegex = new RegExp(`^(?:ixaemployeeapp|trovane|${appScheme})://`);

/** Web and e-mail addresses within a text; excludes punctuation at the end of a sentence. */
const urlCharacters = 'A-ZÄÖÜ0-9\\-+&@#/%=~_|$?!:,.';
const webAddress = [
  '(?:(?:https?|ftp|file)://|www\\d*\\.|ftp\\.)',
  `(?:\\([${urlCharacters}]*\\)|[${urlCharacters};])*`,
  `(?:\\([${urlCharacters};]*\\)|[A-ZÄÖÜ0-9+&@#/%=~_|$;])`,
].join('');
const mailCharacters = "A-Z0-9!#$%&'*+/=?^_`{|}~\\-";
const mailAddress = [
  // Without this limit on the part before "@", a long word takes quadratic time.
  `(?=[${mailCharacters}.]{1,64}@)`,
  `[${mailCharacters}]+(?:\\.[${mailCharacters}]+)*`,
  '@(?:[A-Z0-9-]+\\.)+[A-Z0-9]{2,24}',
].join('');
export const urlDetectionRegex = new RegExp(`${webAddress}|${mailAddress}`, 'gim');

export const protocolRegex = /[a-z]{3,9}:\/\//i;
export const protocolPrefixRegex = /^[a-z]{0,9}:?\/\//i;

/** The hosts of the hosted-video platform's preview pictures. */
const videoImageHosts = ['images\\.video\\.trovane\\.example', 'thumbnails\\.video\\.trovane\\.example'];
export const imageUrlRegex = new RegExp(
  `\\.(?:png|jpg|jpeg|bmp|gif)$|^https?://(?:${videoImageHosts.join('|')})/`,
  'i',
);

/** Characters that are not allowed in an identifier. */
export const idCharsRegex = /[^a-z0-9_-]+/gi;

/** Matches a URL with a scheme, or a path of words with single separators between them. */
export const linkLikeRegex = new RegExp(
  `${protocolPrefixRegex.source}|^/(?:(?:[\\w-]+[^\\w\\n\\r\\u2028\\u2029-])+[\\w-]+|[\\w-]{3,})(?:/[\\w\\-. /?%&=])?\\S$`,
  'i',
);

/** The patterns by which the app recognises URLs and links of its own. */
import { App } from '../../app/App';

const appScheme = `trovane-${(App.branchSlug || 'trovane').replace(/[^\w-]/g, '\\$&')}`;
/** "trovane://…" and the like: a link into the app itself. */
export const appSchemeRegex = new RegExp(`^(?:ixaemployeeapp|trovane|${appScheme})://`);

/** Web and e-mail addresses within a text; punctuation that ends a sentence is not part of them. */
const urlCharacters = 'A-ZÄÖÜ0-9\\-+&@#/%=~_|$?!:,.';
const webAddress = [
  '(?:(?:https?|ftp|file)://|www\\d*\\.|ftp\\.)',
  `(?:\\([${urlCharacters}]*\\)|[${urlCharacters};])*`,
  `(?:\\([${urlCharacters};]*\\)|[A-ZÄÖÜ0-9+&@#/%=~_|$;])`,
].join('');
const mailCharacters = "A-Z0-9!#$%&'*+/=?^_`{|}~\\-";
const mailAddress = [
  // Without a limit on the part before "@", a long word takes quadratic time.
  `(?=[${mailCharacters}.]{1,64}@)`,
  `[${mailCharacters}]+(?:\\.[${mailCharacters}]+)*`,
  '@(?:[A-Z0-9-]+\\.)+[A-Z0-9]{2,24}',
].join('');
export const urlDetectionRegex = new RegExp(`${webAddress}|${mailAddress}`, 'gim');

export const protocolRegex = /[a-z]{3,9}:\/\//i;
export const protocolPrefixRegex = /^[a-z]{0,9}:?\/\//i;

/** Where the hosted-video platform serves its preview pictures. */
const videoImageHosts = ['images\\.video\\.trovane\\.example', 'thumbnails\\.video\\.trovane\\.example'];
export const imageUrlRegex = new RegExp(
  `\\.(?:png|jpg|jpeg|bmp|gif)$|^https?://(?:${videoImageHosts.join('|')})/`,
  'i',
);

/** What cannot stand in an identifier. */
export const idCharsRegex = /[^a-z0-9_-]+/gi;

/** A URL with a scheme, or a path whose names are divided by single other characters. */
export const linkLikeRegex = new RegExp(
  `${protocolPrefixRegex.source}|^/(?:(?:[\\w-]+[^\\w\\n\\r\\u2028\\u2029-])+[\\w-]+|[\\w-]{3,})(?:/[\\w\\-. /?%&=])?\\S$`,
  'i',
);

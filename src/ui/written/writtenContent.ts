/**
 * The only way from stored markup to elements for what people write: one function for each kind of text. The backend
 * stores markup as it is sent, so the rules here decide what a text may contain. The result can only be shown by
 * `showWritten` and `withWritten`.
 */
import { escapeText, getMarkup, type Markup, setMarkup, withMarkup } from '~/foundation/app/markup';
import { classNames } from '../util/classNames';
import { parseInert, unwrap } from '../util/inertHtml';
import { contain, joined, limitText, separators } from '../util/text/plainText';
import { parseURLs } from '../util/text/urls';
import { type SanitizeProfile, sanitize, textAttributes } from '../util/ui/html';
import { parseInternalLink, sanitizeLinkElAttributes } from '../util/ui/links';
import { isFileType } from './fileTypes';
import { createFileLink, isSafePicture } from './pictures';
import './written.css';

declare const isWritten: unique symbol;
/** Deliberately not `Markup`, so that it cannot be shown without the limits of its element. */
export type Written = string & { readonly [isWritten]: true };

interface Rules {
  profile: SanitizeProfile;
  /** Other class names could imitate parts of the app or trigger their behaviour. */
  classes: RegExp;
  /** Written by any colleague: no widgets, blocks, buttons and ids, and only the styles of formatted text. */
  isRestricted: boolean;
  /** An outside script finds its elements by their classes, so those inside its widget are kept. */
  runsScripts?: boolean;
  /** Larger texts would block the page for seconds. */
  maxTags: number;
  /** Without the rows and cells of tables, which take far less time. */
  maxElements: number;
  /** Of all tables. A cell with spans counts as all that it covers. */
  maxCells: number;
  maxColumns: number;
  maxDepth: number;
  maxText: number;
  /**
   * Of a text with countless changes of the direction, marks or joined letters, which takes far longer. An editor also gets
   * longer ones if no single line is like this.
   */
  maxDenseText: number;
  /** Of videos that are not loaded by a click; each takes the browser several milliseconds. */
  maxPlayers: number;
}

const linkClasses = 'clickable|internal-link|link-external|mceNonEditable|user-mention(?:-self)?';
/** Also those that the app adds while it prepares a text. */
const mediaClasses =
  'attachments?|blocker|gallery-image|inner|loading|media-box|multiple|one|optimized|picture-gallery|plugin|preview|' +
  'single|size|small|table-wrap|three|title|two|type|video|vimeo|wistia|with-(?:preview|separator|size|title)|youtube';
const pageClasses =
  'column-\\d+|default-link-handling|do-not-optimize-height|editorial|external|icon|no-fullscreen-preview|special|' +
  'we-icon|ui-commons__[\\w-]+|[\\w-]+-(?:block|widget)(?:-[\\w-]+)?';

const only = (...names: string[]) => new RegExp(`^(?:${names.join('|')})$`);
const byColleagues = {
  isRestricted: true,
  maxTags: 12_000,
  maxElements: 3000,
  maxCells: 10_000,
  maxColumns: 100,
  maxDepth: 40,
  maxText: 50_000,
  maxDenseText: 0,
  maxPlayers: 30,
};

const comment: Rules = { ...byColleagues, profile: 'formatOnly', classes: only(linkClasses) };
const update: Rules = { ...byColleagues, profile: 'basic', classes: only(linkClasses, mediaClasses) };
const articleLimits = {
  maxTags: 60_000,
  maxElements: 60_000,
  maxCells: Infinity,
  maxColumns: Infinity,
  maxDepth: 200,
  maxText: 5_000_000,
  maxDenseText: Infinity,
  maxPlayers: 1000,
};
/** An editor saves what it shows, so it also gets texts that readers do not see, unless they would freeze it. */
const updateInEditor: Rules = {
  ...update,
  ...articleLimits,
  maxCells: 100_000,
  maxColumns: 400,
  maxText: 1_000_000,
  maxDenseText: 20_000,
};

const article: Rules = {
  ...articleLimits,
  profile: 'basic',
  classes: only(linkClasses, mediaClasses, pageClasses),
  isRestricted: false,
};

const page: Rules = { ...article, runsScripts: true };

/** In updates and messages, media may also have a background image, which is their preview. */
const media =
  'img, a.attachment, a.attachment *, :is(a, div).video, div.video *, div.picture-gallery, ' +
  ':is(.media-box, .picture-gallery) figure';
/** Other styles could cover the buttons next to the text. */
const textStyles =
  /^(?:(?:background-)?color|font-(?:style|weight)|list-style-type|padding-left|text-(?:align|decoration.*))$/;

function keepClasses(element: Element, { classes, runsScripts }: Rules) {
  if (runsScripts && element.matches('[data-widget-src$=".ExternalScript"] *')) return;
  const names = element.getAttribute('class')?.split(/\s+/);
  const kept = names?.filter(
    name => classes.test(name) || (isFileType(name) && element.matches('.attachment')),
  );
  if (kept?.length) element.setAttribute('class', kept.join(' '));
  else element.removeAttribute('class');
}

/** Accepts only what `cssUrl` writes: escaped characters could hide an address. */
function isSafeBackground(value: string): boolean {
  const address = /^url\("([^"\\]+)"\)$/.exec(value)?.[1];
  return !!address && isSafePicture(address);
}

function keepStyles(element: HTMLElement, isMedium: boolean) {
  const { style } = element;
  // Removing very many properties one by one takes quadratic time.
  if (style.length > 100) style.cssText = '';
  for (const name of [...style])
    if (
      // A text in place of a bullet point would have no limits.
      (!textStyles.test(name) || style.getPropertyValue(name).includes('"')) &&
      !(isMedium && name === 'background-image' && isSafeBackground(style.backgroundImage))
    )
      style.removeProperty(name);
  // A thick line covers what is next to its text. Set, not removed, so that the shorthand property is kept.
  const thickness = 'text-decoration-thickness';
  if (style.getPropertyValue(thickness)) style.setProperty(thickness, 'auto');
  if (!style.length) element.removeAttribute('style');
}

/** A table with many large spans or columns takes seconds to be laid out, and one with large gaps fills a list. */
const MAX_TABLE_SIZE = 20;
const tableSizes = ['border', 'cellpadding', 'cellspacing', 'colspan', 'rowspan'];

/** No name or description is longer. */
const MAX_LABEL = 5000;

/** Browsers turn ids and names into global variables, and the app's styles and scripts use them in selectors. */
function restrictAttributes(element: HTMLElement) {
  for (const name of tableSizes)
    if (Number.parseInt(element.getAttribute(name) ?? '', 10) > MAX_TABLE_SIZE) element.removeAttribute(name);
  const isMedium = element.matches(media);
  if (!isMedium) element.removeAttribute('height');
  if (element.hasAttribute('style')) keepStyles(element, isMedium);
  for (const name of element.getAttributeNames())
    if (/^(?:id|name|data-widget-.*)$/.test(name) || (!isMedium && name.startsWith('data-')))
      element.removeAttribute(name);
  // Some are shown: the description of a lost picture, and the label of a mention.
  for (const name of textAttributes) {
    const text = element.getAttribute(name);
    if (text) element.setAttribute(name, limitText(contain(text), MAX_LABEL));
  }
  if (isMedium) refusePictures(element);
  // Nothing starts by itself, so a player needs its buttons.
  if (element.localName === 'video') {
    element.removeAttribute('autoplay');
    element.setAttribute('controls', '');
  }
}

/** Galleries and viewers read further addresses from the data attributes, except players and file names. */
function refusePictures(element: HTMLElement) {
  const address = element.getAttribute('src') ?? element.getAttribute('data-src');
  if (address && !isSafePicture(address) && element.matches('img, figure'))
    element.replaceWith(createFileLink(address) ?? '');
  else
    for (const [name, value] of Object.entries(element.dataset))
      if (value && !/html|label/.test(name) && !isSafePicture(value)) delete element.dataset[name];
}

const isContained = (text: string) => contain(text) === text;

/** Longer ones make a table slow. */
const MAX_WORD = 200;

/** Browsers lay out every line and cell on its own, so many short words, such as Thai ones, are not one endless word. */
function getLines(root: HTMLElement): string[] {
  const walker = root.ownerDocument.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  const lines = [''];
  while (walker.nextNode()) {
    const { nodeName, nodeValue } = walker.currentNode;
    if (nodeValue) lines[lines.length - 1] += nodeValue;
    else if (separators.test(nodeName.toLowerCase())) lines.push('');
  }
  return lines;
}

function hasShortWords(text: string): boolean {
  return isContained(text) && !text.match(joined)?.some(word => word.length > MAX_WORD);
}

function containTexts(root: HTMLElement) {
  if (isContained(root.textContent)) return;
  root.normalize();
  const walker = root.ownerDocument.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const text = walker.currentNode as Text;
    text.data = contain(text.data);
  }
}

/** Links to other sites open in a new tab that cannot reach this one. */
function setTarget(link: Element, { isRestricted }: Rules) {
  const wantsTab = isRestricted || !!link.getAttribute('target');
  link.removeAttribute('target');
  link.removeAttribute('rel');
  sanitizeLinkElAttributes(link);
  const href = link.getAttribute('href');
  if (!wantsTab || !href || /^(?:#|mailto:|tel:)/i.test(href) || parseInternalLink(link)) return;
  link.setAttribute('target', '_blank');
  link.setAttribute('rel', 'noopener noreferrer');
}

/** Returns false if the content is too long, nested too deeply, or has too many players or cells. */
function restrict(root: HTMLElement, rules: Rules, keepsTargets: boolean): boolean {
  if (root.querySelectorAll('video').length > rules.maxPlayers) return false;
  const depths = new Map<Element | null, number>([[root, 0]]);
  let cells = 0;
  for (const element of root.querySelectorAll<HTMLElement>('*')) {
    const depth = (depths.get(element.parentElement) ?? 0) + 1;
    if (depth > rules.maxDepth) return false;
    depths.set(element, depth);
    keepClasses(element, rules);
    if (element.localName === 'a' && !keepsTargets) setTarget(element, rules);
    if (!rules.isRestricted) continue;
    const isBlock = element.localName.includes('-') && element.localName !== 'mention-block';
    if (isBlock || element.localName === 'button') unwrap(element);
    else restrictAttributes(element);
    // Its label replaces its content, so the limits for texts must see it.
    const label = element.localName === 'mention-block' && element.getAttribute('label');
    if (label) element.textContent = label;
    if (element instanceof HTMLTableCellElement) cells += element.colSpan * element.rowSpan;
    else if (element.localName === 'tr' && element.childElementCount > rules.maxColumns) cells = Infinity;
    if (cells > rules.maxCells) return false;
  }
  // First, as the patterns for the text take seconds for a very long one.
  if (root.textContent.length > rules.maxText) return false;
  if (rules.isRestricted) containTexts(root);
  const text = root.textContent;
  if (text.length <= rules.maxDenseText || isContained(text)) return true;
  const lines = getLines(root);
  // A long report in Hebrew or Thai must be complete in its editor.
  return rules.maxDenseText ? lines.every(isContained) : hasShortWords(lines.join(' '));
}

const hasMore = (html: string, start: string | RegExp, limit: number) =>
  html.split(start, limit + 2).length > limit + 1;
const hasTooManyTags = (html: string, { maxTags, maxElements }: Rules) =>
  hasMore(html, '<', maxTags) || hasMore(html, /<(?!\/|t[dhr][\s>])/i, maxElements);

interface Options {
  keepsTargets?: boolean;
  /** Adds what the app needs to the elements, such as placeholders of pictures. */
  prepare?: (content: HTMLElement) => void;
}

const getFallback = () => escapeText(we.i18n.get('written.not-shown'));

/** Never throws, so that one text cannot stop the list or page around it. */
function clean(
  html: string | null | undefined,
  rules: Rules,
  { keepsTargets, prepare }: Options = {},
): Markup {
  try {
    if (html && hasTooManyTags(html, rules)) return getFallback();
    const sanitized = sanitize(html, rules.profile);
    // A shortcut for most messages and comments. Entities can stand for any character.
    const isPlain = !/[<&]/.test(sanitized);
    if (isPlain && sanitized.length > rules.maxText) return getFallback();
    if (isPlain && isContained(sanitized)) return sanitized;
    const root = parseInert(sanitized);
    if (!restrict(root, rules, !!keepsTargets)) return getFallback();
    prepare?.(root);
    return getMarkup(root);
  } catch (error) {
    reportError(error);
    return getFallback();
  }
}

const write = (html: string | null | undefined, rules: Rules, prepare?: Options['prepare']) =>
  clean(html, rules, { prepare }) as string as Written;

/** Text, links and mentions. */
export const writtenComment = (html?: string | null) => write(html, comment);
/** Typed text, in which web addresses become links. */
export const writtenText = (text: string) => write(parseURLs(escapeText(text)), comment);
/** The text of a card or another preview. */
export const writtenCard = writtenComment;
/** Also pictures, galleries, videos and files. */
export const writtenUpdate = (html?: string | null, prepare?: Options['prepare']) =>
  write(html, update, prepare);
export const writtenMessage = writtenUpdate;
/** Also widgets and blocks. Only the widget manager of content pages runs their scripts. */
export const writtenArticle = (html?: string | null, prepare?: Options['prepare']) =>
  write(html, article, prepare);
/** Also the classes that outside scripts need. */
export const writtenPage = (html?: string | null, prepare?: Options['prepare']) => write(html, page, prepare);

/** An update for reading its media. */
export const cleanUpdate = (html?: string | null) => clean(html, update, { keepsTargets: true });
/** An update for its editor. */
export const editedUpdate = (html?: string | null) => clean(html, updateInEditor, { keepsTargets: true });

export function showWritten<E extends Element>(element: E, written: Written): E {
  element.classList.add('written');
  setMarkup(element, written as string as Markup);
  return element;
}

/** For components: `<p {...withWritten(text, 'class-name')} />`. */
export const withWritten = (written: Written, className?: string) => ({
  className: classNames('written', className),
  ...withMarkup(written as string as Markup),
});

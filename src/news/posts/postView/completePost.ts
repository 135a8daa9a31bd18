/** Adds the parts that a post needs after rendering: translation link, collection box and video players. */
import { getContentLang } from '~/content/getContentLang';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { logger } from '~/foundation/app/logger';
import { retryWhileShown } from '~/foundation/runtime/retryLoads';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { loadUserList } from '~/navigation/routes/postPages';
import { sanitizeLinkElAttributes } from '~/ui/util/ui/links';
import type { LegacyPostPage } from '../LegacyPostPage';
import { prefetchWhenIdle } from '../prefetchWhenIdle';
import { loadPhotoViewer, pictures } from './photos';
import type { ShownPost } from './shownPost';

/**
 * Used both to decide whether the player code is needed and to tell the handler which elements to
 * take, so the two cannot drift apart.
 */
const VIDEO = 'div.video:not(.replaced):not(.item)';
const OWN_TEXTS = 'h3, .kicker, .subtitle, .teaser, .image-caption, .content';
/**
 * A new interface part that is placed directly in the text element must be added here, or it
 * inherits the language of the post.
 */
const INTERFACE_PARTS =
  '.external, .original-id, .action-acknowledge, .translation-toggle-wrapper, .metainformation, .interactions, .post-collection';

/**
 * Expects a rendered post; without scroller, text element or post it does nothing. The translation
 * toggle and the videos finish later, and each handles the failure of its own import, so neither
 * is awaited.
 */
export function completePost(page: LegacyPostPage) {
  const { scroller, post } = page;
  const text = scroller?.querySelector<HTMLElement>('.feed-post > .content');
  if (!scroller || !text || !post) return;
  text.classList.add('rich-text');
  prepareLinks(text);
  page.bookmarkButton = scroller.querySelector('.feed-post > .actions > .action-bookmark');
  void addTranslationToggle(page, text);
  addCollection(page, text);
  // Comes after the toggle and the collection box, because it also marks their elements. The
  // toggle's wrapper is already there: `addTranslationToggle` inserts it before its first `await`.
  markLanguage(post, text);
  void prepareVideos(page);
  if (scroller.querySelector(pictures)) prefetchWhenIdle(loadPhotoViewer);
  if (App.isMobile) prefetchWhenIdle(loadUserList);
}

/** The text element also contains parts in the interface's language. */
function markLanguage({ contents }: ShownPost, text: HTMLElement) {
  const lang = getContentLang(contents);
  if (!lang) return;
  // The text element is itself one of these siblings, so everything in it inherits the post's
  // language. The loop below sets the interface parts back to the language of the document.
  const texts = text.parentElement?.querySelectorAll<HTMLElement>(`:scope > :is(${OWN_TEXTS})`) ?? [];
  for (const element of texts) element.lang = lang;
  for (const part of text.querySelectorAll<HTMLElement>(`:scope > :is(${INTERFACE_PARTS})`))
    part.lang = document.documentElement.lang;
}

/** Also marks attachments with their file type. */
function prepareLinks(text: HTMLElement) {
  for (const link of text.querySelectorAll('a')) {
    sanitizeLinkElAttributes(link);
    // Takes two to four word characters after the last dot of the path: "/files/plan.docx" gives
    // "docx", while "/files/plan" gives undefined. A query string does not matter, as `pathname`
    // excludes it.
    const [, kind] = /\.(\w{2,4})$/.exec(link.pathname) ?? [];
    if (kind && link.matches('.attachment')) link.dataset.kind = kind;
  }
}

/** Loads the toggle's code only for posts that can be translated, into a wrapper that reserves its space. */
async function addTranslationToggle(page: LegacyPostPage, text: HTMLElement) {
  const { post } = page;
  if (!linksStore.hasAction(post, 'translate') && !linksStore.hasAction(post, 'original')) return;
  const wrapper = domUtil.createEl('div', 'translation-toggle-wrapper');
  // Also serves as a mark of the latest rendering, which is compared after the import.
  page.translationEl = wrapper;
  const next = text.querySelector('.metainformation, .interactions');
  if (next) next.before(wrapper);
  else text.append(wrapper);
  try {
    const { renderTranslationToggle } = await import('./translation');
    // While the code was loading, another rendering may have put its own wrapper on the page. The
    // old one is then left alone.
    if (page.translationEl === wrapper) renderTranslationToggle(page, wrapper);
  } catch (error) {
    logger.warn('The translation of a post cannot be offered.', error);
  }
}

/** Adds the box with the other posts of the collection. */
function addCollection(page: LegacyPostPage, text: HTMLElement) {
  const { post, renderer } = page;
  const { parent, parentID } = post?.source?.collection ?? {};
  // The post must name its collection by record or by ID, and the renderer must accept the post.
  if (!post || (!parent && !parentID) || !renderer?._appliesToConditions(post)) return;
  // Stores the record that came with the post only if the cache has none, so a cached one is not
  // replaced.
  if (parent && !we.cacheMgr.getPost(parent.id)) we.cacheMgr.savePost(parent);
  // The record in the post takes precedence. Otherwise the ID is looked up without its ending:
  // "c1-public" finds "c1". If the cache has no such post, nothing is loaded and the box is left
  // out.
  const collection = parent ?? we.cacheMgr.getPost(parentID?.replace(/-public$/i, ''));
  if (!collection) return;
  const box = domUtil.createEl('div', 'post-collection short');
  const interactions = text.querySelector('.interactions');
  if (interactions) interactions.before(box);
  else text.append(box);
  page._renderCollectionSection(collection, box);
}

/** Also needed for widgets, which may add videos later. */
async function prepareVideos(page: LegacyPostPage) {
  const { content } = page;
  // One handler serves the page's content, so later posts need no second one.
  if (page.videoHandler || !content?.querySelector(`${VIDEO}, [data-widget-src]`)) return;
  try {
    const { default: VideoElementHandler } = await import('~/ui/media/video/VideoElementHandler');
    // The content may have been replaced during the import, or a parallel call may have set a
    // handler; `??=` keeps that one.
    if (page.content === content) page.videoHandler ??= new VideoElementHandler(content, VIDEO);
  } catch (error) {
    logger.warn('The videos of a post cannot be played.', error);
    // The content is checked again at the retry, so that a replaced page does not load the player.
    retryWhileShown(content, () => page.content === content && prepareVideos(page));
  }
}

/** Remembers from where a post is opened, for the usage statistics. */
export enum PostReferrer {
  ARCHIVE = 'archive',
  BOOKMARKS = 'bookmark',
  COMMENTS = 'comments',
  CONTENT_WIDGET = 'contentWidget',
  DEFAULT = 'initial',
  FEED = 'feed',
  FEED_WIDGET = 'feedWidget',
  NC = 'notificationCenter',
  POST = 'post',
  PROFILE = 'profile',
  RELATED = 'post-related',
  SEARCH = 'search',
  STAGE_WIDGET = 'stageWidget',
  VIDEO = 'videoPreview',
}

/** The first selector that matches an ancestor of the clicked element decides, even if another one is closer. */
const containers: [selector: string, referrer: PostReferrer][] = [
  ['.news-feed-wrapper', PostReferrer.FEED_WIDGET],
  ['.news-stage-wrapper', PostReferrer.STAGE_WIDGET],
  ['.content-widget-wrapper', PostReferrer.CONTENT_WIDGET],
  ['.news-feed', PostReferrer.FEED],
  ['.notifications__inbox', PostReferrer.NC],
  ['.page.searchResult, .page.search-results, .search-entries-container', PostReferrer.SEARCH],
  ['.page.bookmarks', PostReferrer.BOOKMARKS],
  ['.profile-comments', PostReferrer.PROFILE],
  ['.comment', PostReferrer.COMMENTS],
];

let current: string = PostReferrer.DEFAULT;

export const postReferrerMgr = {
  get postReferrer(): string {
    return current || PostReferrer.DEFAULT;
  },

  /** By default the id of the current page. */
  setPostReferrer(value?: string) {
    current = value || globalThis.NavigationMgr?.getPage()?.id || PostReferrer.DEFAULT;
  },

  derivePostReferrerFromEvent(event: { target?: EventTarget | null }) {
    const { target } = event;
    if (!(target instanceof Element)) return;
    postReferrerMgr.setPostReferrer(containers.find(([selector]) => target.closest(selector))?.[1]);
  },

  resetPostReferrer() {
    current = PostReferrer.DEFAULT;
  },
};

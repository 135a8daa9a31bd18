/**
 * A feed that starts with a given first page and loads further pages through their "next" links. To reload, the owner
 * calls `refresh` with a new first page. All posts are saved in the store, from which the cards render.
 */
import { Component, createRef } from 'react';
import { flushSync } from 'react-dom';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { linksStore } from '~/foundation/server/links/LinksStore';
import type { EntityList, Id } from '~/foundation/server/records';
import { updatePosts } from '~/foundation/state/store/posts';
import { store } from '~/foundation/state/store/store';
import { AppProviders } from '~/ui/AppProviders';
import { keepPlace } from '~/ui/util/keepPlace';
import { defaultOnError } from '~/ui/util/ui/feedback';
import {
  defaultFeedListOptions,
  type FeedListOptions,
  FeedListOptionsContext,
} from '../cards/FeedListOptionsContext';
import { type FeedRow, getPosts, isChannel } from '../queries/cachePosts';
import { keepOwnLikes } from '../social/ownLikes';
import { getFeedScope } from './feedScope';
import { findPageEnd, getRowKeys } from './findPageEnd';
import { isStillListed } from './isStillListed';
import { VirtualRows } from './list/VirtualRows';
import { PlainNewsFeedList } from './PlainNewsFeedList';

export type FeedListPage = Partial<Pick<EntityList<FeedRow>, 'data' | 'total' | 'links'>>;

export interface NewsFeedListProps extends FeedListPage {
  scrollEl?: HTMLElement | Window | null;
  options?: Partial<FeedListOptions>;
  /** Row heights for a list that is restored. Its posts are already in the store, possibly in newer versions. */
  restoredHeights?: Map<Id, number>;
}

interface State extends FeedListPage {
  data: FeedRow[];
}

const toState = ({ data, total, links }: FeedListPage): State => ({ data: data ?? [], total, links });

const withoutGonePosts = <Row extends FeedRow>(rows: Row[]): Row[] =>
  rows.flatMap(row => {
    if (!isChannel(row)) return isStillListed(row.id) ? [row] : [];
    const { articles } = row;
    return [articles ? { ...row, articles: { ...articles, data: withoutGonePosts(articles.data) } } : row];
  });

/** The next page begins earlier by the number of rows that have left the list. Repeated rows are shown once. */
function moveNextPage(links: FeedListPage['links'], goneRows: number): FeedListPage['links'] {
  const next = links?.next;
  if (!next || goneRows <= 0) return links;
  const url = new URL(next.href, location.href);
  const offset = Number(url.searchParams.get('offset'));
  if (!offset) return links;
  url.searchParams.set('offset', String(Math.max(0, offset - goneRows)));
  return { ...links, next: { ...next, href: url.href } };
}

/** Leaves out the posts that were deleted or unpublished here after they had been loaded. */
export function dropGonePosts({ data = [], links }: FeedListPage): FeedListPage {
  const rows = withoutGonePosts(data);
  return { data: rows, links: moveNextPage(links, data.length - rows.length) };
}

/** The rows loaded by scrolling stay below a reloaded first page, if the two still connect. */
function keepFurtherPages(page: State, loaded: State): State {
  const ids = new Set(page.data.map(({ id }) => id));
  const last = findPageEnd(getRowKeys(page.data), getRowKeys(loaded.data));
  const further = loaded.data.slice(last + 1).filter(({ id }) => !ids.has(id));
  const rest = last < 0 || !linksStore.hasAction(page, 'next') ? [] : withoutGonePosts(further);
  if (!rest.length) return page;
  const goneRows = loaded.data.length - rest.length - loaded.data.filter(({ id }) => ids.has(id)).length;
  return { ...page, data: [...page.data, ...rest], links: moveNextPage(loaded.links, goneRows) };
}

export class NewsFeedList extends Component<NewsFeedListProps, State> {
  override state = toState(this.props);
  readonly rowHeights = this.props.restoredHeights ?? new Map<Id, number>();
  private readonly options = { ...defaultFeedListOptions, ...this.props.options };
  /** Replaced by `refresh`; responses compare it to detect that they belong to the previous list. */
  private listToken = {};
  private pendingLoad?: Promise<boolean>;
  private scope = getFeedScope();
  private readonly element = createRef<HTMLDivElement>();

  override componentDidMount() {
    if (!this.props.restoredHeights) this.cachePosts(this.state.data);
  }

  override componentWillUnmount() {
    this.listToken = {};
  }

  /** `requested` is the time at which the page was requested. */
  refresh(page: FeedListPage, requested?: number) {
    this.listToken = {};
    this.pendingLoad = undefined;
    this.cachePosts(page.data ?? [], requested);
    const scope = getFeedScope();
    const isSameScope = scope === this.scope;
    this.scope = scope;
    const getState = (loaded: State) =>
      isSameScope ? keepFurtherPages(toState(page), loaded) : toState(page);
    const update = () => flushSync(() => this.setState(getState));
    if (this.element.current) keepPlace(this.element.current, update);
    else update();
  }

  hasMore(): boolean {
    return linksStore.hasAction(this.state, 'next');
  }

  isLoaded(index: number): boolean {
    return !!this.state.data[index];
  }

  cachePosts(rows: FeedRow[], requested?: number) {
    store.dispatch(updatePosts(getPosts(rows).map(post => keepOwnLikes(post, requested))));
  }

  /** Resolves to whether there are more pages. Rejects if the request fails. */
  readonly loadMore = (): Promise<boolean> => {
    if (!this.hasMore()) return Promise.resolve(false);
    this.pendingLoad ??= this.loadNextPage();
    return this.pendingLoad;
  };

  private async loadNextPage(): Promise<boolean> {
    const { listToken } = this;
    try {
      const page = await linksStore.performActionPromise<FeedListPage | null>(this.state, 'next');
      if (listToken === this.listToken) await this.append(page ?? {});
    } catch (error) {
      if (listToken === this.listToken) {
        defaultOnError(error as object);
        return Promise.reject(this.hasMore());
      }
    } finally {
      if (listToken === this.listToken) this.pendingLoad = undefined;
    }
    return this.hasMore();
  }

  private append({ data, links }: FeedListPage) {
    this.cachePosts(data ?? []);
    return new Promise<void>(resolve =>
      this.setState(state => ({ data: [...state.data, ...(data ?? [])], links }), resolve),
    );
  }

  override render() {
    const { scrollEl } = this.props;
    const { data, total = data.length } = this.state;
    const list = {
      data,
      total,
      scrollEl: scrollEl instanceof HTMLElement ? scrollEl : undefined,
      loadMore: this.loadMore,
      hasMore: this.hasMore(),
    };
    return (
      <AppProviders>
        <FeedListOptionsContext value={this.options}>
          <div ref={this.element} className="news-feed scroller">
            {FlagMgr.has(FeatureFlag.NEWS_FEED_PLAIN_RENDERER) ? (
              <PlainNewsFeedList {...list} />
            ) : (
              <VirtualRows {...list} rowHeights={this.rowHeights} />
            )}
          </div>
        </FeedListOptionsContext>
      </AppProviders>
    );
  }
}

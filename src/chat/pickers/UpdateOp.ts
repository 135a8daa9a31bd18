/** The search for one term: it queries all sources at once, and keeps their paging state. */
import { Deferred } from '~/foundation/app/Deferred';
import type { ApiError } from '~/foundation/server/api/ApiError';
import { linksStore } from '~/foundation/server/links/LinksStore';
import { copy } from '~/ui/util/common';
import {
  buildItems,
  findSource,
  type MemberItem,
  type MemberPage,
  type QueryOptions,
  type SelectionMap,
  type SourceOptions,
  type SourceState,
} from './memberSources';

const PAGE_SIZE = 10;

export class UpdateOp {
  deferred = new Deferred<MemberItem[], Error>();
  results: SelectionMap = {};
  readonly resultsMeta: Record<string, SourceState> = {};
  /** The failure of a source during the last load. */
  error?: ApiError;
  private readonly queryOpts: Record<string, QueryOptions>;
  private calls: object[] = [];

  /** `types` is shared with the picker: a source that is removed here is not used in later searches either. */
  constructor(
    readonly searchTerm: string,
    private readonly types: string[],
    private readonly options: SourceOptions,
  ) {
    this.queryOpts = copy(options.queryOpts ?? {});
    this.load([...types], false);
  }

  get hasMore() {
    return Object.values(this.resultsMeta).some(state => state.hasMore);
  }

  isRunning() {
    return this.deferred.state() === 'pending';
  }

  /** Scrolling only loads further pages of the last source, so all others must be complete. */
  hasMoreEndlessScroll() {
    const more = this.types.map(type => this.resultsMeta[type]?.hasMore);
    return more.pop() !== false && !more.includes(true);
  }

  loadNext(lastOnly = false) {
    if (this.isRunning()) throw new Error('The operation is still running. Loading next is not allowed atm.');
    this.deferred = new Deferred();
    this.load(this.types.slice(lastOnly ? -1 : 0), true);
    return this.deferred;
  }

  cancel() {
    if (!this.isRunning()) return;
    this.deferred.reject(new Error('canceled'));
    for (const call of this.calls) we.api.abortCall(call);
  }

  private load(types: string[], isNextPage: boolean) {
    const { deferred } = this;
    this.results = {};
    this.calls = [];
    this.error = undefined;
    Deferred.when(...types.map(type => this.fetch(type, isNextPage))).done(() => {
      if (this.isRunning()) deferred.resolve(buildItems(this.types, this.results, this.options));
    });
  }

  /** Also resolves after a failure. The offset only advances with a response, so a failed page is requested again. */
  private fetch(type: string, isNextPage: boolean) {
    const { limit = PAGE_SIZE, offset = 0, ...rest } = this.queryOpts[type] ?? {};
    const query = { ...rest, limit, offset: isNextPage ? offset + limit : offset };
    const call = findSource(type, this.options)?.fetch(this.searchTerm, query, this.resultsMeta[type] ?? {});
    if (!call) return undefined;
    const settled = new Deferred<void>();
    this.calls.push(call);
    call
      .done(page => page && this.takePage(type, query, page))
      .fail(error => this.isRunning() && this.takeFailure(type, error))
      .always(() => settled.resolve());
    return settled;
  }

  private takePage(type: string, query: QueryOptions, page: MemberPage) {
    const { total = 0, offset, limit, data = [] } = page;
    const endsEarly = offset !== undefined && limit !== undefined && total > offset + limit;
    const nextLink = linksStore.getAction(page, 'next');
    this.queryOpts[type] = { ...query, offset: offset ?? query.offset, limit: limit ?? query.limit };
    this.results[type] = data;
    this.resultsMeta[type] = { hasMore: !!nextLink || endsEarly, nextLink };
  }

  private takeFailure(type: string, error: ApiError) {
    this.error = error;
    if (type === 'users_inactive') this.types.splice(this.types.indexOf(type), 1);
  }
}

/** Mounts the content of the current generation's feed and archive pages: the list of cards or an error. */
import { createRef } from 'react';
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { returnToPlace } from '~/navigation/returnToPlace';
import { BaseProviders } from '~/ui/BaseProviders';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { StyledWrapper } from '../cards/cardStyles';
import { getFeedScope } from '../feed/feedScope';
import { dropGonePosts, type FeedListPage, NewsFeedList, type NewsFeedListProps } from '../feed/NewsFeedList';
import '../feed/renderer/feed.css';

/**
 * On desktops a post replaces the list it was opened from. Keeping the last list lets Back restore all its loaded
 * pages.
 */
let lastList: { key: string; scope: string; props: NewsFeedListProps } | undefined;

export class MountedFeed {
  readonly element = domUtil.createEl('div', 'scroller feed-styling');
  private readonly listWrapper = domUtil.createEl('div');
  private readonly notFoundWrapper = domUtil.createEl('div');
  private readonly list = createRef<NewsFeedList>();
  /** When its page last requested the posts. */
  requested?: number;
  /** Identifies the list's content. */
  private key = '';

  constructor(private readonly content: HTMLElement) {
    content.append(this.element);
  }

  get isMounted(): boolean {
    return !!this.list.current;
  }

  render(key: string, props: FeedListPage | NewsFeedListProps) {
    this.key = key;
    remove(this.notFoundWrapper);
    if (this.list.current) return this.list.current.refresh(props, this.requested);
    this.element.append(this.listWrapper);
    mount(
      this.listWrapper,
      <NewsFeedList {...props} ref={this.list} scrollEl={App.isMobile ? this.content : window} />,
    );
  }

  /** Restores the previous list if the user has gone back to it from one of its posts. Returns whether it did. */
  restore(key: string): boolean {
    if (lastList?.key !== key || lastList.scope !== getFeedScope() || !returnToPlace.isReturning())
      return false;
    const { props } = lastList;
    this.render(key, { ...props, ...dropGonePosts(props) });
    return true;
  }

  showError(onReload: () => unknown) {
    const reload = () => {
      remove(this.notFoundWrapper);
      onReload();
    };
    this.element.prepend(this.notFoundWrapper);
    mount(
      this.notFoundWrapper,
      <BaseProviders>
        <StyledWrapper>
          <NotFoundDetail onReloadClick={reload} />
        </StyledWrapper>
      </BaseProviders>,
    );
  }

  empty() {
    const list = this.list.current;
    if (list && !App.isMobile)
      lastList = {
        key: this.key,
        scope: getFeedScope(),
        props: { ...list.state, restoredHeights: list.rowHeights },
      };
    remove(this.listWrapper);
    remove(this.notFoundWrapper);
  }
}

function remove(wrapper: HTMLElement) {
  unmount(wrapper);
  wrapper.remove();
}

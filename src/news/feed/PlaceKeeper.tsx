/** Keeps the user's place in the list that it contains when the list is loaded again. */
import { Component, createRef, type ReactNode, type RefObject } from 'react';
import { rememberPlace } from '~/ui/util/keepPlace';
import { watchRows } from '~/ui/util/watchRows';

interface PlaceKeeperProps {
  /** The place is kept when they change. */
  pages: unknown;
  /** Set while the app reloads the list by itself: somebody may be about to press a card. */
  isUnasked: RefObject<boolean>;
  children: ReactNode;
}

export class PlaceKeeper extends Component<PlaceKeeperProps> {
  private readonly element = createRef<HTMLDivElement>();

  override getSnapshotBeforeUpdate({ pages }: PlaceKeeperProps) {
    const list = this.element.current;
    if (!list || pages === this.props.pages) return null;
    const { isUnasked } = this.props;
    const afterMove = isUnasked.current ? watchRows(list, 'data-post-id') : undefined;
    isUnasked.current = false;
    const restore = rememberPlace(list);
    return () => {
      restore();
      afterMove?.();
    };
  }

  override componentDidUpdate(_props: unknown, _state: unknown, finish: (() => void) | null) {
    finish?.();
  }

  override render() {
    return (
      <div ref={this.element} className="news-feed feed-styling">
        {this.props.children}
      </div>
    );
  }
}

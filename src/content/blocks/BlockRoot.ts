/**
 * The component root inside one block element. It loads the block's view and renders in a microtask, never inside
 * another component's commit; until then the element keeps its stored markup.
 */
import type { ReactNode } from 'react';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { ContentBlockUtil } from './ContentBlockUtil';
import { trackRendering } from './pendingBlocks';

/** The components that surround every block's view. */
export type BlockKit = typeof import('./blockKit');

/** Hides the stored markup, which still reserves the block's space. */
const LOADING = 'block-loading';
/** Class of the surrounding widget, with which the style sheet hides the content after it. */
const WRAPS_LOADING = 'wraps-loading-block';

export class BlockRoot<View> {
  private loaded?: [View, BlockKit];
  private isMounted = false;
  /** Replaced by each render and by `unmount`, so that a stale render is skipped. */
  private renderToken = {};

  constructor(
    private readonly element: HTMLElement,
    private readonly loadView: () => Promise<View>,
    private readonly renderView: (view: View, kit: BlockKit) => ReactNode,
  ) {}

  readonly render = () => {
    this.renderToken = {};
    trackRendering(this.element, this.loadAndMount(this.renderToken));
  };

  async load(): Promise<[View, BlockKit]> {
    return (
      this.loaded ?? Promise.all([this.loadView(), import(/* webpackChunkName: 'blocks' */ './blockKit')])
    );
  }

  /** Returns whether the view was mounted. */
  unmount(): boolean {
    const wasMounted = this.isMounted;
    this.renderToken = {};
    this.isMounted = false;
    this.stopWaiting();
    if (wasMounted) this.loaded?.[1].safeUnmount(this.element);
    return wasMounted;
  }

  private async loadAndMount(token: object) {
    const { element } = this;
    const isInEditor = ContentBlockUtil.isInEditor(element);
    if (isInEditor) ContentBlockUtil.updateRenderingCounter(element, 1);
    else if (!this.isMounted) this.markLoading(true);
    try {
      const [view, kit] = await this.load();
      this.loaded = [view, kit];
      if (token !== this.renderToken) return;
      this.stopWaiting();
      kit.mount(element, this.renderView(view, kit));
      this.isMounted = true;
    } catch (error) {
      if (token !== this.renderToken) return;
      // Shows the stored markup until the connection is back.
      this.stopWaiting();
      window.addEventListener('online', this.render);
      reportLoadFailure(error);
    } finally {
      if (isInEditor) {
        ContentBlockUtil.updateRenderingCounter(element, -1);
        ContentBlockUtil.addEditorUndo(element);
      }
    }
  }

  private stopWaiting() {
    window.removeEventListener('online', this.render);
    this.markLoading(false);
  }

  private markLoading(isLoading: boolean) {
    const { element } = this;
    element.classList.toggle(LOADING, isLoading);
    if (element.matches('.content-widget')) element.parentElement?.classList.toggle(WRAPS_LOADING, isLoading);
  }
}

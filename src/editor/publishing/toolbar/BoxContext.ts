/** Context that the toolbar passes to its boxes. */
import type { ReactNode } from 'react';
import type { ToolbarHost } from './ToolbarHost';
import type { ToolbarPost } from './ToolbarPost';
import type { ToolbarState } from './ToolbarState';

export type ToolbarProperty =
  | 'campaign'
  | 'scheduling'
  | 'push'
  | 'submit'
  | 'comments'
  | 'likes'
  | 'acknowledge'
  | 'share'
  | 'highlight'
  | 'statistics';

export interface BoxContext {
  readonly root: HTMLElement;
  readonly post: ToolbarPost;
  readonly host: ToolbarHost;
  readonly settings: ToolbarState;
  /** Choices that replace those of the post. */
  readonly earlier?: ToolbarState;
  readonly isClient: boolean;
  /** Aborted when the toolbar is cleared. */
  readonly signal: AbortSignal;
  /** Mounts a component, which is unmounted with the toolbar. */
  mount(container: HTMLElement, content: ReactNode): void;
  addProperty(name: ToolbarProperty): void;
  onError(error: unknown): void;
}

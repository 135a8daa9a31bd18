/** The page that hosts the toolbar. Only the administration mode calls it; every operation is optional. */
import type { PostSettings } from './PostSettings';
import type { ToolbarPost } from './ToolbarPost';

export interface ImportedContents {
  title?: string;
  teaser?: string;
  content?: string;
}

export interface ToolbarHost {
  /** Resolves with a falsy value when nothing was saved. */
  save?(trigger: { target?: HTMLElement }, settings?: PostSettings): unknown;
  hasChanged?(): boolean;
  /** The post's fields as they would be saved now. */
  getSaveData?(trigger: null, settings: Partial<PostSettings> & { withFullContents: true }): ToolbarPost;
  getLatestData?(): PromiseLike<ToolbarPost | undefined> | ToolbarPost | undefined;
  _showPushOptions?(resend: boolean): unknown;
  /** The page's content form. */
  editor?: { updateContents(contents: ImportedContents): unknown } | null;
}

/** The page that contains the toolbar. Its members are optional and used only in the administration. */
import type { PostSettings } from './PostSettings';
import type { ToolbarPost } from './ToolbarPost';

export interface ImportedContents {
  title?: string;
  teaser?: string;
  content?: string;
}

export interface ToolbarHost {
  /** Resolves to a falsy value if nothing was saved. */
  save?(trigger: { target?: HTMLElement }, settings?: PostSettings): unknown;
  hasChanged?(): boolean;
  /** Returns the post's fields as they would currently be saved. */
  getSaveData?(trigger: null, settings: Partial<PostSettings> & { withFullContents: true }): ToolbarPost;
  getLatestData?(): PromiseLike<ToolbarPost | undefined> | ToolbarPost | undefined;
  _showPushOptions?(resend: boolean): unknown;
  /** The page's content form. */
  editor?: { updateContents(contents: ImportedContents): unknown } | null;
}

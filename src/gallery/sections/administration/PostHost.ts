/** A minimal host for the toolbar in administration mode. */

import type { PostSettings } from '~/editor/publishing/toolbar/PostSettings';
import { Toolbar } from '~/editor/publishing/toolbar/Toolbar';
import type { ImportedContents, ToolbarHost } from '~/editor/publishing/toolbar/ToolbarHost';
import { markup } from '~/foundation/app/markup';
import type { ApiError } from '~/foundation/server/api/ApiError';
import type { Channel, Post } from '~/foundation/server/records';
import { NewsApi } from '~/foundation/server/rest/NewsApi';
import { defaultOnError, setBtnLoading } from '~/ui/util/ui/feedback';
import { Growl } from '~/ui/widgets/growl/Growl';

const LOCALE = 'en_US';

interface PostHostOptions {
  channel: Channel;
  post?: Post;
  onContents(contents: ImportedContents): void;
  onSaved(post: Post): void;
}

export class PostHost implements ToolbarHost {
  readonly toolbar = new Toolbar();
  /**
   * Holds only the fields edited since this host was created and stays undefined until the first
   * edit, which `hasChanged` relies on.
   */
  private changes?: ImportedContents;

  readonly editor = {
    updateContents: (contents: ImportedContents) => {
      // Updates may be partial. After `{ title: 'A' }` and then `{ teaser: 'B' }` both are kept,
      // and a later title replaces the earlier one.
      this.changes = { ...this.changes, ...contents };
      this.options.onContents(this.contents);
    },
  };

  constructor(private readonly options: PostHostOptions) {}

  get contents(): ImportedContents {
    // Edits come last and so win over the stored text. A new post has no stored text, which leaves
    // the edits alone or an empty object.
    return { ...this.options.post?.contents[LOCALE], ...this.changes };
  }

  render(target: HTMLElement) {
    // The toolbar only reads `we.component` in `getWidget`.
    const { component } = we;
    // The value is global, so it is changed for this one call and put back right after it.
    we.component = 'admin';
    target.append(this.toolbar.getWidget());
    we.component = component;
    // For a new post the spread adds nothing and the toolbar receives the channel alone.
    this.toolbar.update({ ...this.options.post, channel: this.options.channel }, this);
  }

  hasChanged = () => !!this.changes || this.toolbar.hasChanged();

  /**
   * Gives undefined instead of a promise while the post has not been created.
   */
  getLatestData = () => this.options.post && we.api.getArticle(this.options.post.id);

  getSaveData(_trigger: null, { push, publish, unpublish, sharingURL, ...settings }: Partial<PostSettings>) {
    // Other languages are passed through unchanged and only the edited one is replaced. The
    // publishing fields have been taken out of `settings` by the destructuring above.
    return { ...settings, contents: { ...this.options.post?.contents, [LOCALE]: this.contents } };
  }

  /** The publishing dates are only saved if `target` is given, which is the submit button. */
  async save({ target }: { target?: HTMLElement }, settings?: PostSettings) {
    const { channel, post, onSaved } = this.options;
    // Nothing is sent without settings or while a required input is missing. The caller gets the
    // same `false` as after a failed request.
    if (!settings || !this.toolbar.checkRequiredInputs()) return false;
    // Split off because the request carries it under another name, `notificationChannels`, and
    // only when the submit button publishes.
    const { push = '', ...changed } = this.toolbar.getUpdatedSettings(true) ?? {};
    // Sends the edited fields, not the full text. A new post starts with the title "Untitled",
    // which a typed title overrides because the changes are spread after it.
    const request = {
      ...changed,
      contents: { [LOCALE]: { ...(!post && { title: 'Untitled' }), ...this.changes } },
      ...(target && { published: settings.publish, unpublished: settings.unpublish }),
      ...(target && settings.publish && { notificationChannels: push }),
    };
    setBtnLoading(target, true, null, true);
    try {
      // `onSaved` runs inside the `try`, so an error thrown there is also shown by the toolbar and
      // makes the result `false`.
      onSaved(
        await (post ? we.api.updateArticle(post.id, request) : we.api.createArticle(channel.id, request)),
      );
      return true;
    } catch (error) {
      this.toolbar._onError(error as ApiError);
      return false;
    } finally {
      setBtnLoading(target, false);
    }
  }

  _showPushOptions() {
    const { post } = this.options;
    // Notifications refer to a stored post by its ID, so a new one has nothing to resend.
    if (!post) return;
    new NewsApi()
      .createResendNotification(post.id, { notificationChannels: ['push'] })
      .then(() => new Growl(markup`Readers have been notified.`, { type: 'success' }), defaultOnError);
  }
}

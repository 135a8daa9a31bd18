/** The options box of the toolbar: comments, likes, acknowledgement, sharing and highlighting of a post. */
import { classNames } from '~/ui/util/classNames';
import type { BoxContext, ToolbarProperty } from './BoxContext';
import { appendBox, appendRow, appendSwitch, createHelpMarker } from './elements';
import { SharingRow } from './SharingRow';
import { type SwitchOption, switchOptions } from './ToolbarState';

/**
 * Builds one row per interaction that the post allows and records each choice in the toolbar's
 * shared settings, from which the values to save are later read. Four of the options are plain
 * switches and go through one common method; sharing has its own class because it also offers a
 * choice of links. The post's allowed fields must be resolved before the box is checked or
 * constructed, as both read them directly.
 */
interface OptionRow {
  className: string;
  property: ToolbarProperty;
  title: string;
  description: string;
}

export class OptionsBox {
  sharing?: SharingRow;
  private readonly body: HTMLElement;

  /**
   * Sharing is tested separately from the table of switch options. The toolbar asks this first, so
   * that no empty box is created.
   */
  static isNeeded = ({ post }: BoxContext) =>
    !!post.sharingAllowed || Object.values(switchOptions).some(({ allowed }) => post[allowed]);

  constructor(private readonly context: BoxContext) {
    const { post, isClient } = context;
    const title = we.i18n.get('editor.toolbar.options.title');
    this.body = appendBox(context, classNames('options', isClient && 'ma-list'), title);
    // The order of these calls is the order of the rows on the page and of the registered
    // properties.
    if (post.commentingAllowed) this._renderCommentSettings();
    if (post.likingAllowed) this._renderLikeSettings();
    if (post.acknowledgingAllowed) this._renderAcknowledgeSettings();
    if (post.sharingAllowed) this._renderShareSettings();
    if (post.highlightingAllowed) this._renderHighlightSettings();
  }

  private _renderCommentSettings() {
    this.renderRow('comments', {
      className: 'comments',
      property: 'comments',
      title: we.i18n.get('editor.toolbar.comments.title'),
      description: we.i18n.get('editor.toolbar.comments.description'),
    });
  }

  private _renderLikeSettings() {
    this.renderRow('likes', {
      className: 'likes',
      property: 'likes',
      title: we.i18n.get('editor.toolbar.likes.title'),
      description: we.i18n.get('editor.toolbar.likes.description'),
    });
  }

  private _renderAcknowledgeSettings() {
    this.renderRow('acknowledgement', {
      className: 'acknowledge',
      property: 'acknowledge',
      title: we.i18n.get('editor.toolbar.acknowledgement.title'),
      description: we.i18n.get('editor.toolbar.acknowledgement.description'),
    });
  }

  private _renderShareSettings() {
    this.sharing = new SharingRow(this.context, this.body);
    this.context.addProperty('share');
  }

  private _renderHighlightSettings() {
    this.renderRow('highlighting', {
      className: 'highlighting',
      property: 'highlight',
      title: we.i18n.get('editor.toolbar.highlighting.title'),
      description: we.i18n.get('editor.toolbar.highlighting.description'),
    });
  }

  private renderRow(option: SwitchOption, { className, property, title, description }: OptionRow) {
    const { context } = this;
    // An earlier choice wins over the post: with a stored value of false and an earlier enabled of
    // true, the switch starts on. Without an earlier choice the spread adds nothing. The result is
    // a new object, so toggling leaves the earlier one untouched.
    const state = { enabled: !!context.post[switchOptions[option].field], ...context.earlier?.[option] };
    // The settings hold the very object that onToggle changes. Storing a copy would lose later
    // toggles.
    context.settings[option] = state;
    appendSwitch(context, appendRow(context, this.body, className), {
      title,
      description,
      status: state.enabled,
      help: context.isClient ? undefined : createHelpMarker(description),
      onToggle: enabled => {
        state.enabled = enabled;
      },
    });
    // In the app, the toolbar removes the whole group if no property was registered, so a rendered
    // row has to be registered.
    context.addProperty(property);
  }
}

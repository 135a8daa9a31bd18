/** The sharing option of a post: a switch, and the link that readers share. */
import { domUtil } from '~/foundation/app/domUtil';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { highlight } from '~/ui/util/ui/feedback';
import { getShareURL } from '~/ui/util/ui/links';
import type { BoxContext } from './BoxContext';
import { appendBlock, appendRow, appendSwitch, createHelpMarker, setVisible } from './elements';
import { isShareURL } from './reports';
import type { ShareType, SharingState } from './ToolbarState';

/**
 * Keeps the sharing choice in one state object, which is also placed in the toolbar's settings, so
 * changes by the user are visible there at once. On construction the initial type is derived from
 * an earlier choice or from the stored link, and up to three radio options are rendered. Later
 * clicks and typing all go through chooseType, which swaps the link in the state when the type
 * changes. The toolbar checks the link before saving and calls showInvalid if it is unusable.
 */
interface ShareOption {
  container: HTMLElement;
  input: HTMLInputElement;
}

const getLabels = (): Record<ShareType, string> => ({
  source: we.i18n.get('editor.toolbar.sharing.source'),
  direct: we.i18n.get('editor.toolbar.sharing.direct'),
  url: we.i18n.get('editor.toolbar.sharing.url'),
});

export class SharingRow {
  readonly shareOptions: ShareOption[] = [];
  readonly shareURLinput = domUtil.createEl('input', 'light share-url', null, {
    type: 'text',
    inputmode: 'url',
    autocapitalize: 'off',
    spellcheck: false,
    placeholder: we.i18n.get('editor.toolbar.sharing.url.placeholder'),
    'aria-label': getLabels().url,
  });
  private readonly state: SharingState;

  constructor(
    private readonly context: BoxContext,
    body: HTMLElement,
  ) {
    const { post, isClient } = context;
    // The defaults apply separately to each value and only if it is undefined, so an earlier empty
    // link is kept instead of falling back to the post's.
    const { enabled = !!post.sharingEnabled, url = post.sharingURLs?.default ?? '' } =
      context.earlier?.sharing ?? {};
    // The type stays empty until renderChoices has selected an option, which uses the empty value
    // to see whether one is still needed.
    this.state = { enabled, type: '', url };
    context.settings.sharing = this.state;

    const row = appendRow(context, body, 'sharing');
    const title = we.i18n.get('editor.toolbar.sharing.title');
    const description = we.i18n.get('editor.toolbar.sharing.description');
    appendSwitch(context, row, {
      title,
      description,
      status: this.state.enabled,
      help: isClient ? undefined : createHelpMarker(description),
      onToggle: enabled => {
        this.state.enabled = enabled;
        // choices is declared further down, so this callback must not run before the constructor
        // has got there.
        setVisible(choices, enabled);
      },
    });
    const choices = appendBlock(isClient ? body : row, classNames('additional', isClient && 'item'));
    choices.setAttribute('role', 'group');
    choices.setAttribute('aria-label', title);
    this.renderChoices(choices);
    setVisible(choices, this.state.enabled);
  }

  /** Marks the URL field as invalid and focuses it. */
  showInvalid() {
    this.shareURLinput.ariaInvalid = 'true';
    this.shareURLinput.focus();
    highlight(this.shareURLinput);
  }

  private renderChoices(choices: HTMLElement) {
    const { id, source, channel } = this.context.post;
    const stored = this.state.url;
    // Drops the last letter of the content type: articles becomes article, so a stored link
    // containing article/p1 counts as the direct link of post p1.
    const route = channel?.contentType?.slice(0, -1);
    const chosen = this.context.earlier?.sharing?.type;
    const isDirectLike = chosen ? chosen === 'direct' : !stored || !id || stored.includes(`${route}/${id}`);
    const isStoredSource = stored ? stored === source?.externalLink : !!source?.externalLink;
    const isSourceLike = chosen ? chosen === 'source' : isStoredSource;

    // The order decides, because a selected option sets the type at once. Source comes first,
    // direct is selected only if the type is still empty, and the URL option takes whatever is
    // left. An imported link without a feed gets no source option and can therefore still end up
    // as direct.
    if (source?.type === 'feed') this._renderSharingOption('source', choices, isSourceLike);
    if (channel?.visibleInPublicArea)
      this._renderSharingOption('direct', choices, isDirectLike && !this.state.type);
    const isOwnURL = !this.state.type;
    this._renderSharingOption('url', choices, isOwnURL, isOwnURL ? stored : '');
  }

  private _renderSharingOption(type: ShareType, parent: HTMLElement, isSelected: boolean, url = '') {
    const container = appendBlock(parent, `share-option type-${type}`);
    const label = createTextEl('label', '', getLabels()[type]);
    const input = domUtil.createEl('input', null, null, {
      type: 'radio',
      name: 'sharing-radio',
      'data-type': type,
    });
    label.prepend(input);
    container.append(label);
    input.checked = isSelected;
    // Set without chooseType, so that merely rendering keeps the stored link in the state.
    if (isSelected) this.state.type = type;

    // A click on the label also triggers one on its radio button, and both bubble to the
    // container. Selecting the same type twice must therefore be harmless.
    const select = () => {
      input.checked = true;
      this.chooseType(type);
    };
    container.addEventListener('click', select);
    if (type === 'url') this.renderURLField(container, url, select);
    const option = { container, input };
    this.shareOptions.push(option);
    return option;
  }

  private renderURLField(container: HTMLElement, url: string, select: () => void) {
    const field = this.shareURLinput;
    field.value = url;
    appendBlock(container, 'input-group').append(field);
    // Read on every input, because neither Enter nor a tap on "Publish" reliably triggers "change" before saving.
    const read = () => {
      // Selecting the URL option can replace the field's content with the previously kept link, so
      // the typed text is saved before and restored after.
      const typed = field.value;
      select();
      if (field.value !== typed) field.value = typed;
      this.state.url = isShareURL(typed.trim()) ? typed.trim() : '';
      field.ariaInvalid = null;
    };
    field.addEventListener('input', read);
    field.addEventListener('change', () => {
      read();
      if (!this.state.url) highlight(field);
    });
  }

  private chooseType(type: ShareType) {
    const { state } = this;
    const previous = state.type;
    state.type = type;
    // Must happen before the link is overwritten. Going from an own link to direct keeps it in
    // oldURL; coming back restores it to the state and the field.
    if (previous === 'url') state.oldURL = state.url;
    if (type === 'direct') state.url = getShareURL(this.context.post) ?? '';
    if (type === 'url' && previous !== 'url') {
      state.url = state.oldURL ?? '';
      this.shareURLinput.value = state.url;
    }
  }
}

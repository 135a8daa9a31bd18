/** Renders the section below a post's form: the advanced settings, and buttons to unpublish and delete the post. */
import { App } from '~/foundation/app/App';
import { domUtil } from '~/foundation/app/domUtil';
import { Accessibility } from '~/foundation/runtime/accessibility/Accessibility';
import { AccessRight } from '~/foundation/server/links/AccessRight';
import { classNames } from '~/ui/util/classNames';
import { createTextEl } from '~/ui/util/elements';
import { Dialog, type DialogOptions } from '~/ui/widgets/dialog/Dialog';
import { keepOpenWhile } from '~/ui/widgets/dialog/keepOpenWhile';
import { type EditingState, hasChannelRight } from './EditingState';
import type { Toolbar } from './toolbar/Toolbar';

/**
 * Decides from the user's channel rights and the publication state what appears below the form.
 * With the content right, a collapsible section holds the toolbar, which is attached first and
 * filled afterwards, because filling it can remove the section again; the buttons follow only for
 * a published post. With just the contribute right, a published post gets a single delete link.
 * Nothing is unpublished or deleted here: a click opens a confirmation, whose OK button runs the
 * action passed in by the caller.
 */
const { createEl } = domUtil;

/** In px. How far phones scroll to reveal the opened settings. */
const REVEAL_DISTANCE = 200;

/**
 * Receives the click on the OK button. The confirmation stays open until the promise has settled. If that takes too
 * long, the user can cancel, which aborts the signal.
 */
type Action = (event: Event | undefined, signal: AbortSignal) => Promise<unknown>;

interface PostOptions {
  state: EditingState;
  toolbar: Toolbar;
  parent: HTMLElement;
  onUnpublish: Action;
  onDelete: Action;
}

/**
 * Each call creates its own dialog and abort controller, so a cancelled attempt does not affect
 * the next one. autoHide is off because the two callbacks do the hiding: the first when the action
 * has settled, the second on cancel.
 */
function confirm(texts: DialogOptions, action: Action) {
  const aborter = new AbortController();
  let isConfirmed = false;
  const dialog: Dialog = new Dialog(
    { type: 'confirm', okButtonClass: 'negative', autoHide: false, ...texts },
    event => {
      // The dialog stays open while the action runs, so OK can be clicked again. Without this
      // guard, a second click would start the action twice.
      if (isConfirmed) return;
      isConfirmed = true;
      void keepOpenWhile(action(event, aborter.signal), dialog).finally(dialog.hide);
    },
    () => {
      // Aborting only signals: a running action has to observe the signal itself to stop. Before
      // OK is clicked no action holds the signal, so cancelling then just closes the dialog.
      aborter.abort();
      dialog.hide();
    },
  );
}

const getUnpublishTexts = (): DialogOptions => ({
  headline: we.i18n.get('editor.toolbar.postoptions.unpublish'),
  content: we.i18n.get('editor.toolbar.postoptions.unpublish.warning'),
  okButtonText: we.i18n.get('editor.toolbar.postoptions.unpublish.short'),
  cancelButtonText: we.i18n.get('editor.toolbar.postoptions.cancel'),
});

function getDeleteTexts(): DialogOptions {
  const { get } = we.i18n;
  // getDeleteLabel makes the same check, so the button and its confirmation use matching wording.
  // Change both together.
  if (we.authMgr.canAccessTrash())
    return {
      headline: get('posts.trash.headline'),
      content: get('posts.trash.text'),
      okButtonText: get('posts.trash.ok'),
      cancelButtonText: get('posts.trash.cancel'),
    };
  return {
    headline: get('editor.toolbar.postoptions.delete'),
    content: get('editor.toolbar.postoptions.delete.warning'),
    okButtonText: get('editor.toolbar.postoptions.delete.short'),
    cancelButtonText: get('editor.toolbar.postoptions.cancel'),
  };
}

const getDeleteLabel = () =>
  we.i18n.get(we.authMgr.canAccessTrash() ? 'trash.delete' : 'editor.toolbar.postoptions.delete');

function createButton(text: string, onClick: () => void) {
  const button = createTextEl('button', 'negative light', text, { type: 'button' });
  button.addEventListener('click', onClick);
  return button;
}

function createLink(className: string, text: string, onTrigger: () => void) {
  // An anchor without href cannot be focused by keyboard and has no button semantics, hence the
  // tabindex and the role.
  const link = createTextEl('a', className, text, { role: 'button', tabindex: 0 });
  const listener = (event: Event) => {
    // keydown arrives for all sorts of keys. Those that are rejected here return before
    // preventDefault and so keep their normal effect.
    if (!Accessibility.isTriggerEvent(event)) return;
    event.preventDefault();
    onTrigger();
  };
  link.addEventListener('click', listener);
  link.addEventListener('keydown', listener);
  return link;
}

/** Returns the collapsible element. */
function renderAdvancedSettings(parent: HTMLElement): HTMLElement {
  const group = createEl('div', 'advanced-settings', null, null, parent);
  const toggle = createLink(
    'toggle-advanced-settings',
    we.i18n.get('editor.advanced-settings.toggle'),
    () => {
      const isOpen = group.classList.toggle('open');
      toggle.setAttribute('aria-expanded', String(isOpen));
      if (isOpen)
        group.closest('.scrolling, .editor-dialog')?.scrollBy({ top: REVEAL_DISTANCE, behavior: 'smooth' });
    },
  );
  toggle.setAttribute('aria-expanded', 'false');
  group.append(toggle);
  return createEl('div', 'advanced-settings-wrapper', null, null, group);
}

export function renderPostOptions({ state, toolbar, parent, onUnpublish, onDelete }: PostOptions) {
  // A start in the future counts as published too, since only the presence of a value is tested.
  const isPublished = !!state._postData?.published;
  const confirmDelete = () => confirm(getDeleteTexts(), onDelete);

  if (hasChannelRight(state, AccessRight.CONTENT)) {
    const wrapper = renderAdvancedSettings(parent);
    // If the toolbar removes this group, the wrapper stays inside it but the group loses its own
    // parent. The placement of the buttons below relies on that.
    const group = wrapper.parentElement;
    // Must precede the update: the toolbar looks for the surrounding group from its root element,
    // which therefore has to be attached already.
    wrapper.append(toolbar.getWidget());
    // The spread passes a shallow copy, so fields that the toolbar adds to its post do not end up
    // in the editing state.
    toolbar.update({ ...state._postData, channel: state._channelData });
    if (!isPublished) return;
    // A toolbar without settings removes the group, including everything inside.
    const actions = createEl('div', 'actions buttons-2', null, null, group?.parentElement ? wrapper : parent);
    const unpublishLabel = we.i18n.get('editor.toolbar.postoptions.unpublish');
    actions.append(createButton(unpublishLabel, () => confirm(getUnpublishTexts(), onUnpublish)));
    if (App.isCompact) createEl('div', 'separator', null, null, actions);
    actions.append(createButton(getDeleteLabel(), confirmDelete));
  } else if (isPublished && hasChannelRight(state, AccessRight.CONTRIBUTE)) {
    const link = createLink(
      classNames('delete-post', App.isMobile && 'clickable'),
      getDeleteLabel(),
      confirmDelete,
    );
    createEl('div', 'actions', null, null, parent).append(link);
  }
}

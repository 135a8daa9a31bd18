/** The video button of the toolbar: opens the video dialog for a new video or for the selected one. */
import type { Editor } from 'hugerte';
import { readWidgetValues } from '~/content/widgets/widgetValues';
import { GrowlType } from '~/foundation/app/growlStore';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { Growl } from '~/ui/widgets/growl/Growl';
import type { EditorVideoValue } from '../../../FormContents';
import { VideoDialog } from '../../../fields/video/VideoDialog';
import { readBackground } from '../../backgroundImage';
import { PluginName, VIDEO_BLOCK_CLASS } from '../../constants';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { insertAndContinue } from '../../insertHTML';
import { addBlockButton } from '../addBlockButton';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { replaceWidgetElement } from '../widgets/insertBlock';
import { readPlacedWidget } from '../widgets/storageForm';
import styles from './video.css?inline';

/**
 * Videos occur in two forms, as a widget element and as an element with the class "video", and
 * both open the same dialog. The toolbar button remembers the selected video and the caret, then
 * opens the dialog. When the dialog is done, a selected widget gets new values in its existing
 * markup, whereas the other form is replaced and a new video is inserted at the remembered
 * position. Since the dialog and the playability check take time, the editor and the element are
 * checked again before the content changes.
 */
const WIDGET_SELECTOR = `div[data-react-src="${VIDEO_BLOCK_CLASS}"]`;
const VIDEO_SELECTOR = `.video, ${WIDGET_SELECTOR}`;

/**
 * Widget values take precedence; without them, the address comes from the data attribute and the
 * thumbnail from the background. Returns undefined without an address, so the dialog then opens as
 * for a new video.
 */
export function getVideoData(video: HTMLElement): EditorVideoValue | undefined {
  const { url, thumbnailUrl } = readWidgetValues(video) ?? {
    url: video.getAttribute('data-url'),
    thumbnailUrl: readBackground(video),
  };
  if (!url) return undefined;
  return { url: String(url), ...(!!thumbnailUrl && { thumbnail: { url: String(thumbnailUrl) } }) };
}

/** The widget stays, because it also contains the title, the card and the groups that may see the video. */
async function updateWidget(editor: Editor, element: Element, { url, thumbnail }: EditorVideoValue) {
  const placed = readPlacedWidget(editor, element);
  // Confirming the dialog without changes ends here, before the field is blocked.
  if (!placed || (placed.values.url === url && placed.values.thumbnailUrl === thumbnail?.url)) return;
  const field = getField(editor);
  // Otherwise the content could be saved without the new video.
  field.block();
  field.onBlockStateChange();
  try {
    const { canPlay } = await import('~/ui/media/video/mediaPlayer');
    if (!(await canPlay(url))) {
      new Growl(we.i18n.get('VideoDialog.error.failedtoload'), { type: GrowlType.Error });
      return;
    }
  } finally {
    // Also runs after the early return and after errors, so the field cannot stay blocked. Only
    // the notification is skipped for a removed editor.
    field.unblock();
    if (!editor.removed) field.onBlockStateChange();
  }
  // The element may have been deleted or replaced during the check.
  if (editor.removed || !element.isConnected) return;
  // The old values come first, so that only the address and the thumbnail are overwritten. A
  // missing thumbnail becomes undefined, which clears the old one instead of leaving it beside the
  // new video.
  const values = { ...placed.values, url, thumbnailUrl: thumbnail?.url };
  replaceWidgetElement(editor, element, placed.widget.getCode(values, placed.wrapperHTML));
}

function showDialog(editor: Editor) {
  const field = getField(editor);
  const selected = editor.selection.getNode().closest<HTMLElement>(VIDEO_SELECTOR);
  // Cloned, so that collapsing it leaves the editor's own range alone and the position is still
  // known when the dialog is done.
  const range = editor.selection.getRng().cloneRange();
  // Do not replace selected text.
  range.collapse(false);

  const dialog = new VideoDialog({
    data: selected ? getVideoData(selected) : undefined,
    useIframely: true,
    onDoneCallback({ html, ...video }) {
      if (!html || editor.removed) return;
      if (selected?.matches(WIDGET_SELECTOR)) {
        editor.focus();
        // The update is not awaited, so a rejection, such as a player module that fails to load,
        // has to be handled here.
        updateWidget(editor, selected, video).catch(reportLoadFailure);
        return;
      }
      if (field.mediaBox && !selected) return field.insertHTML(html, true, true);
      editor.focus();
      editContent(field, () => {
        // If the selected video has disappeared meanwhile, the new one is inserted at the
        // remembered position instead.
        if (selected?.isConnected) return selected.replaceWith(html);
        editor.selection.setRng(range);
        insertAndContinue(editor, () => field.insertHTML(html, true));
      });
    },
  });
  // Closes the dialog together with the editor, as its result could no longer be used.
  editor.once('remove', () => dialog.hide());
}

function init(editor: Editor) {
  editor.contentStyles.push(styles);
  addBlockButton(editor, PluginName.video, {
    icon: 'embed',
    tooltip: we.i18n.get('editor.field.rich-text.plugin.video.tooltip'),
    selector: VIDEO_SELECTOR,
    onAction: () => showDialog(editor),
  });
}

export class VideoPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.video;

  protected createPlugin() {
    return { init };
  }
}

/** The video button of the toolbar: opens the video dialog for a new video or for the selected one. */
import type { Editor } from 'hugerte';
import { readWidgetValues } from '~/content/widgets/widgetValues';
import type { EditorVideoValue } from '../../../FormContents';
import { VideoDialog } from '../../../fields/video/VideoDialog';
import { readBackground } from '../../backgroundImage';
import { PluginName, VIDEO_BLOCK_CLASS } from '../../constants';
import { editContent } from '../../editContent';
import { getField } from '../../editorOptions';
import { insertAndContinue } from '../../insertHTML';
import { addBlockButton } from '../addBlockButton';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import styles from './video.css?inline';

const VIDEO_SELECTOR = `.video, div[data-react-src="${VIDEO_BLOCK_CLASS}"]`;

export function getVideoData(video: HTMLElement): EditorVideoValue | undefined {
  const { url, thumbnailUrl } = readWidgetValues(video) ?? {
    url: video.getAttribute('data-url'),
    thumbnailUrl: readBackground(video),
  };
  if (!url) return undefined;
  return { url: String(url), ...(!!thumbnailUrl && { thumbnail: { url: String(thumbnailUrl) } }) };
}

function showDialog(editor: Editor) {
  const field = getField(editor);
  const selected = editor.selection.getNode().closest<HTMLElement>(VIDEO_SELECTOR);
  const range = editor.selection.getRng().cloneRange();
  // Do not replace selected text.
  range.collapse(false);

  new VideoDialog({
    data: selected ? getVideoData(selected) : undefined,
    useIframely: true,
    onDoneCallback({ html }) {
      if (!html || editor.removed) return;
      if (field.mediaBox && !selected) return field.insertHTML(html, true, true);
      editor.focus();
      editContent(field, () => {
        if (selected?.isConnected) return selected.replaceWith(html);
        editor.selection.setRng(range);
        insertAndContinue(editor, () => field.insertHTML(html, true));
      });
    },
  });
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

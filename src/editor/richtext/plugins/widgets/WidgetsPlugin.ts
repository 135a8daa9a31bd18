/**
 * Widgets in the editor are stored as markup and shown live. This plugin converts between the two forms, and adds the
 * toolbar buttons for widgets, sections and animations.
 */
import type { Editor } from 'hugerte';
import { editorMarkup } from '~/content/editorMarkup';
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { parseStored } from '~/ui/util/inertHtml';
import { EditorContentType } from '../../../EditorContentType';
import { scrollToSelection } from '../../../util/richText';
import { overlayMenuStyles } from '../../../widget-settings';
import { PluginName, SECTIONS_BUTTON, WIDGETS_BUTTON } from '../../constants';
import { getField } from '../../editorOptions';
import { EditorPluginRegistration } from '../EditorPluginRegistration';
import { BOX_SELECTOR } from '../storedMarkup/StoredMarkupPlugin';
import { addAnimationButton } from './animationButton';
import { attachRegionNormalizer } from './normalizeRegions';
import { convertWidgetsToCode, hasLiveWidgets } from './storageForm';
import { WidgetRenderer } from './WidgetRenderer';
import { bindWidgetKeys } from './widgetKeys';
import { bindWidgetOperations } from './widgetOperations';
import styles from './widgets.css?inline';

function attachConversion(editor: Editor) {
  // A dragged widget arrives in its live form. It must be rendered again to get an id of its own.
  editor.on('BeforeSetContent', event => {
    // Raw content passes through with its live widgets and their ids. Restoring an undo level sets
    // raw content, and the ids are what links a widget to its remembered original markup.
    if (event.format === 'raw' || !hasLiveWidgets(event.content)) return;
    // The serializer first removes the editor's internal attributes and helper elements, so that
    // the widget classes read plain markup. `getInner` leaves out the root element that only holds
    // the parsed content.
    event.content = convertWidgetsToCode(
      editor,
      editor.serializer.serialize(parseStored(event.content), { getInner: true }),
    );
  });
  editor.on('GetContent', event => {
    // Other formats, such as raw and text, are left as they are, so a raw copy still contains live
    // widgets.
    if (event.format === 'html') event.content = convertWidgetsToCode(editor, event.content);
  });
  const renderer = new WidgetRenderer(editor);
  editor.on('dblclick', ({ target }) => {
    if ((target as Element).closest(BOX_SELECTOR)) renderer.retry();
  });
}

/** The editor's alignment buttons ignore non-editable elements. */
function allowAlignment(editor: Editor) {
  // Produces the format names `alignleft`, `aligncenter` and `alignright`; justified alignment
  // stays as the editor defines it.
  for (const textAlign of ['left', 'center', 'right']) {
    const name = `align${textAlign}`;
    const selector = `.button-wrapper,.${editorMarkup.align}`;
    const format = {
      selector,
      styles: { textAlign },
      ceFalseOverride: true,
      inherit: false,
      preview: false as const,
    };
    // The formatter uses the first entry whose selector matches. The new entry therefore goes in
    // front, and the existing ones still handle ordinary text blocks. `ceFalseOverride` is what
    // lets a format apply to an element with `contenteditable="false"`.
    editor.formatter.register(name, [format, ...(editor.formatter.get(name) ?? [])]);
  }
}

function addWidgetsButton(editor: Editor) {
  editor.ui.registry.addToggleButton(WIDGETS_BUTTON, {
    icon: 'widgets',
    tooltip: we.i18n.get('editor.custom.button.tooltip.add.widget'),
    onAction() {
      scrollToSelection(editor, true);
      // The menu's code is loaded on demand. `openWidgetMenu` itself ignores a removed editor or
      // one whose menu is already open, so clicking twice while it loads opens one menu.
      import('./openWidgetMenu').then(({ openWidgetMenu }) => openWidgetMenu(editor), reportLoadFailure);
    },
  });
}

function addSectionsButton(editor: Editor) {
  // Holds the function that removes the bar while the bar is shown, and is undefined otherwise. It
  // is the only record of the toggle state.
  let hideBar: (() => void) | undefined;
  editor.on('remove', () => hideBar?.());
  editor.ui.registry.addToggleButton(SECTIONS_BUTTON, {
    icon: 'sections',
    tooltip: we.i18n.get('editor.custom.button.tooltip.sections'),
    onAction(button) {
      import('./sectionsBar').then(({ showSectionsBar }) => {
        // The editor can be removed while the import is pending. Its `remove` handler has then
        // already run, so a bar mounted now would never be unmounted.
        if (editor.removed) return;
        hideBar?.();
        // On the first click `hideBar` is undefined, so the bar is shown and the button becomes
        // active. On the second, the line above removes the bar, `hideBar` becomes undefined and
        // the button inactive.
        hideBar = hideBar ? undefined : showSectionsBar(editor);
        button.setActive(!!hideBar);
      }, reportLoadFailure);
    },
  });
}

function init(editor: Editor) {
  editor.contentStyles.push(overlayMenuStyles, styles);
  attachConversion(editor);
  attachRegionNormalizer(editor);
  // The formatter and the document exist only once the editor is initialising, so the work that
  // needs them waits for `PreInit`.
  editor.on('PreInit', () => allowAlignment(editor));
  // Mobile editors still convert widgets, normalise regions and align blocks, but get none of the
  // keys, buttons or operations below.
  if (App.isMobile) return;

  editor.on('PreInit', () => bindWidgetKeys(editor));
  // Comes before the early return below, so the animation button does not depend on the two
  // content widget flags.
  if (FlagMgr.has(FeatureFlag.JOYFUL_ANIMATIONS) && !FlagMgr.has(FeatureFlag.DYNAMIC_PAGE_WIDGETS))
    addAnimationButton(editor);
  if (
    !FlagMgr.has(FeatureFlag.CONTENT_WIDGETS_BASIC_SET) &&
    !FlagMgr.has(FeatureFlag.INTRANET_CONTENT_WIDGETS)
  ) {
    // These buttons would have no effect.
    editor.contentStyles.push('.ui-commons__widget-overlay-menu__actions { display: none; }');
    return;
  }
  addWidgetsButton(editor);
  const { contentMode } = getField(editor).options;
  if (contentMode === EditorContentType.StaticPage || contentMode === EditorContentType.JourneyPost)
    addSectionsButton(editor);
  editor.on('PreInit', () => bindWidgetOperations(editor));
}

export class WidgetsPluginRegistration extends EditorPluginRegistration {
  readonly name = PluginName.widgets;

  protected createPlugin() {
    // All editors share this function. State for one editor, such as its renderer or its sections
    // bar, must stay inside the calls made for that editor.
    return { init };
  }
}

/** Renders the sections bar in the last row of the editor's toolbar, and applies the selected layouts. */
import type { Editor } from 'hugerte';
import { StyleSheetManager } from 'styled-components';
import { domUtil } from '~/foundation/app/domUtil';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { mount, safeUnmount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import { type SectionLayout, SectionsEditorBar } from '../../../bar/SectionsEditorBar';
import { getField } from '../../editorOptions';
import { getBlock, getRegion } from '../../regions';
import { getWidgetClassName, loadEditorWidget } from './editorWidgetClasses';
import { getSelectedBlock, insertBlock, replaceWidgetElement, selectBlock } from './insertBlock';
import { getClassName, readPlacedWidget, WIDGET_SELECTOR } from './storageForm';

const SECTION = getWidgetClassName('Section');
/** Headings and captions of hero images, portfolios and accordions. */
const CAPTION =
  '[data-heading], [data-description], [data-panel-title], [data-panel-description], [data-title]';

function getLayouts(): SectionLayout[] {
  if (FlagMgr.has(FeatureFlag.INTRANET_CONTENT_WIDGETS))
    return ['100', '50-50', '66-33', '33-66', '33-33-33', '25-25-25-25'];
  return FlagMgr.has(FeatureFlag.CONTENT_WIDGETS_BASIC_SET) ? ['100', '66-33'] : [];
}

/** A caption has no space for columns, so the section is inserted after its widget. */
function leaveCaption(editor: Editor) {
  const region = getRegion(editor.selection.getNode());
  if (!region?.matches(CAPTION)) return;
  const block = getBlock(region.parentElement);
  const widget = block?.closest<HTMLElement>(WIDGET_SELECTOR);
  // The block may be the view of a widget.
  selectBlock(editor, widget && getBlock(block?.parentElement) === widget ? widget : block);
}

async function applyLayout(editor: Editor, columnGridType: SectionLayout) {
  const section = await loadEditorWidget(SECTION);
  if (editor.removed) return;
  leaveCaption(editor);
  const selected = getSelectedBlock(editor);
  const placed = selected && getClassName(selected) === SECTION && readPlacedWidget(editor, selected);
  if (!placed) return insertBlock(editor, section.getCode({ columnGridType }));
  if (placed.values.columnGridType === columnGridType) return;
  replaceWidgetElement(
    editor,
    selected,
    section.getCode({ ...placed.values, columnGridType }, placed.wrapperHTML),
  );
}

/** Returns a function that removes the bar. */
export function showSectionsBar(editor: Editor): () => void {
  const field = getField(editor);
  const rows = editor.getContainer().querySelectorAll('.tox-toolbar');
  const container = domUtil.createEl(
    'div',
    'sections-bar',
    null,
    { style: 'flex: 1;' },
    rows[rows.length - 1],
  );
  // Keep the selection in the text on clicks, and bypass the toolbar's own key handling, which ignores the bar.
  container.addEventListener('mousedown', event => event.preventDefault());
  container.addEventListener('keydown', event => event.key === 'Escape' || event.stopPropagation());

  const buttons = getLayouts().map(type => ({
    type,
    onClick: () => applyLayout(editor, type).catch(reportLoadFailure),
  }));
  mount(
    container,
    // The namespace gives the styles precedence over the editor's CSS reset for its toolbar.
    <StyleSheetManager namespace=":root .sections-bar">
      <BaseProviders>
        <SectionsEditorBar
          buttons={buttons}
          pageAsCardInitValue={field.showPageBackground}
          onPageAsCardChange={value => field.onShowPageBackgroundChange(value)}
          hidePageAsCardToggle={field.options.hidePageAsCardToggle}
        />
      </BaseProviders>
    </StyleSheetManager>,
  );
  if (document.activeElement?.closest('.tox-toolbar')) container.querySelector('button')?.focus();
  return () => {
    safeUnmount(container);
    container.remove();
  };
}

/** Shows the sections bar in the last row of the editor's toolbar, and applies the layouts chosen there. */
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
import { getWidgetClassName, loadEditorWidget } from './editorWidgetClasses';
import { getSelectedBlock, insertBlock, replaceWidgetElement } from './insertBlock';
import { getClassName, readPlacedWidget } from './storageForm';

const SECTION = getWidgetClassName('Section');

function getLayouts(): SectionLayout[] {
  if (FlagMgr.has(FeatureFlag.INTRANET_CONTENT_WIDGETS))
    return ['100', '50-50', '66-33', '33-66', '33-33-33', '25-25-25-25'];
  return FlagMgr.has(FeatureFlag.CONTENT_WIDGETS_BASIC_SET) ? ['100', '66-33'] : [];
}

async function applyLayout(editor: Editor, columnGridType: SectionLayout) {
  const section = await loadEditorWidget(SECTION);
  if (editor.removed) return;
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

/** Returns the function that removes the bar. */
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
  // A click leaves the selection in the text, and the toolbar's own key handling would skip the bar.
  container.addEventListener('mousedown', event => event.preventDefault());
  container.addEventListener('keydown', event => event.key === 'Escape' || event.stopPropagation());

  const buttons = getLayouts().map(type => ({
    type,
    onClick: () => applyLayout(editor, type).catch(reportLoadFailure),
  }));
  mount(
    container,
    // The namespace wins over the editor's reset of everything inside its toolbar.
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

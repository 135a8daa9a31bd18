/**
 * Connects a content block with its settings dialog: reads the values from the element, and writes the result in a
 * single undo step.
 */
import type { Editor } from 'hugerte';
import { type ComponentType, useEffect, useState } from 'react';
import type { ContentBlockElement } from '~/content/blocks/ContentBlockElement';
import { fromDeviceVisibility, parseGroupVisibility } from '~/content/widgets/visibilityValues';
import type { ConfigDialogProps } from '../form/ConfigDialog';
import { toStoredSettings, type WidgetSettingsValues } from './WidgetSettingsValues';
import { type BlockContent, writeBlock } from './writeBlock';

export interface BlockConfigProps {
  /** Undefined for a new block, which is inserted at the caret. */
  block?: ContentBlockElement;
  editor?: Editor;
  closeModal: () => void;
}

export interface BlockDialog<Values extends WidgetSettingsValues> {
  blockName: string;
  Dialog: ComponentType<ConfigDialogProps<Values>>;
  /** Returns the block's own values. The common ones are read automatically. */
  readValues(block: ContentBlockElement, editor?: Editor): Partial<Values> | Promise<Partial<Values>>;
  toBlockContent(values: Values): BlockContent;
}

async function readInitialValues<Values extends WidgetSettingsValues>(
  dialog: BlockDialog<Values>,
  block?: ContentBlockElement,
  editor?: Editor,
): Promise<Partial<Values>> {
  if (!block) return {};
  const [groups, own] = await Promise.all([
    parseGroupVisibility(block.groupVisibilityOnlyif),
    dialog.readValues(block, editor),
  ]);
  return {
    widgetTitle: block.widgetTitle,
    ...fromDeviceVisibility(block.deviceVisibility),
    ...groups,
    ...own,
  };
}

/** `dialog` must be a constant. */
export function BlockConfig<Values extends WidgetSettingsValues>({
  dialog,
  block,
  editor,
  closeModal,
}: BlockConfigProps & { dialog: BlockDialog<Values> }) {
  const [loaded, setLoaded] = useState<{ block?: ContentBlockElement; values: Partial<Values> }>();

  useEffect(() => {
    let isStale = false;
    readInitialValues(dialog, block, editor).then(
      values => isStale || setLoaded({ block, values }),
      error => {
        closeModal();
        we.util.ui.defaultOnError(error);
      },
    );
    return () => {
      isStale = true;
    };
  }, [dialog, block, editor, closeModal]);

  const save = (values: Values, isChanged = true) => {
    closeModal();
    if (!editor || (block && !isChanged)) return;
    writeBlock(editor, block ?? dialog.blockName, toStoredSettings(values), dialog.toBlockContent(values));
  };

  if (!loaded || loaded.block !== block) return null;
  return <dialog.Dialog initialValues={loaded.values} onSubmit={save} onCancel={closeModal} />;
}

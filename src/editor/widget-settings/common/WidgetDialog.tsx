/**
 * Connects a widget class with its settings dialog: opens the dialog and converts its result to the widget's markup.
 */
import type { ComponentType } from 'react';
import type { WidgetDialogRequest } from '~/content/widgetSettings';
import type { ConfigDialogProps } from '../form/ConfigDialog';
import { renderConfigModal } from './renderConfigModal';
import { toStoredSettings, type WidgetSettingsValues } from './WidgetSettingsValues';

export interface WidgetDialog<Values extends WidgetSettingsValues> {
  Dialog: ComponentType<ConfigDialogProps<Values> & { request: WidgetDialogRequest }>;
  /** Returns initial values that the widget class does not provide, such as options loaded by id. */
  prepareValues?(request: WidgetDialogRequest): Partial<Values> | Promise<Partial<Values>>;
  /** Returns the widget's own values for `getCode`. They override the initial and the common values. */
  toWidgetValues(values: Values, request: WidgetDialogRequest): object;
  /** Also passes the current wrapper to `getCode`, to keep texts edited in place. */
  keepsWrapperContent?: boolean;
}

export async function showWidgetDialog<Values extends WidgetSettingsValues>(
  { Dialog, prepareValues, toWidgetValues, keepsWrapperContent }: WidgetDialog<Values>,
  request: WidgetDialogRequest,
) {
  const { widget, widgetWrapperHTML, isEdit, onSave, onClose } = request;
  const initialValues = { ...request.initialValues, ...(await prepareValues?.(request)) } as Partial<Values>;
  if (request.canOpen?.() === false) return;
  const toMarkup = (values: Values) =>
    widget.getCode(
      { ...request.initialValues, ...toStoredSettings(values), ...toWidgetValues(values, request) },
      keepsWrapperContent ? widgetWrapperHTML : undefined,
      isEdit,
    );
  renderConfigModal(
    'widget-config-modal',
    close => (
      <Dialog
        request={request}
        initialValues={initialValues}
        onCancel={close}
        onSubmit={(values, isChanged = true) => {
          close();
          if (isChanged || !isEdit) onSave(toMarkup(values));
        }}
      />
    ),
    onClose,
  );
}

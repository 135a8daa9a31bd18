/**
 * The editor registers the menus and settings dialogs of widgets and blocks here before it renders content. Readers
 * never load them.
 */
import type { ReactNode } from 'react';
import type { ContentBlockElement } from './blocks/ContentBlockElement';
import type { BaseWidget } from './widgets/BaseWidget';
import type { WidgetConfig, WidgetDialogOptions, WidgetDialogValues } from './widgets/ContentWidget';

export type OverlayMenuOrientation = 'vertical' | 'horizontal';

export interface WidgetDialogRequest extends WidgetDialogOptions {
  /** `fullName` selects the dialog, `getCode` writes the result. */
  widget: BaseWidget;
  /** Undefined for a new widget. */
  initialValues?: WidgetDialogValues;
  onSave(markup: string): void;
  onClose?(): void;
}

export interface WidgetSettings {
  renderWidgetOverlayMenu(
    widgetId: string,
    config: WidgetConfig,
    orientation?: OverlayMenuOrientation,
  ): Element | undefined;
  openWidgetDialog(request: WidgetDialogRequest): unknown;
  /** `blockName` selects the form. */
  renderBlockConfig(block: ContentBlockElement, close: () => void): ReactNode;
  openAnimationModal(onChoose: (type: string) => void, type?: string): void;
}

let registered: WidgetSettings | undefined;

export const getWidgetSettings = () => registered;

export function setWidgetSettings(settings: WidgetSettings | undefined) {
  registered = settings;
}

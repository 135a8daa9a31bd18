/** One entry of the add-widget menu. */
import type { ReactNode } from 'react';

export interface WidgetMenuItem {
  label: string;
  ariaLabel: string;
  /** Determines the icon: a widget type, "externalSVG" or "customIcon". */
  type?: string;
  /** Used with the type "externalSVG". */
  iconUrl?: string;
  /** Replaces the type's icon. */
  customIcon?: ReactNode;
  onClick: () => void;
}

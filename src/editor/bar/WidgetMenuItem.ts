/** One entry of the add-widget menu. */
import type { ReactNode } from 'react';

export interface WidgetMenuItem {
  label: string;
  ariaLabel: string;
  /** Selects the icon: a widget type, "externalSVG" or "customIcon". */
  type?: string;
  /** For the type "externalSVG". */
  iconUrl?: string;
  /** Takes the place of the type's icon. */
  customIcon?: ReactNode;
  onClick: () => void;
}

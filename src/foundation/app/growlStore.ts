/** The "growl" store: short messages for the user, shown by whichever implementation start-up installed. */

import type { ErrorRecord } from '../server/records';
import { AdapterStore, adapterStore } from './adapterStore';
import type { Markup } from './markup';

export enum GrowlType {
  Success = 'success',
  Error = 'error',
  Warning = 'warning',
  Light = 'light',
}

/** A failure's text is looked up. */
export type GrowlMessage = Markup | (Partial<ErrorRecord> & { input?: unknown; isUnasked?: boolean });

export interface GrowlOptions {
  /** One or more class names that style the message. */
  type?: string;
  duration?: number;
  /** Shown until another message replaces it. */
  sticky?: boolean;
  hideOnClick?: boolean;
}

interface GrowlAdapter {
  show(message: GrowlMessage, options?: GrowlOptions): unknown;
}

export const growlStore = adapterStore<GrowlAdapter>(
  'growl',
  () => new AdapterStore<GrowlAdapter>({ show: () => undefined }),
);
export const getGrowl = () => growlStore.get();

declare global {
  interface WeUiWidget {
    /** Works with and without `new`; returns the message's element. */
    Growl?: {
      new (message: GrowlMessage, options?: GrowlOptions): HTMLElement;
      (message: GrowlMessage, options?: GrowlOptions): HTMLElement;
    };
  }
}

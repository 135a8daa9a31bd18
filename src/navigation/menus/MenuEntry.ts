/**
 * An entry as rendered by the side menu, folder pages and the phone's menu: from the backend's menu or one of the app's
 * own.
 */
import type { MenuItem } from '~/foundation/server/records';

export interface MenuEntry extends Partial<Omit<MenuItem, 'id' | 'config'>> {
  id: string;
  config?: Partial<MenuItem['config']>;
  /** For the app's own entries. The default is the text with the key "menu." + id. */
  title?: string;
  link?: string;
  target?: string;
}

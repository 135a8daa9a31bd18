/** What the side menu, the folder page and the phone's menu render: an entry of the backend's menu, or one of the app's own. */
import type { MenuItem } from '~/foundation/server/records';

export interface MenuEntry extends Partial<Omit<MenuItem, 'id' | 'config'>> {
  id: string;
  config?: Partial<MenuItem['config']>;
  /** Entries of the app's own; without a title the text "menu." with the id stands for it. */
  title?: string;
  link?: string;
  target?: string;
}

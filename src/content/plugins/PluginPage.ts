/** An outside plugin. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export class PluginPage extends EmptyPage {
  constructor() {
    super('plugin', 'menu.page');
  }
}

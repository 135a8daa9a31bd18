/** An outside plugin. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class PluginPage extends EmptyPage {
  constructor() {
    super('plugin', 'menu.page');
  }
}

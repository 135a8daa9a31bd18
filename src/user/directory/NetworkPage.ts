/** The people directory. */
import { EmptyPage } from '~/navigation/pages/emptyPage';

export class NetworkPage extends EmptyPage {
  constructor() {
    super('network', 'menu.network');
  }
}

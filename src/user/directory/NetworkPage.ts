/** The people directory. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class NetworkPage extends EmptyPage {
  constructor() {
    super('network', 'menu.network');
  }
}

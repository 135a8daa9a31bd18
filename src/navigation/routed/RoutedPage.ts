/** Holds the place of the host of the newer screens, which is still to come. */
import type { NavigationData } from '../page';
import { EmptyPage } from '../pages/emptyPage';

export class RoutedPage extends EmptyPage {
  constructor(
    readonly url: string,
    readonly data?: NavigationData,
  ) {
    super('staticPage', 'app.title');
  }
}

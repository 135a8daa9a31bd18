/** A content page. */
import { EmptyPage } from '../../navigation/pages/emptyPage';

/**
 * Passes two fixed strings to the `EmptyPage` constructor and adds nothing else.
 */
export class StaticPage extends EmptyPage {
  constructor() {
    super('static', 'menu.page');
  }
}

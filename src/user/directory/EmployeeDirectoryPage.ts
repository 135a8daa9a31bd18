/** The people directory with filters. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class EmployeeDirectoryPage extends EmptyPage {
  constructor() {
    super('network', 'menu.network');
  }
}

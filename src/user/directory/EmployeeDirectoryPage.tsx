/** The people directory with filters. */
import { toPlainText } from '~/ui/util/text/plainText';
import { DirectoryPage } from './DirectoryPage';
import { PeopleDirectory } from './PeopleDirectory';

export class EmployeeDirectoryPage extends DirectoryPage {
  render() {
    // The localized title of the installation is reduced to plain text. If the installation, its
    // translation or the resulting text is missing or empty, the general menu title is used
    // instead.
    const title = toPlainText(we.i18n.getContent(this.installation?.config.localization)?.title);
    return (
      <PeopleDirectory
        installation={this.installation}
        title={title || we.i18n.get('menu.network')}
        scrollEl={this.content}
      />
    );
  }
}

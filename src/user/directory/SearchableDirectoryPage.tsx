/** The people directory with a search field on every device. */
import { DirectoryPage } from './DirectoryPage';
import { getPendingParameter } from './getPendingParameter';
import InstallationMemberList from './InstallationMemberList';

export class SearchableDirectoryPage extends DirectoryPage {
  render() {
    return (
      <InstallationMemberList
        installationId={this.installationID}
        withPendingUsers={getPendingParameter(this.installation)}
        scrollEl={this.content}
      />
    );
  }
}

/** Base class of the two newer directory pages. */
import type { NavigationData } from '~/navigation/page';
import { MenuItemPage } from '~/navigation/pages/MenuItemPage';
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';

export abstract class DirectoryPage extends MenuItemPage {
  override id = 'network';
  private givenID?: string;

  override show(data?: NavigationData) {
    // Stored before the base class opens the page, so that the reload button of the error view can
    // load the same installation again. Opening without data resets it to undefined.
    this.givenID = data?.installationID as string | undefined;
    return super.show(data);
  }

  override renderError() {
    return (
      <NotFoundDetail
        errorMessage={we.i18n.get('network.error')}
        onReloadClick={() => this.load(this.givenID)}
      />
    );
  }
}

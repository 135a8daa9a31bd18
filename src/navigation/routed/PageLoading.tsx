/** Loading state of a page. */
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { Loader } from '~/ui/widgets/spinner/Loader';

/**
 * Puts a relatively placed spinner into the page content and passes the optional pluginId through.
 */
export const PageLoading = ({ pluginId }: { pluginId?: string }) => (
  <PageContent pluginId={pluginId}>
    <Loader asRelative />
  </PageContent>
);

/** Shown for unknown URLs and for records that could not be loaded. */
import { NotFoundDetail } from '~/ui/widgets/pageContent/NotFoundDetail';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { usePageClasses } from './RoutePageContext';
import { RoutePageHeader } from './RoutePageHeader';

/**
 * Combines the not-found header, the notFound page class and a detail block whose reload click
 * goes to refresh. Without a pluginId the content is marked 404. It needs a surrounding routed
 * page, because usePageClasses throws without one.
 */
interface NotFoundRouteProps {
  pluginId?: string;
  refresh?: () => unknown;
}

export function NotFoundRoute({ pluginId = '404', refresh }: NotFoundRouteProps) {
  usePageClasses(['notFound']);
  return (
    <>
      <RoutePageHeader title={we.i18n.get('notfound.title')} />
      <PageContent pluginId={pluginId}>
        <NotFoundDetail errorMessage={we.i18n.get('notfound.content')} onReloadClick={refresh} />
      </PageContent>
    </>
  );
}

/** Page for paths on the app's host that do not belong to the app. */
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { usePageClasses } from './RoutePageContext';
import { RoutePageHeader } from './RoutePageHeader';

export function ExternalRoute() {
  usePageClasses(['notFound']);
  return (
    <>
      <RoutePageHeader title={we.i18n.get('external.title')} />
      <PageContent pluginId="external">
        <div className="blank-slate">
          <p>{we.i18n.get('external.content')}</p>
          <button type="button" className="default" onClick={() => NavigationMgr.goTo(we.getHomeLink())}>
            {we.i18n.get('external.home')}
          </button>
        </div>
      </PageContent>
    </>
  );
}

/** Page for paths on the app's host that do not belong to the app. */
import { HomeNotice } from './HomeNotice';
import { usePageClasses } from './RoutePageContext';

export function ExternalRoute() {
  usePageClasses(['notFound']);
  const { get } = we.i18n;
  return <HomeNotice pluginId="external" title={get('external.title')} text={get('external.content')} />;
}

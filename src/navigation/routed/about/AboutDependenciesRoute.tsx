/** Lists the open-source software used by the app, with its licences. */
import { useEffect, useState } from 'react';
import { styled } from 'styled-components';
import type { Dependency } from '~/foundation/server/records';
import uiUtil from '~/ui/util/ui';
import { PageContent } from '~/ui/widgets/pageContent/PageContent';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { RoutePageHeader } from '../RoutePageHeader';
import { DependencyItem } from './DependencyItem';
import { loadDependencies } from './loadDependencies';

/**
 * Requests the list once after mounting and shows a spinner until the request settles. Success
 * fills the list, while a failure is reported and leaves it empty, so the text for missing
 * dependencies covers both an empty result and an error. Unmounting aborts the request through its
 * signal.
 */
export function AboutDependenciesRoute() {
  const [dependencies, setDependencies] = useState<Dependency[]>([]);
  // Starts as true because the list is still empty on the first render, which would otherwise show
  // the text for missing dependencies.
  const [isLoading, setIsLoading] = useState(true);
  const { get } = we.i18n;

  useEffect(() => {
    const controller = new AbortController();
    const { signal } = controller;
    loadDependencies(signal)
      .then(setDependencies)
      .catch(error => {
        // Leaving the page can reject the request too, and that is not an error to report.
        if (!signal.aborted) uiUtil.defaultOnError(error);
      })
      .finally(() => setIsLoading(false));
    // Each run of the effect has its own controller, so the cleanup aborts only the request it
    // belongs to.
    return () => controller.abort();
  }, []);

  return (
    <>
      <RoutePageHeader title={get('about.dependencies')} />
      <PageContent pluginId="about-dependencies">
        {isLoading ? (
          <Loader asRelative />
        ) : (
          <StyledList>
            <StyledPreamble>{get('about.dependencies.info')}</StyledPreamble>
            {dependencies.length
              ? dependencies.map(entry => <DependencyItem key={entry.name} {...entry} />)
              : get('about.dependencies.missing')}
          </StyledList>
        )}
      </PageContent>
    </>
  );
}

const StyledList = styled.div`
  margin: 16px max(16px, (100% - var(--reading-width)) / 2);
  padding: 18px 20px;
  border-radius: var(--radius-card);
  background: var(--card);
  box-shadow: var(--shadow);

  .mobile & {
    margin: 12px;
  }
`;

const StyledPreamble = styled.p`
  margin-bottom: 12px;
  color: var(--text-secondary);
`;

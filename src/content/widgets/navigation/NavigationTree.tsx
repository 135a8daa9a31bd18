/** A part of the menu as a tree. Opening a folder loads the children of its subfolders in advance. */
import { type ComponentType, useEffect, useState } from 'react';
import { logger } from '~/foundation/app/logger';
import { useRetry } from '~/ui/util/useRetry';
import { Loader } from '~/ui/widgets/spinner/Loader';
import { NavigationRows, type RowOptions } from './NavigationRows';
import {
  findNode,
  type LoadNodes,
  loadMissingChildren,
  mergeChildren,
  type NavigationNode,
} from './navigationNodes';
import './navigation.css';

interface NavigationTreeProps extends RowOptions {
  /** The folder whose children are the top level; the whole menu by default. */
  rootNodeId?: string;
  loadNodes: LoadNodes;
  /** If set, the top level is not loaded. */
  staticNodes?: NavigationNode[];
  LoadingComponent?: ComponentType;
  BlankSlateComponent?: ComponentType | 'div';
}

export function NavigationTree({
  rootNodeId,
  loadNodes,
  staticNodes,
  LoadingComponent = Loader,
  BlankSlateComponent = 'div',
  ...options
}: NavigationTreeProps) {
  // `staticNodes` only sets the initial state; a different list passed later does not replace the
  // nodes shown.
  const [nodes, setNodes] = useState(staticNodes);
  const [isLoading, setLoading] = useState(!staticNodes);
  const [hasFailed, setFailed] = useState(false);
  // The number itself means nothing. Raising it changes a dependency of the effect, which starts
  // another load after a failure.
  const [attempt, setAttempt] = useState(0);
  useRetry(hasFailed, () => setAttempt(count => count + 1));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    if (staticNodes) return;
    let isStale = false;
    setLoading(true);
    loadNodes(rootNodeId)
      .then(
        loaded => {
          if (isStale) return;
          setNodes(loaded);
          setFailed(false);
        },
        error => {
          // A failure is logged even if the result is no longer wanted, but only a current load
          // may ask for a retry. The nodes stay as they were, so after a failed first load there
          // are none and nothing is rendered.
          logFailure(error);
          if (!isStale) setFailed(true);
        },
      )
      .finally(() => isStale || setLoading(false));
    // Runs on unmount and before the effect runs again. Without it, a slow answer for an earlier
    // root folder could overwrite the nodes of the current one.
    return () => {
      isStale = true;
    };
  }, [rootNodeId, loadNodes, staticNodes, attempt]);

  // The children of the toggled folder are already there, so this loads the levels below them:
  // opening "aa" fetches the children of "aaa" and "aaaa". The result is merged into the latest
  // state, not the `nodes` of this render, because another folder may have finished loading in
  // between.
  function loadBelow(path: number[]) {
    loadMissingChildren(findNode(nodes ?? [], path)?.childNodes ?? [], loadNodes).then(
      loaded => setNodes(latest => latest && mergeChildren(latest, path, loaded)),
      logFailure,
    );
  }

  if (isLoading || nodes?.length === 0)
    return <div className="navigation-box">{isLoading ? <LoadingComponent /> : <BlankSlateComponent />}</div>;
  return (
    nodes && <NavigationRows nodes={nodes} options={options} path={[]} isParentOpen onToggle={loadBelow} />
  );
}

const logFailure = (error: unknown) => logger.warn('The navigation widget could not load the menu.', error);

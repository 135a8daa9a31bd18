/** The navigation adapter, for components. */
import { type NavigationAdapter, navigationStore } from './navigationStore';
import { useAdapterStore } from './useAdapterStore';

const ignore = () => undefined;

export function useNavigation(): Required<NavigationAdapter> {
  const [adapter] = useAdapterStore(navigationStore);
  // An adapter may lack the two stack methods. It is spread last, so its own versions replace
  // these placeholders.
  return { pushToHistory: ignore, removeFromHistory: ignore, ...adapter };
}

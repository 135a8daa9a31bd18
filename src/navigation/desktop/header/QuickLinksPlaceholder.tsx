/** Reserves the space of the quick links while they load. Their number is known from the last visit. */
import { QuickLinksManager } from './QuickLinksManager';

export const LINK_WIDTH = 42;

export function QuickLinksPlaceholder() {
  const count = QuickLinksManager.getExpectedCount();
  if (count === 0) return null;
  const style = { flex: '0 1 auto', width: (count ?? 0) * LINK_WIDTH };
  return <span className={count ? 'place' : 'place awaited'} style={style} />;
}

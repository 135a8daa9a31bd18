/**
 * The code of the component header, which brings React along. Desktops and phones with "accessibility_header" load it
 * before a page is built, since pages make their header synchronously; other phones never do.
 */
import type { ReworkedHeader } from './ReworkedHeader';

let loaded: typeof ReworkedHeader | undefined;

/** Named like a hook, but a plain question. */
function isWanted(): boolean {
  const { useHeaderRework: answer } = we.authMgr;
  return answer();
}

/** Nothing where the markup header is in use. It also stands in as long as the bundle is lost. */
export const getComponentHeader = () => (isWanted() ? loaded : undefined);

export async function loadComponentHeader() {
  if (isWanted()) loaded ??= (await import('./ReworkedHeader')).ReworkedHeader;
}

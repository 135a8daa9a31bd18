/**
 * Loads the component header, which requires React. Desktops, and phones with "accessibility_header", load it before
 * the first page is built, because pages create their headers synchronously. Other phones never load it.
 */
import type { ReworkedHeader } from './ReworkedHeader';

let loaded: typeof ReworkedHeader | undefined;

/** `useHeaderRework` is named like a hook but is a plain function. */
function isWanted(): boolean {
  const { useHeaderRework: answer } = we.authMgr;
  return answer();
}

/** Undefined where the markup header is used, which also replaces a bundle that failed to load. */
export const getComponentHeader = () => (isWanted() ? loaded : undefined);

export async function loadComponentHeader() {
  if (isWanted()) loaded ??= (await import('./ReworkedHeader')).ReworkedHeader;
}

/** Fetches the code of the component header beside the start bundle, where that header is to be expected. */

/** A phone's flag is known only later, so the last start leaves this in the storage, without a prefix. */
export const componentHeaderKey = 'component-header';

export function preloadHeader() {
  if (we.mobile && !hadComponentHeader()) return;
  // The build has written them into the start page.
  for (const link of document.querySelectorAll<HTMLLinkElement>('link[data-component-header]'))
    link.rel = 'preload';
}

function hadComponentHeader(): boolean {
  try {
    return !!localStorage.getItem(componentHeaderKey);
  } catch {
    return false;
  }
}

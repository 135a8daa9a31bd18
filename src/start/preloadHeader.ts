/** Preloads the code of the component header in parallel with the start bundle, if this device is likely to use it. */

/** On phones a feature flag decides, which is known too late, so the last start stores it. The key has no prefix. */
export const componentHeaderKey = 'component-header';

export function preloadHeader() {
  if (we.mobile && !hadComponentHeader()) return;
  // The build writes these links into the start page.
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

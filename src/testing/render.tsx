/** Renders a component into the page, with the app's providers, and unmounts it when the test ends. */
import type { ReactNode } from 'react';
import { onTestFinished } from 'vitest';
import { mount, unmount } from '~/foundation/state/dom/mount';
import { AppProviders } from '~/ui/AppProviders';

export function render(content: ReactNode): HTMLElement {
  const container = document.body.appendChild(document.createElement('div'));
  mount(container, <AppProviders>{content}</AppProviders>);
  onTestFinished(() => {
    unmount(container);
    container.remove();
  });
  return container;
}

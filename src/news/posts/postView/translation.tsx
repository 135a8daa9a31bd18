/** The link below a post that toggles between the translation and the original. */
import { ContentTranslationToggle } from '~/content/ContentTranslationToggle';
import { mount } from '~/foundation/state/dom/mount';
import { BaseProviders } from '~/ui/BaseProviders';
import type { LegacyPostPage } from '../LegacyPostPage';

/**
 * Mounts the toggle and moves the focus to its button if the page has asked for that. The request
 * holds for one call, so later renderings leave the focus alone; without a post it stays pending.
 */
export function renderTranslationToggle(page: LegacyPostPage, wrapper: HTMLElement) {
  if (!page.post) return;
  mount(
    wrapper,
    <BaseProviders>
      <ContentTranslationToggle data={page.post} onRefresh={post => page.refresh(post)} />
    </BaseProviders>,
  );
  if (page.focusesTranslation) wrapper.querySelector('button')?.focus({ preventScroll: true });
  page.focusesTranslation = false;
}

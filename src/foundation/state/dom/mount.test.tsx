// @vitest-environment jsdom
import { useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import { mount, renderToFragment, safeUnmount } from './mount';

/**
 * Throws in its effect's cleanup, which runs when the component is unmounted.
 */
function FailsAtItsEnd() {
  useEffect(
    () => () => {
      throw new Error('too late');
    },
    [],
  );
  return <p>shown</p>;
}

test('components render synchronously, and errors during unmounting are caught', () => {
  const clicked = vi.fn();
  document.body.append(renderToFragment(<button type="button" onClick={clicked} />));
  // Inserting the fragment empties it, so the root's element has to be taken from the page.
  const host = document.body.lastElementChild;
  host?.querySelector('button')?.click();
  expect(clicked).toHaveBeenCalledOnce();
  // The first call removes the root, so the second finds nothing to unmount.
  expect([safeUnmount(host), safeUnmount(host), safeUnmount(null)]).toEqual([true, false, false]);

  const element = document.createElement('div');
  mount(element, <FailsAtItsEnd />);
  // False reports the caught error, yet the component is gone from the element.
  expect(safeUnmount(element)).toBe(false);
  expect(element.textContent).toBe('');
});

// @vitest-environment jsdom
import { useEffect } from 'react';
import { expect, test } from 'vitest';
import { mount, renderToFragment, safeUnmount } from './mount';

function FailsAtItsEnd() {
  useEffect(
    () => () => {
      throw new Error('too late');
    },
    [],
  );
  return <p>shown</p>;
}

test('components are drawn at once, and taken down without a failure escaping', () => {
  const fragment = renderToFragment(<p>shown</p>);
  expect(fragment.textContent).toBe('shown');
  expect([safeUnmount(fragment), safeUnmount(fragment), safeUnmount(null)]).toEqual([true, false, false]);

  const element = document.createElement('div');
  mount(element, <FailsAtItsEnd />);
  expect(safeUnmount(element)).toBe(false);
  expect(element.textContent).toBe('');
});

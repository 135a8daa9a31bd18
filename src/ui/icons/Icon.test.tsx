// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { mount } from '~/foundation/state/dom/mount';
import { Icon } from './Icon';
import { IconChar, type IconName } from './IconChar';
import { injectIconFont } from './iconFont';
import { iconFontConfig } from './iconFontConfig';

/**
 * Mounts without the app's providers, in an element outside the page. The result is null if the
 * icon renders nothing.
 */
function render(icon: React.ReactNode) {
  const container = document.createElement('div');
  mount(container, icon);
  return container.firstElementChild;
}

test('every named icon has a glyph in the font', () => {
  const codes = new Set(iconFontConfig.glyphs.map(({ code }) => code));
  // Comparing a filtered list with an empty one makes a failure show the names of the icons
  // without a glyph.
  expect(Object.entries(IconChar).filter(([, char]) => !codes.has(char.charCodeAt(0)))).toEqual([]);
  // The set drops duplicates, so equal sizes mean that no two glyphs share a code.
  expect(codes.size).toBe(iconFontConfig.glyphs.length);
});

test('an icon is hidden from screen readers unless it has a label', () => {
  // An empty label counts as none, and `aria-hidden={false}` must not override the icon's own
  // value.
  const plain = render(<Icon char="x" className="mine" label="" aria-hidden={false} />);
  // Names with "sc-" are generated by styled-components.
  expect(plain?.className.split(' ').filter(name => !name.startsWith('sc-'))).toEqual(
    expect.arrayContaining(['we-icon', 'mine']),
  );
  expect(plain?.className).not.toContain('we-icon-');
  expect(plain?.getAttribute('aria-hidden')).toBe('true');

  const labelled = render(
    <Icon name="home" label="Home">
      !
    </Icon>,
  );
  expect(labelled?.className).toContain('we-icon-home');
  // The glyph of "home" is the letter H; the children follow it.
  expect([labelled?.textContent, labelled?.getAttribute('aria-label')]).toEqual(['H!', 'Home']);
  expect(render(<Icon name={'nothing' as IconName} />)).toBeNull();
});

test("adds the font rules once to a document's head", () => {
  const other = document.implementation.createHTMLDocument();
  // An element with the same ID in the body must not survive next to the new one. Two calls must
  // leave one element, in the head, and take the version from 2 to 3.
  other.body.innerHTML = '<style id="icon-font-styles">old</style>';
  window.trovaneIconFontVersion = 2;
  injectIconFont(other);
  injectIconFont(other);
  const elements = other.querySelectorAll('#icon-font-styles');
  expect([elements.length, elements[0].parentNode === other.head, window.trovaneIconFontVersion]).toEqual([
    1,
    true,
    3,
  ]);
  expect(elements[0].textContent).toContain('js/trovane-icons.woff2');
});

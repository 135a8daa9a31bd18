// @vitest-environment jsdom
import { flushSync } from 'react-dom';
import { expect, test, vi } from 'vitest';
import { renderToFragment } from '~/foundation/state/dom/mount';
import { render } from '~/testing';
import { getContrast } from '../../theme/colors';
import type { PersonLike } from '../../util/ui/people/names';
import { getInitialsStyle } from './avatarColors';
import { UserAvatar } from './UserAvatar';
import { UserAvatarById } from './UserAvatarById';

const avatar = { icon: { url: '/icon.png' }, thumb: { url: '/thumb.png' } };

// Each row has a record, a size and the expected picture address or initials. The first two rows
// test both sides of the size limit, and a record with its own avatar against one whose avatar is
// in the profile.
test.each<[PersonLike, number, string]>([
  [{ avatar }, 24, '/icon.png'],
  [{ profile: { avatar } }, 25, '/thumb.png'],
  [{ profile: { firstName: 'Ada', lastName: '&Co' } }, 24, 'A&'],
  [{ publicEmailAddress: 'ada@kvor.example' }, 24, 'a'],
  [{ id: '1' }, 24, '?'],
])('shows the avatar of %j at %i pixels', (user, size, expected) => {
  // Without resizing, the addresses stay exactly as in the fixture and can be compared directly.
  const picture = renderToFragment(<UserAvatar user={user} size={size} resizeImage={false} />).querySelector(
    '.user-pic',
  );
  // Initials have no `src`, so one expectation covers both kinds of picture.
  expect(picture?.getAttribute('src') ?? picture?.textContent).toBe(expected);
});

test("initials replace a person's picture as long as it cannot be loaded", () => {
  const view = render(<UserAvatar user={{ profile: { firstName: 'Ada' }, avatar }} />);
  const image = view.querySelector('img');
  // React has to commit the new state before the next line reads the page, hence `flushSync`.
  flushSync(() => void image?.dispatchEvent(new Event('error')));
  expect([view.textContent, image?.style.display]).toEqual(['A', 'none']);
  // The hidden image is still the same element, so its `load` event can bring the picture back and
  // remove the initials.
  flushSync(() => void image?.dispatchEvent(new Event('load')));
  expect([view.textContent, image?.style.display]).toEqual(['', '']);
});

test('initials have enough contrast on every colour', () => {
  for (let seed = 0; seed < 100; seed += 1) {
    const { color, backgroundColor } = getInitialsStyle(`person-${seed}`, 24);
    expect(getContrast(color, backgroundColor)).toBeGreaterThan(4.5);
  }
});

test('an avatar without a user id sends no request', () => {
  // The spy has to be in place before rendering, or an early request would go unnoticed.
  const fetch = vi.spyOn(globalThis, 'fetch');
  expect(renderToFragment(<UserAvatarById />).textContent).toBe('p');
  expect(fetch).not.toHaveBeenCalled();
});

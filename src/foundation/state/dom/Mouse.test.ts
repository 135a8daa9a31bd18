// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { Mouse } from './Mouse';

test('reports the end of a list once per gesture, and again after the list has grown', () => {
  vi.useFakeTimers();
  const list = document.createElement('div');
  // jsdom has no layout, so the heights are mocked. With a visible height of 500, "near the end"
  // means at most 500 px away, as that exceeds the minimum of 300.
  const scroll = (scrollTop: number, scrollHeight: number) => {
    Object.assign(list, { scrollTop });
    vi.spyOn(list, 'scrollHeight', 'get').mockReturnValue(scrollHeight);
    vi.spyOn(list, 'clientHeight', 'get').mockReturnValue(500);
    list.dispatchEvent(new Event('scroll'));
  };
  const watcher = new Mouse(list);
  const [atEnd, atStart] = [vi.fn(), vi.fn()];
  watcher.on('scrollend', atEnd);
  watcher.on('scrollstart', atStart);

  scroll(1000, 3000);
  expect(atEnd).not.toHaveBeenCalled();
  // 3000 - 500 - 2050 leaves 450 px, which is near; the call before left 1500.
  scroll(2050, 3000);
  expect(atEnd).toHaveBeenCalledTimes(1);
  scroll(2500, 3000);
  expect(atEnd).toHaveBeenCalledTimes(1);
  scroll(2700, 3250);
  expect(atEnd).toHaveBeenCalledTimes(2);
  expect(atStart).not.toHaveBeenCalled();
  // Leaving the end also resets it, so the next scroll there notifies although the height is still
  // 3250.
  scroll(0, 3250);
  expect(atStart).toHaveBeenCalledTimes(1);

  scroll(2750, 3250);
  expect(atEnd).toHaveBeenCalledTimes(3);
  // The end cannot be scrolled any further, but the wheel still turns.
  vi.advanceTimersByTime(500);
  // Only the first event follows a pause of over 200 ms and is checked; the other two belong to
  // the same gesture.
  for (let event = 0; event < 3; event++) list.dispatchEvent(new Event('wheel'));
  expect(atEnd).toHaveBeenCalledTimes(4);

  watcher.off('scrollend', atEnd);
  vi.advanceTimersByTime(500);
  scroll(2750, 3250);
  expect(atEnd).toHaveBeenCalledTimes(4);
  vi.useRealTimers();
});

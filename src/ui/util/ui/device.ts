/** Screen orientation and touch quirks of the device. */
import { App } from '~/foundation/app/App';

/** 0 for portrait, 90 for landscape, or the device's own value. */
export function getScreenOrientation(): number {
  if (typeof window.orientation === 'number') return window.orientation;
  return window.innerHeight > window.innerWidth ? 0 : 90;
}

/** On iOS, keeps a swipe across a wide table from changing the page. */
export function preventSnapSwipeOnTable(container?: Element | null) {
  if (!App.isIOS) return;
  for (const table of container?.querySelectorAll<HTMLElement>('table, .table-wrap') ?? [])
    table.toggleAttribute('data-snap-ignore', table.scrollWidth > table.clientWidth);
}

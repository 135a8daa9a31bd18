/**
 * Slides an element horizontally between a closed and an open position, by dragging or from code. On phones it moves
 * the page aside for the sidebar, and lets overlays be swiped away to the right.
 */

import { Emitter } from '~/foundation/app/Emitter';
import { prefersReducedMotion } from '~/ui/util/prefersReducedMotion';

export type Side = 'left' | 'right';

interface DrawerOptions {
  /** The element that moves. */
  element: HTMLElement;
  /** The element that is dragged; `element` by default. */
  dragElement?: HTMLElement | null;
  /** Offset of the element in pixels when the right side is open (negative). */
  min: number;
  /** Offset when the left side is open. */
  max: number;
  disabledSide?: Side;
  touchToDrag?: boolean;
  easing?: string;
}

interface DragEnd {
  isFlick: boolean;
  direction: Side;
  /** Whether the element is more than half open. */
  isPastHalf: boolean;
}

interface DrawerEvents {
  /** The user has started to drag. */
  start: undefined;
  end: DragEnd;
  /** The drawer starts to close. */
  close: undefined;
  /** The animation has ended, open or closed. */
  animated: undefined;
}

interface Drag {
  id: number;
  x: number;
  y: number;
  from: number;
  isMoving: boolean;
  last: { x: number; time: number };
  /** Pixels per millisecond. */
  speed: number;
}

const DURATION = 250;
/** Distance in pixels before a gesture counts as a drag or a scroll. */
const SLOP = 8;
const FLICK_SPEED = 0.35;
/** Elements that handle horizontal drags themselves, and focused fields, where a drag moves the caret. */
const ownGestures =
  'input[type="range"], .swiper, .prevent-drawer, [data-snap-ignore], [data-snap-ignore-onfocus]:focus-within';

export class Drawer extends Emitter<DrawerEvents> {
  state: Side | 'closed' = 'closed';
  private position = 0;
  private drag?: Drag;
  private arrival?: ReturnType<typeof setTimeout>;
  private dragElement?: HTMLElement;

  constructor(private options: DrawerOptions) {
    super();
    this.watch();
  }

  /** Applies changed options and keeps the open side. */
  configure(changes: Partial<DrawerOptions>) {
    this.options = { ...this.options, ...changes };
    if (!this.drag && !this.arrival) this.position = this.placeOf(this.state);
    this.watch();
  }

  enable(side?: Side) {
    const disabledSide = side && (side === 'left' ? 'right' : 'left');
    this.configure({ touchToDrag: true, ...(disabledSide && { disabledSide }) });
  }

  disable() {
    this.configure({ touchToDrag: false });
  }

  open(side: Side) {
    this.moveTo(side);
  }

  close() {
    if (this.state === 'closed') return;
    this.emit('close');
    this.moveTo('closed');
  }

  /** Closes immediately, without events. */
  reset() {
    clearTimeout(this.arrival);
    this.arrival = undefined;
    this.state = 'closed';
    this.position = 0;
    this.element.style.removeProperty('transition');
    this.element.style.removeProperty('transform');
  }

  dispose() {
    this.disable();
    this.reset();
  }

  private get element() {
    return this.options.element;
  }

  private placeOf(state: Side | 'closed'): number {
    if (state === 'closed') return 0;
    return state === 'right' ? this.options.min : this.options.max;
  }

  private moveTo(state: Side | 'closed') {
    this.state = state;
    const target = this.placeOf(state);
    const duration = prefersReducedMotion() || target === this.position ? 0 : DURATION;
    this.place(this.position);
    this.element.getBoundingClientRect();
    this.place(target, duration);
    clearTimeout(this.arrival);
    this.arrival = setTimeout(() => this.arrive(), duration);
  }

  private arrive() {
    this.arrival = undefined;
    this.element.style.removeProperty('transition');
    // A remaining transform would make the element the containing block of its fixed children.
    if (this.state === 'closed') this.element.style.removeProperty('transform');
    this.emit('animated');
  }

  private place(position: number, duration = 0) {
    const { easing = 'cubic-bezier(.1, .5, .1, 1)' } = this.options;
    this.position = position;
    this.element.style.transition = duration ? `transform ${duration}ms ${easing}` : 'none';
    this.element.style.transform = `translate3d(${position}px, 0, 0)`;
  }

  private watch() {
    const target = this.options.touchToDrag ? (this.options.dragElement ?? this.element) : undefined;
    if (target === this.dragElement) return;
    const former = this.dragElement;
    former?.removeEventListener('pointerdown', this.handleDown);
    former?.style.removeProperty('touch-action');
    this.endDrag();
    this.dragElement = target;
    // The browser handles vertical scrolling; horizontal drags go to the drawer.
    if (target) target.style.touchAction = 'pan-y';
    target?.addEventListener('pointerdown', this.handleDown);
  }

  private handleDown = (event: PointerEvent) => {
    const isOwn = event.target instanceof Element && event.target.closest(ownGestures);
    if (this.drag || this.arrival || event.pointerType === 'mouse' || isOwn) return;
    const { pointerId: id, clientX: x, clientY: y, timeStamp: time } = event;
    this.drag = { id, x, y, from: this.position, isMoving: false, last: { x, time }, speed: 0 };
    window.addEventListener('pointermove', this.handleMove);
    window.addEventListener('pointerup', this.handleUp);
    window.addEventListener('pointercancel', this.handleUp);
  };

  private handleMove = (event: PointerEvent) => {
    const { drag } = this;
    if (!drag || event.pointerId !== drag.id) return;
    const way = event.clientX - drag.x;
    if (!drag.isMoving) {
      if (Math.abs(event.clientY - drag.y) > SLOP) return this.endDrag();
      if (Math.abs(way) < SLOP || this.limit(drag.from + way) === drag.from) return;
      drag.isMoving = true;
      drag.x = event.clientX;
      this.emit('start');
    }
    const time = event.timeStamp - drag.last.time;
    if (time > 0) drag.speed = (event.clientX - drag.last.x) / time;
    drag.last = { x: event.clientX, time: event.timeStamp };
    this.place(this.limit(drag.from + event.clientX - drag.x));
  };

  private handleUp = (event: PointerEvent) => {
    const { drag } = this;
    if (!drag || event.pointerId !== drag.id) return;
    this.endDrag();
    if (!drag.isMoving) return;

    const isStill = event.timeStamp - drag.last.time > 100;
    const isFlick = event.type === 'pointerup' && !isStill && Math.abs(drag.speed) > FLICK_SPEED;
    const direction: Side = isFlick
      ? drag.speed < 0
        ? 'left'
        : 'right'
      : this.position < drag.from
        ? 'left'
        : 'right';
    const side: Side = this.state !== 'closed' ? this.state : this.position < 0 ? 'right' : 'left';
    const isPastHalf = Math.abs(this.position) > Math.abs(this.placeOf(side)) / 2;
    const opens = this.position !== 0 && (isFlick ? direction !== side : isPastHalf);
    this.emit('end', { isFlick, direction, isPastHalf });
    // A listener may already have closed it.
    if (this.arrival) return;
    if (opens) this.moveTo(side);
    else if (this.state === 'closed') this.moveTo('closed');
    else this.close();
  };

  private endDrag() {
    this.drag = undefined;
    window.removeEventListener('pointermove', this.handleMove);
    window.removeEventListener('pointerup', this.handleUp);
    window.removeEventListener('pointercancel', this.handleUp);
  }

  private limit(position: number): number {
    const { min, max, disabledSide } = this.options;
    const lowest = disabledSide === 'right' ? 0 : min;
    const highest = disabledSide === 'left' ? 0 : max;
    return Math.min(Math.max(position, lowest), highest);
  }
}

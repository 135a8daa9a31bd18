/**
 * Keeps a flyout open while the pointer moves towards it across other entries. When the pointer stops, the entry
 * beneath it is opened.
 */
interface Point {
  clientX: number;
  clientY: number;
}

/** In ms. Pointer events can be late on a busy machine. */
const REST = 200;
/** Number of pointer positions used to determine the direction. */
const TRACE = 4;
/** In px. People do not move the pointer in a straight line. */
const TOLERANCE = 24;

export class MenuAim<T> {
  private readonly trace: Point[] = [];
  private shown?: T;
  private entered?: T;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    /** Shows only the flyout of this entry. */
    private readonly show: (entry?: T) => void,
    private readonly findFlyout: () => Element | null | undefined,
  ) {}

  enter(entry: T, point: Point) {
    this.entered = entry;
    this.move(point);
  }

  leave(entry: T, point: Point) {
    if (this.entered === entry) this.entered = undefined;
    this.move(point);
  }

  move({ clientX, clientY }: Point) {
    this.trace.push({ clientX, clientY });
    if (this.trace.length > TRACE) this.trace.shift();
    clearTimeout(this.timer);
    if (this.entered === this.shown) return;
    if (this.isAiming()) this.timer = setTimeout(() => this.settle(), REST);
    else this.settle();
  }

  /** Opens the entry's flyout immediately, for example on keyboard focus. */
  settle(entry = this.entered) {
    clearTimeout(this.timer);
    this.entered = entry;
    if (entry === this.shown) return;
    this.shown = entry;
    this.show(entry);
  }

  dispose() {
    clearTimeout(this.timer);
  }

  /**
   * Whether the pointer is moving towards the open flyout: within the triangle between its start and the flyout's near
   * side.
   */
  private isAiming(): boolean {
    const flyout = this.shown === undefined ? null : this.findFlyout()?.getBoundingClientRect();
    const [start] = this.trace;
    const now = this.trace.at(-1);
    if (!flyout?.width || !start || !now) return false;
    const side = flyout.left + flyout.width / 2 > start.clientX ? flyout.left : flyout.right;
    const way = side - start.clientX;
    const done = (now.clientX - start.clientX) / way;
    if (!way || done <= 0 || done > 1) return false;
    const edgeAt = (edge: number) => start.clientY + (edge - start.clientY) * done;
    return now.clientY >= edgeAt(flyout.top - TOLERANCE) && now.clientY <= edgeAt(flyout.bottom + TOLERANCE);
  }
}

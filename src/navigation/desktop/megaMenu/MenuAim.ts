/**
 * Lets the pointer travel from an entry into its flyout across other entries: as long as it heads for the flyout,
 * the flyout stays. Where the pointer comes to rest counts in the end.
 */
interface Point {
  clientX: number;
  clientY: number;
}

/** On a busy machine the moves of a hand come slowly. */
const REST = 200;
/** So many moves show the direction. */
const TRACE = 4;
/** A hand does not move in straight lines. */
const TOLERANCE = 24;

export class MenuAim<T> {
  private readonly trace: Point[] = [];
  private shown?: T;
  private entered?: T;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(
    /** Shows the flyout of this entry and no other. */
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

  /** Without waiting, as the keyboard does. */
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

  /** Whether the pointer is between where it came from and the near side of the open flyout. */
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

/**
 * Lets users reorder the children of an element by mouse, touch or keyboard. Only this module uses the drag-and-drop
 * library; components use it through `useSortableList`.
 */
import {
  Accessibility,
  DragDropManager,
  type Draggable,
  KeyboardSensor,
  PointerActivationConstraints,
  PointerSensor,
} from '@dnd-kit/dom';
import { isSortable, Sortable } from '@dnd-kit/dom/sortable';
import './sortable.css';

export interface SortableListOptions {
  /** Selector for the children that can be moved. */
  items: string;
  /** Selector for the button inside each item by which it is dragged. */
  handle: string;
  /** Selector for the container or an element around it. A drop outside it changes nothing. */
  dropArea?: string;
  /** Called after a drop that changed the order. The elements are already in the new order. */
  onMove: (from: number, to: number) => void;
}

const transition = { duration: 150, easing: 'ease-out' };
/** In pixels, since users often drag beyond the first or last place. */
const DROP_TOLERANCE = 40;
let nextId = 0;

export class SortableList {
  private readonly manager: DragDropManager;
  private readonly sortables = new Map<Element, Sortable>();
  private isDisabled = false;

  constructor(
    private readonly container: HTMLElement,
    private readonly options: SortableListOptions,
  ) {
    this.manager = new DragDropManager({
      sensors: [
        // Dragging starts without a long press, as the handle has no other function.
        PointerSensor.configure({
          activationConstraints: () => [new PointerActivationConstraints.Distance({ value: 4 })],
        }),
        KeyboardSensor,
      ],
      plugins: defaults =>
        defaults.map(plugin => (plugin === Accessibility ? this.configureAnnouncements() : plugin)),
    });
    this.manager.monitor.addEventListener('dragend', ({ operation: { source }, canceled }) => {
      if (canceled || !isSortable(source) || source.index === source.initialIndex) return;
      options.onMove(source.initialIndex, source.index);
    });
    // Captured on the window, so that it runs before the library's own listener.
    if (options.dropArea) window.addEventListener('pointerup', this.cancelOutside, true);
    this.refresh();
  }

  get disabled() {
    return this.isDisabled;
  }

  set disabled(disabled: boolean) {
    this.isDisabled = disabled;
    for (const sortable of this.sortables.values()) sortable.disabled = disabled;
  }

  /** Call it when items were added, removed or moved other than by dragging. */
  refresh() {
    // During a drag, a copy marks the place of the dragged item.
    const elements = [...this.container.children].filter(
      child => child.matches(this.options.items) && !child.hasAttribute('data-dnd-placeholder'),
    );
    for (const [element, sortable] of this.sortables) {
      if (elements.includes(element)) continue;
      sortable.destroy();
      this.sortables.delete(element);
    }
    elements.forEach((element, index) => {
      const sortable = this.sortables.get(element);
      if (sortable) sortable.index = index;
      else this.register(element, index);
    });
  }

  destroy() {
    window.removeEventListener('pointerup', this.cancelOutside, true);
    for (const sortable of this.sortables.values()) sortable.destroy();
    this.sortables.clear();
    this.manager.destroy();
  }

  private readonly cancelOutside = ({ clientX: x, clientY: y }: PointerEvent) => {
    const { dropArea } = this.options;
    if (!dropArea || !this.manager.dragOperation.status.dragging) return;
    const box = this.container.closest(dropArea)?.getBoundingClientRect();
    if (box && Math.max(box.left - x, x - box.right, box.top - y, y - box.bottom) > DROP_TOLERANCE)
      this.manager.actions.stop({ canceled: true });
  };

  private register(element: Element, index: number) {
    const handle = element.querySelector(this.options.handle) ?? undefined;
    handle?.setAttribute('data-sortable-handle', '');
    handle?.setAttribute('aria-roledescription', we.i18n.get('sortable.handle'));
    nextId += 1;
    const input = { id: nextId, index, element, handle, transition, disabled: this.isDisabled };
    this.sortables.set(element, new Sortable(input, this.manager));
  }

  private configureAnnouncements() {
    type DragEvent = { operation: { source: Draggable | null }; canceled?: boolean };
    const position = ({ operation: { source } }: DragEvent) => [
      isSortable(source) ? source.index + 1 : 0,
      this.sortables.size,
    ];
    // Picking up an item immediately fires an event for its own place, which must not replace that announcement.
    let announced = 0;
    const hasMoved = (event: DragEvent) => {
      const previous = announced;
      [announced] = position(event);
      return announced !== previous;
    };
    return Accessibility.configure({
      screenReaderInstructions: { draggable: we.i18n.get('sortable.instructions') },
      announcements: {
        dragstart: (event: DragEvent) => {
          [announced] = position(event);
          return we.i18n.get('sortable.picked-up', position(event));
        },
        dragover: (event: DragEvent) =>
          hasMoved(event) ? we.i18n.get('sortable.moved', position(event)) : undefined,
        dragend: (event: DragEvent) =>
          event.canceled
            ? we.i18n.get('sortable.cancelled')
            : we.i18n.get('sortable.dropped', position(event)),
      },
    });
  }
}

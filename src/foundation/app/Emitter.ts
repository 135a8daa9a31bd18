/**
 * The app's event base. `Emitter.call(object)` gives an object its own listener table,
 * `Emitter.extend(target)` adds `on`, `off`, `emit` and `emitAsync`; classes may also extend it directly.
 */
type Listener<T> = (data: T) => void;
type Listeners = Map<string, Listener<never>[]>;

/** What an emitter with the event table `Events` (event name → data) can do. */
export interface EmitterMembers<Events extends object = Record<string, unknown>> {
  on<K extends keyof Events & string>(event: K, listener: Listener<Events[K]>): void;
  off<K extends keyof Events & string>(event: K, listener?: Listener<Events[K]>): void;
  emit<K extends keyof Events & string>(event: K, ...data: EventData<Events[K]>): void;
  emitAsync<K extends keyof Events & string>(event: K, ...data: EventData<Events[K]>): void;
}
type EventData<T> = undefined extends T ? [data?: T] : unknown extends T ? [data?: T] : [data: T];

const tables = new WeakMap<object, Listeners>();

function tableOf(owner: object): Listeners {
  const known = tables.get(owner);
  if (known) return known;
  const table: Listeners = new Map();
  tables.set(owner, table);
  return table;
}

const members = {
  on(this: object, event: string, listener: Listener<never>) {
    const table = tableOf(this);
    table.set(event, [...(table.get(event) ?? []), listener]);
  },
  off(this: object, event: string, listener?: Listener<never>) {
    const table = tableOf(this);
    table.set(event, listener ? (table.get(event) ?? []).filter(known => known !== listener) : []);
  },
  emit(this: object, event: string, data?: unknown) {
    for (const listener of tableOf(this).get(event) ?? []) (listener as Listener<unknown>)(data);
  },
  emitAsync(this: EmitterMembers, event: string, data?: unknown) {
    setTimeout(() => this.emit(event, data), 0);
  },
};

interface EmitterBase {
  new <Events extends object = Record<string, unknown>>(): EmitterMembers<Events>;
  /** Gives `owner` a listener table of its own. */
  call(owner: object): void;
  /** Adds the four operations to `target` and returns it. */
  extend<T extends object>(target: T): T & EmitterMembers;
}

function EmitterConstructor(this: object): void {
  tables.set(this, new Map());
}
Object.assign(EmitterConstructor.prototype, members);

export const Emitter = Object.assign(EmitterConstructor, {
  extend: <T extends object>(target: T) => Object.assign(target, members),
}) as unknown as EmitterBase;

declare global {
  var Emitter: EmitterBase;
}
globalThis.Emitter = Emitter;

/** Tells how a control was activated: by a pointer, or by which key. */

/** The parts of an event that say which key it was; older screens pass plain objects. */
type KeyedEvent = {
  type?: string;
  key?: unknown;
  code?: string;
  which?: number;
  charCode?: number;
  keyCode?: number;
};
type MaybeEvent = KeyedEvent | null | undefined;

enum TriggerKey {
  Enter = 13,
  Space = 32,
}

export function isKeyboardEvent(event: MaybeEvent): boolean {
  if (!event) return false;
  if (typeof event.key === 'string') return true;
  return (!!event.which && event.type !== 'click') || !!event.charCode || !!event.keyCode;
}

/** Enter or Space. */
export function isTriggerKey(event: MaybeEvent): boolean {
  if (!event) return false;
  const { key } = event;
  if (typeof key === 'string' && key) return key in TriggerKey || key.charCodeAt(0) in TriggerKey;
  return (event.which || event.charCode || event.keyCode || 0) in TriggerKey;
}

export const isKeyboardSubmitEvent = (event: MaybeEvent) => isKeyboardEvent(event) && isTriggerKey(event);
export const isTriggerEvent = (event: MaybeEvent) =>
  !!event && (!isKeyboardEvent(event) || isTriggerKey(event));
export const isKeyboardNavEvent = (event: MaybeEvent) => event?.code === 'Tab' || event?.key === 'Tab';

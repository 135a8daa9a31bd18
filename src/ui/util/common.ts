/** General helper functions for data, also available as `we.util.common`. */
import { zura } from '~/foundation/app/zura';

type Data = Record<string, unknown>;
const isData = (value: unknown): value is Data => typeof value === 'object' && value !== null;

export const isDefined = <T>(value: T | null | undefined): value is T =>
  value !== null && value !== undefined;

/** A deep copy. Functions in it are left out. */
export function copy<T>(value: T): T {
  if (Array.isArray(value)) return value.map(copy) as T;
  if (!isData(value)) return value;
  if (value instanceof Date) return new Date(value) as T;
  const entries = Object.entries(value).filter(([, member]) => typeof member !== 'function');
  return Object.fromEntries(entries.map(([key, member]) => [key, copy(member)])) as T;
}

/** Changes and returns `target`; later sources take precedence. */
export const extend = <T extends object, S extends object>(
  target: T,
  ...sources: (S | null | undefined)[]
): T & S => Object.assign(target ?? {}, ...sources) as T & S;

export const mergeObjects = <A extends object, B extends object>(
  first?: A | null,
  second?: B | null,
): A & B => ({ ...first, ...second }) as A & B;

/**
 * Gives `target` the members of `source` and removes all others. It stays the same object, so all references to it see
 * the change.
 */
export function replaceObject<T extends object>(target: T, source: T): T {
  for (const key of Object.keys(target)) if (!(key in source)) delete (target as Data)[key];
  return Object.assign(target, source);
}

export const removeNoneValues = <T extends object>(object: T): Partial<T> =>
  Object.fromEntries(Object.entries(object).filter(([, value]) => isDefined(value))) as Partial<T>;

export const invert = (object: Record<string, string | number>): Record<string, string> =>
  Object.fromEntries(Object.entries(object).map(([key, value]) => [value, key]));

/** The values that are in only one of the two lists. */
export const diffArrays = <T>(first: T[], second: T[]): T[] => [
  ...first.filter(value => !second.includes(value)),
  ...second.filter(value => !first.includes(value)),
];

/** Runs `fn` once, `delay` ms after the last call; `onSkip` runs for each call that a later one replaced. */
export function debounce<A extends unknown[]>(fn: (...args: A) => void, delay: number, onSkip?: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (...args: A) => {
    if (timer) {
      clearTimeout(timer);
      onSkip?.();
    }
    timer = setTimeout(() => {
      timer = undefined;
      fn(...args);
    }, delay);
  };
}

export const wait = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms));

/** Parses "name=value" pairs. Invalid percent-encoding is left unchanged. */
export const parseURLParams = (query: string): Record<string, string> =>
  Object.fromEntries(new URLSearchParams(query ?? ''));

export const urlSearchString2Object = (search: string) => parseURLParams((search ?? '').replace(/^\?/, ''));

export const escapeRegExp = (text: string) => text.replace(/[\\^$.*+?()[\]{}|/-]/g, '\\$&');

export const roundTo = (value: number, decimals = 0) => Math.round(value * 10 ** decimals) / 10 ** decimals;

/** Returns the same number for the same text; used for the colours of avatars. */
export function strToHash(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i += 1) hash = (hash * 31 + text.charCodeAt(i)) | 0;
  return hash;
}

export function dataURItoBlob(uri: string): Blob | undefined {
  const parts = /^data:([^;,]+);base64,(.*)$/s.exec(uri);
  if (!parts) return undefined;
  try {
    const bytes = Uint8Array.from(atob(parts[2]), character => character.charCodeAt(0));
    return new Blob([bytes], { type: parts[1] });
  } catch {
    return undefined;
  }
}

const common = {
  copy,
  extend,
  mergeObjects,
  replaceObject,
  removeNoneValues,
  isDefined,
  invert,
  diffArrays,
  debounce,
  wait,
  parseURLParams,
  urlSearchString2Object,
  escapeRegExp,
  roundTo,
  strToHash,
  dataURItoBlob,
};

declare global {
  interface WeUtil {
    common: typeof common;
  }
}
zura.deploy('we.util.common', () => common);

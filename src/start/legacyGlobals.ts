/** Small global functions used by older modules: deferreds, nested values, sizes. */
import '~/foundation/app/Deferred';

/** The nested value at a dotted path, or undefined if part of the path is missing. */
const nestedValue = (object: unknown, path: string): unknown =>
  path
    .split('.')
    .reduce<unknown>((value, name) => (value as Record<string, unknown> | null | undefined)?.[name], object);

/** The estimated memory size of a value in bytes. */
function estimatedSize(value: unknown): number {
  const seen = new Set<object>();
  const measure = (part: unknown): number => {
    if (typeof part === 'string') return part.length * 2;
    if (typeof part === 'number') return 8;
    if (typeof part === 'boolean') return 4;
    if (typeof part !== 'object' || part === null || seen.has(part)) return 0;
    seen.add(part);
    return Object.entries(part).reduce((sum, [key, member]) => sum + key.length * 2 + measure(member), 0);
  };
  return measure(value);
}

declare global {
  var undefsafe: (object: unknown, path: string) => unknown;
  var sizeof: (value: unknown) => number;
}
Object.assign(globalThis, { undefsafe: nestedValue, sizeof: estimatedSize });

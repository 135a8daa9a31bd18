/** Asserts that a value exists, if the demo's data guarantees it, such as the post of a comment. */
export function present<T>(value: T | null | undefined): T {
  if (value === null || value === undefined)
    throw new Error('The demo data is inconsistent: a value is missing');
  return value;
}

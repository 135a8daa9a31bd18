/** For a value that the demo's own data guarantees, such as a comment's post. A missing one is a bug in the demo. */
export function present<T>(value: T | null | undefined): T {
  if (value === null || value === undefined)
    throw new Error('The demo data is inconsistent: a value is missing');
  return value;
}

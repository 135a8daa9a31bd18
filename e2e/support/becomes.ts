/** Waiting for values that only reading can tell. */
import { isDeepStrictEqual } from 'node:util';
import { expect } from 'vitest';

/** Reads a value repeatedly until it equals the expected one. */
export const becomes = <T>(read: () => T | Promise<T>, value: T) =>
  expect.poll(read, { interval: 20, timeout: 15_000 }).toEqual(value);

/** Waits until a value no longer changes, such as a position while pictures load, and returns it. */
export async function settles<T>(read: () => T | Promise<T>): Promise<T> {
  const value = await read();
  await new Promise(resolve => setTimeout(resolve, 500));
  return isDeepStrictEqual(await read(), value) ? value : settles(read);
}

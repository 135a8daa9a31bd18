/** Waits until a value that is read again and again equals the expected one. */
import { expect } from 'vitest';

export const becomes = <T>(read: () => T | Promise<T>, value: T) =>
  expect.poll(read, { interval: 20, timeout: 15_000 }).toEqual(value);

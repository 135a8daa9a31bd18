/** Reads a value repeatedly until it equals the expected one. */
import { expect } from 'vitest';

export const becomes = <T>(read: () => T | Promise<T>, value: T) =>
  expect.poll(read, { interval: 20, timeout: 15_000 }).toEqual(value);

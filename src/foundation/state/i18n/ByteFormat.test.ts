/*
 * Checks both directions of the size conversion, including the results for zero, the step below 1
 * KB and text without a unit.
 */
import { expect, test } from 'vitest';
import { formatBytes, unformatBytes } from './ByteFormat';

test('sizes are formatted in steps of 1024, and can be parsed again', () => {
  expect([0, 1023, 1536, 25 * 1024 ** 2, 1024 ** 3].map(formatBytes)).toEqual([
    undefined,
    '1023 B',
    '1.5 KB',
    '25.0 MB',
    '1.0 GB',
  ]);
  expect(['1.5 mb', '7 B', '12'].map(unformatBytes)).toEqual([1.5 * 1024 ** 2, 7, undefined]);
});

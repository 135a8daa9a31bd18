/** Formats file sizes, such as "1.5 MB", and parses them. */
const units = [
  { unit: 'GB', size: 1024 ** 3 },
  { unit: 'MB', size: 1024 ** 2 },
  { unit: 'KB', size: 1024 },
];

export function formatBytes(bytes?: number | null): string | undefined {
  if (!bytes) return undefined;
  // The units run from largest to smallest, so the first match is the largest that fits: 1536
  // gives 1536 / 1024, "1.5 KB".
  const scale = units.find(({ size }) => bytes >= size);
  return scale ? `${(bytes / scale.size).toFixed(1)} ${scale.unit}` : `${bytes} B`;
}

export function unformatBytes(text: string): number | undefined {
  const parts = text.split(' ');
  if (parts.length !== 2) return undefined;
  // "B" has no entry and counts as 1, so "7 B" gives 7.
  const scale = units.find(({ unit }) => unit === parts[1].toUpperCase());
  return Number.parseFloat(parts[0]) * (scale?.size ?? 1);
}

export const ByteFormat = { formatBytes, unformatBytes };

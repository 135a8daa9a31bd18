/** Parses the stored numbers of a hero image, which can be missing or invalid. */
type Stored = string | number | undefined;

function readNumber(value: Stored, fallback: number, min: number, max: number) {
  const number = Number.parseFloat(String(value));
  return Number.isNaN(number) ? fallback : Math.min(Math.max(number, min), max);
}

export const heroImageValueUtil = {
  toMobileZonePercentage: (value: Stored) => readNumber(value, 50, 0, 100),

  toOverlayOpacity: (value: Stored) => readNumber(value || undefined, 1, 0.1, 1),

  /** Percentages are relative to the window's height. */
  toFixedHeightCss(value: Stored, defaultHeight = 300) {
    const [, number = defaultHeight, unit] = /^(\d+(?:\.\d+)?)(%|px)?$/.exec(String(value)) ?? [];
    return `${number}${unit === '%' ? 'vh' : 'px'}`;
  },
};

/** Illustrations for subjects without a photograph. */
import { INDOORS } from './indoors';
import { OUTDOORS } from './outdoors';
import { SHEET } from './shapes';

/**
 * If both groups had the same name, the outdoor drawing would win.
 */
const DRAWINGS = { ...INDOORS, ...OUTDOORS };

export type DrawingName = keyof typeof DRAWINGS;

/**
 * `Object.hasOwn` rejects inherited names such as `constructor`, which `in` would accept.
 */
export const isDrawing = (name: string): name is DrawingName => Object.hasOwn(DRAWINGS, name);

export const drawingSvg = (name: DrawingName) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${SHEET.width}" height="${SHEET.height}">${DRAWINGS[name].join('')}</svg>`;

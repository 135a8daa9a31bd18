/** Reads and writes a widget's settings, which its wrapper in the editor stores as JSON. */
import { encodeArrows } from '~/ui/util/ui/html';

export const serializeWidgetValues = (values: object): string => encodeArrows(JSON.stringify(values));

export function readWidgetValues(element: Element): Record<string, unknown> | undefined {
  try {
    return JSON.parse(element.getAttribute('data-react-values') ?? '') ?? undefined;
  } catch {
    return undefined;
  }
}

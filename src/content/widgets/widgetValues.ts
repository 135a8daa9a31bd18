/** A widget's settings, which its wrapper in the editor carries as JSON. */
export const serializeWidgetValues = (values: object): string => JSON.stringify(values);

export function readWidgetValues(element: Element): Record<string, unknown> | undefined {
  try {
    return JSON.parse(element.getAttribute('data-react-values') ?? '') ?? undefined;
  } catch {
    return undefined;
  }
}

/**
 * Returns the element to focus in a view: the first field to fill in. On touch devices it is the title, because the
 * keyboard would cover the view.
 */
export function findFocus(view: Element | null | undefined): HTMLElement | null {
  const fields = [...(view?.querySelectorAll<HTMLInputElement>('.input-group input:enabled') ?? [])];
  const open = we.touch ? [] : fields.filter(({ readOnly, offsetParent }) => !readOnly && offsetParent);
  return open.find(({ value }) => !value) ?? open[0] ?? view?.querySelector<HTMLElement>('h2, h3') ?? null;
}

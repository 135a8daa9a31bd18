/** Whoever types goes on right away. On a phone the keyboard would cover the view, so its title gets the focus. */
export function findFocus(view: Element | null | undefined): HTMLElement | null {
  const fields = [...(view?.querySelectorAll<HTMLInputElement>('.input-group input:enabled') ?? [])];
  const open = we.touch ? [] : fields.filter(({ readOnly, offsetParent }) => !readOnly && offsetParent);
  return open.find(({ value }) => !value) ?? open[0] ?? view?.querySelector<HTMLElement>('h2, h3') ?? null;
}

/** Reads texts edited in place. The empty paragraph that remains after editing an empty field counts as no text. */
export const isBlankText = (text: Element) => !text.textContent.trim() && !text.querySelector(':not(br, p)');

export const readTypedHTML = (text: Element | null): string | undefined =>
  text && isBlankText(text) ? '' : text?.innerHTML;

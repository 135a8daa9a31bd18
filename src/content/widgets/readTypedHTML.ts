/** The markup of a text that is edited in place. The empty paragraph that a visit of the caret leaves is no text. */
export const isBlankText = (text: Element) => !text.textContent.trim() && !text.querySelector(':not(br, p)');

export const readTypedHTML = (text: Element | null): string | undefined =>
  text && isBlankText(text) ? '' : text?.innerHTML;

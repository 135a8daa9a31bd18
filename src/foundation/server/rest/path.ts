/** Builds paths with ids, which may come from the address bar: each id becomes exactly one encoded segment. */
export function path(texts: TemplateStringsArray, ...ids: string[]): string {
  return texts.reduce((start, text, index) => start + segment(ids[index - 1]) + text);
}

export function segment(id: string): string {
  if (id === '.' || id === '..') throw new TypeError(`"${id}" is not a valid id.`);
  return encodeURIComponent(id);
}

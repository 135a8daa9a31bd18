/** Media blocks in stored content keep their preview as an inline background image. */
const percentEncode = (character: string) => `%${character.charCodeAt(0).toString(16).padStart(2, '0')}`;

/** The stored form. No character of the URL can end the value. */
export const backgroundStyle = (url: string) =>
  `background-image: url('${url.replace(/['\\\n\r\f]/g, percentEncode)}')`;

/** The URL inside a `url(…)` value, or an empty string. */
export const unwrapCssUrl = (value = '') => /url\((["']?)(.*)\1\)/.exec(value)?.[2] ?? '';

export const readBackground = (element?: HTMLElement | null) => unwrapCssUrl(element?.style.backgroundImage);

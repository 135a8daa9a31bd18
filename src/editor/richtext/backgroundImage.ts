/** Reads and writes the inline background images with which media blocks store their preview. */
const percentEncode = (character: string) => `%${character.charCodeAt(0).toString(16).padStart(2, '0')}`;

/** Returns the stored form. Characters that could end the CSS value are encoded. */
export const backgroundStyle = (url: string) =>
  `background-image: url('${url.replace(/['\\\n\r\f]/g, percentEncode)}')`;

/** Returns the URL inside a `url(…)` value, or an empty string. */
export const unwrapCssUrl = (value = '') => /url\((["']?)(.*)\1\)/.exec(value)?.[2] ?? '';

export const readBackground = (element?: HTMLElement | null) => unwrapCssUrl(element?.style.backgroundImage);

/** The markup that the editor writes for pictures, galleries, videos and attachments. */
import { HERE } from '../http/links';
import { type PhotoName, photoSize, photoUrl } from '../media/pictures';
import { type VideoName, videoUrl } from '../media/videos';

/**
 * Ampersands go first: in the other order, the ampersand of a new quote entity would be escaped
 * again. Pass plain text, since an entity in it would be escaped a second time. Single quotes
 * stay, so the result fits only between double quotes.
 */
const attribute = (text: string) => text.replace(/&/g, '&amp;').replace(/"/g, '&quot;');

/**
 * A text that starts with a tag counts as a block and stays as it is, except for a, em and strong,
 * which can begin a sentence and still need a paragraph. The space or bracket after the name keeps
 * tags such as article from passing as a. A text beginning with any other inline tag, for instance
 * u, isn't wrapped.
 */
export const paragraphs = (...texts: string[]) =>
  texts
    .map(text => (text.startsWith('<') && !/^<(a|em|strong)[ >]/.test(text) ? text : `<p>${text}</p>`))
    .join('');

/**
 * Takes width and height from the photo itself. The title serves as the alternative text too;
 * without one, both attributes are present but empty.
 */
export function picture(name: PhotoName, title = ''): string {
  const { width, height } = photoSize(name);
  return `<img src="${photoUrl(name)}" width="${width}" height="${height}" title="${attribute(title)}" alt="${attribute(title)}">`;
}

/**
 * Ordered by the number of pictures, starting with one, so the names are one behind the count: two
 * pictures get "one", four get "three".
 */
const SIZE_CLASSES = ['single', 'one', 'two', 'three', 'multiple'];

export function gallery(type: 'thumbnails' | 'slideshow', pictures: [PhotoName, string][]): string {
  // The minimum caps the position: five pictures and nine pictures both arrive at index 4,
  // "multiple". At least one picture is needed, as an empty list would lead to index -1.
  const sizeClass = SIZE_CLASSES[Math.min(pictures.length, SIZE_CLASSES.length) - 1];
  const figures = pictures.map(([name, title], index) => {
    const { width, height } = photoSize(name);
    // Two pictures have the same size, otherwise the first one is larger.
    const size = index > 0 || pictures.length === 2 ? 'w_257,h_257' : 'w_520,h_314';
    // Inserts the crop into the photo's address, directly behind the upload segment. Only the
    // background uses this smaller version; data-src and the width and height attributes still
    // describe the whole photo.
    const tile = photoUrl(name).replace('/upload/', `/upload/c_fill,${size}/`);
    return (
      `<figure class="gallery-image" data-src="${photoUrl(name)}" title="${attribute(title)}" ` +
      `data-label="${name}.jpg" style="background-image: url('${tile}');" width="${width}" height="${height}"></figure>`
    );
  });
  return (
    `<div class="picture-gallery plugin mceNonEditable ${sizeClass}" contenteditable="false" data-type="${type}">` +
    `${figures.join('')}</div>`
  );
}

export const VIDEO_URL = videoUrl('flight');
export const VIDEO_STILL = videoUrl('flight', 'jpg');

/**
 * Builds the editor's placeholder for a video: a still image as background, with the address and
 * the player kept in data attributes.
 */
export function video(title: string, name: VideoName = 'flight'): string {
  // The player's own quotes and angle brackets would end the attribute early, so it is
  // percent-encoded, and whoever reads data-html has to decode it. Its source is empty; the
  // video's address is in data-url.
  const player = encodeURIComponent('<video controls preload="metadata" class="video"><source></video>');
  return (
    `<div class="video mceNonEditable" contenteditable="false" style="background-image: url('${videoUrl(name, 'jpg')}')" ` +
    `title="${attribute(title)}" data-url="${videoUrl(name)}" data-html="${player}"><div class="blocker"></div></div>`
  );
}

/**
 * The name, without its ending, appears in the address and below the title. The size is a label
 * from the caller and isn't measured. Title and size are inserted as markup, without escaping.
 */
export function attachment(name: string, ending: 'pdf' | 'wav', title: string, size: string): string {
  // Audio is served under the path for videos: Hangar-choir as wav is found under media/video,
  // while a pdf is found under media/raw.
  const kind = ending === 'pdf' ? 'raw' : 'video';
  const address = `${HERE}/media/${kind}/upload/v1/files/${name}.${ending}`;
  return (
    `<a class="attachment ${ending} mceNonEditable" contenteditable="false" href="${address}" target="_blank">` +
    `<span class="inner"><span class="title">${title}</span><small>${name}.${ending}</small>` +
    `<span class="size">${size}</span></span></a>`
  );
}

/** Contains an update's pictures, videos and files, separate from the text. */
export const mediaBox = (...items: string[]) => `<div class="media-box">${items.join('')}</div>`;

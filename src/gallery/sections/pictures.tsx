/** The gallery's pictures: in texts, above updates, in grids, and full screen after a click. */

import { App } from '~/foundation/app/App';
import { setMarkup } from '~/foundation/app/markup';
import { NativeBridge } from '~/foundation/runtime/NativeBridge';
import { GridGallery, type GridGalleryItem } from '~/ui/media/gridGallery';
import { FullscreenPreviewWrapper } from '~/ui/media/photoViewer/FullscreenPreviewWrapper';
import { createMediaBox, renderSmartTags } from '~/ui/util/text/mediaBox';
import { loadImages, optimizeImages } from '~/ui/util/ui/images';
import { Column, Example, MarkupExample } from '../Example';
import type { GallerySection } from '../GallerySection';

/**
 * Width and height of each file in pixels, under its name without the ending. The order counts,
 * because the samples pick photos by position: the first is wide, the second upright. The const
 * assertion keeps the names and pairs exact for the type below.
 */
const photos = {
  alps: [1600, 756],
  thistle: [1600, 2074],
  harbour: [1600, 1280],
  cat: [1600, 797],
  canyon: [1600, 1172],
  allium: [1600, 2030],
  sheep: [1600, 778],
  hut: [1600, 1231],
  plane: [1600, 1120],
  village: [1600, 868],
} as const;
type Photo = keyof typeof photos;
/**
 * Object.keys returns plain strings, hence the cast. It keeps the order of the table above.
 */
const names = Object.keys(photos) as Photo[];

const media = (kind: string, file: string) => `${App.secureCdnURL}/media/${kind}/upload/v1/${file}`;
/**
 * For 'cat' this gives the CDN's address and /media/image/upload/v1/photos/cat.jpg. The list of
 * grid images calls it while the module loads, so the address must be set by then.
 */
const photo = (name: Photo) => media('image', `photos/${name}.jpg`);

/**
 * The order matters: optimizeImages works on the string before it becomes elements, and loadImages
 * needs the elements in the target.
 */
function showText(target: HTMLElement) {
  const [[wide, high], [width, height]] = [photos.alps, photos.thistle];
  const cells = names
    .slice(0, 4)
    .map(name => `<figure class="gallery-image" data-src="${photo(name)}"></figure>`);
  // The second picture is scaled to a width of 300 and keeps its proportions: 300 * 2074 / 1600 is
  // 388.875, rounded to 389. The first one states its original size in data attributes instead.
  const text = optimizeImages(`
    <p>The path starts behind the old station.</p>
    <p><img src="${photo('alps')}" title="<b>Above</b> the clouds" data-original-width="${wide}" data-original-height="${high}"></p>
    <p>After two hours you reach the first thistles.</p>
    <p><img src="${photo('thistle')}" width="300" height="${Math.round((300 * height) / width)}"></p>
    <div class="picture-gallery multiple">${cells.join('')}</div>`);
  setMarkup(target, text);
  loadImages(target);
}

/**
 * Returns a build function for a run of photos. A count of 1 and a first of 1 cover index 1 alone,
 * the upright photo; a count of 3 takes indexes 0 to 2, and 10 takes the whole table.
 */
const showUpdate =
  (count: number, first = 0) =>
  (target: HTMLElement) => {
    const images = names.slice(first, first + count).map(name => {
      const [width, height] = photos[name];
      return `<img src="${photo(name)}" width="${width}" height="${height}" title="${name}">`;
    });
    const more = document.createElement('a');
    more.href = '#post';
    const box = createMediaBox(optimizeImages(images.join(''), 'updates'), more);
    // The box may be missing, and then the target keeps what it has. Otherwise the box replaces
    // the content, so a second run doesn't add another one.
    if (box) target.replaceChildren(box);
  };
/**
 * Built once, so each example gets the same function on each render.
 */
const updates = [showUpdate(1), showUpdate(1, 1), showUpdate(3), showUpdate(10)];

const showTags = (target: HTMLElement) =>
  renderSmartTags(
    `<p>The new rules: [attachment href="${media('raw', 'files/handbook.pdf')}" title="Handbook" size="204800"]</p>`,
    target,
  );

const images = names.map((name): GridGalleryItem => {
  const [width, height] = photos[name];
  return { type: 'image', filename: photo(name), width, height, title: name };
});

/**
 * Makes a new element on each call, so each render of Pictures gets one of its own. The addresses
 * travel as data attributes, and the item itself has only the element and a square ratio.
 */
function createVideo(): GridGalleryItem {
  const el = document.createElement('div');
  el.dataset.url = media('video', 'videos/flight.webm');
  el.dataset.preview = media('video', 'videos/flight.jpg');
  return { type: 'video', el, aspectRatio: 1 };
}

/**
 * The grids cut their items from one list: index 1 alone, indexes 2 and 3, all ten, and the first
 * two with the video as third. Only the first and the last example are wrapped for the full-screen
 * preview.
 */
function Pictures() {
  return (
    <Column>
      <Example title="In a text">
        <FullscreenPreviewWrapper>
          <MarkupExample build={showText} />
        </FullscreenPreviewWrapper>
      </Example>
      <Example title="Above updates: wide, upright, three, ten">
        {updates.map((build, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes.
          <MarkupExample key={index} build={build} />
        ))}
      </Example>
      <Example title="Attachments of older texts">
        <MarkupExample build={showTags} />
      </Example>
      <Example title="Grids: one, two, ten that collapse, three with a video">
        <FullscreenPreviewWrapper>
          <GridGallery data={images.slice(1, 2)} />
          <GridGallery data={images.slice(2, 4)} />
          <GridGallery data={images} collapsible />
          <GridGallery data={[...images.slice(0, 2), createVideo()]} full />
        </FullscreenPreviewWrapper>
      </Example>
    </Column>
  );
}

export const pictures: GallerySection = {
  title: 'Pictures',
  // Sets the loader before the pictures are rendered, so it is there for the first click. One that
  // exists already is kept, and the viewer's code is only fetched when the loader is called.
  render: () => {
    // The app sets this during its start, which the gallery skips.
    NativeBridge.loadPhotoViewer ??= () => import('~/ui/media/photoViewer');
    return <Pictures />;
  },
};

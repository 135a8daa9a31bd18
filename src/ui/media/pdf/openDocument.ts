/** The PDF renderer, loaded with the first document. It parses documents in a worker. */

import { AnnotationMode, GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { secureMediaUrlRegex } from '../MediaServerImage';

GlobalWorkerOptions.workerSrc = new URL('pdfjs-dist/legacy/build/pdf.worker.min.mjs', import.meta.url).href;

/** These folders are delivered with the app's static files. */
const dataUrls = {
  cMapUrl: '/pdf/cmaps/',
  iccUrl: '/pdf/iccs/',
  standardFontDataUrl: '/pdf/standard_fonts/',
  wasmUrl: '/pdf/wasm/',
};

export interface PdfDocument {
  numPages: number;
  /** The aspect ratio of the first page; in most documents all pages have the same size. */
  ratio: number;
  /** Renders a page with this width in device pixels. Aborting the signal cancels it. */
  renderPage(pageNumber: number, width: number, signal: AbortSignal): Promise<HTMLCanvasElement>;
  readText(pageNumber: number): Promise<string>;
}

/** Aborting `signal` closes the document. */
export async function openDocument(url: string, signal: AbortSignal): Promise<PdfDocument> {
  const withCredentials = FlagMgr.has(FeatureFlag.SECURE_MEDIA_COOKIE) && secureMediaUrlRegex.test(url);
  const loading = getDocument({ url, withCredentials, isEvalSupported: false, ...dataUrls });
  signal.addEventListener('abort', () => void loading.destroy());
  const pdf = await loading.promise;
  const { width, height } = (await pdf.getPage(1)).getViewport({ scale: 1 });
  let lastReading: Promise<unknown> = Promise.resolve();
  return {
    numPages: pdf.numPages,
    ratio: width / height,
    async renderPage(pageNumber, width, signal) {
      const page = await pdf.getPage(pageNumber);
      signal.throwIfAborted();
      const scale = width / page.getViewport({ scale: 1 }).width;
      const viewport = page.getViewport({ scale });
      const canvas = document.createElement('canvas');
      canvas.width = viewport.width;
      canvas.height = viewport.height;
      const drawing = page.render({ canvas, viewport, annotationMode: AnnotationMode.DISABLE });
      signal.addEventListener('abort', () => drawing.cancel());
      await drawing.promise;
      return canvas;
    },
    // One page at a time, so that the pages on the screen are not drawn after hundreds of others have been read.
    readText(pageNumber) {
      const reading = lastReading.then(async () => {
        const { items } = await (await pdf.getPage(pageNumber)).getTextContent();
        return items.map(item => ('str' in item ? item.str + (item.hasEOL ? '\n' : '') : '')).join('');
      });
      lastReading = reading.catch(() => undefined);
      return reading;
    },
  };
}

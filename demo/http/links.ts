/**
 * URLs in records. They are stored with placeholder origins, which are replaced in each response: with the origin of
 * the request, or with the separate origins of app, API and media.
 */
import type { Link } from '../../src/foundation/server/records';

/** The placeholder for the API's origin. URLs below `${HERE}/media/` get the media origin. */
export const HERE = 'https://demo-backend.invalid';
export const APP_ORIGIN = 'https://demo-app.invalid';
export const MEDIA_ORIGIN = 'https://demo-media.invalid';

interface Origins {
  app: string;
  api: string;
  media: string;
}

const splitOrigins = new Set<Origins>();

/** Registers three origins that belong together, and returns a function that removes them again. */
export function registerOrigins(origins: Origins): () => void {
  splitOrigins.add(origins);
  return () => splitOrigins.delete(origins);
}

/** Returns the origins that belong together with the given one. */
export const originsOf = (origin: string): Origins =>
  [...splitOrigins].find(({ app, api, media }) => [app, api, media].includes(origin)) ?? {
    app: origin,
    api: origin,
    media: origin,
  };

export function toVisitor(text: string, origin: string): string {
  const { app, api, media } = originsOf(origin);
  return text
    .replaceAll(`${HERE}/media/`, `${media}/media/`)
    .replaceAll(HERE, api)
    .replaceAll(APP_ORIGIN, app)
    .replaceAll(MEDIA_ORIGIN, media);
}

export function fromVisitor(text: string, origin: string): string {
  const { app, api, media } = originsOf(origin);
  return text
    .replaceAll(`${media}/media/`, `${HERE}/media/`)
    .replaceAll(api, HERE)
    .replaceAll(app, APP_ORIGIN);
}

export function link(
  method: NonNullable<Link['method']>,
  path: string,
  parameters?: Link['parameters'],
): Link {
  return { href: HERE + path, method, ...(parameters && { parameters }) };
}

/**
 * URLs inside the records. They are stored under placeholder origins, which a response replaces by the real ones:
 * the origin of the request, and those of the app and the media if they have their own.
 */
import type { Link } from '../../src/foundation/server/records';

/** The API. URLs below `${HERE}/media/` are moved to the media origin. */
export const HERE = 'https://demo-backend.invalid';
export const APP_ORIGIN = 'https://demo-app.invalid';
export const MEDIA_ORIGIN = 'https://demo-media.invalid';

interface Origins {
  app: string;
  api: string;
  media: string;
}

const splitOrigins = new Set<Origins>();

/** Declares three origins as one installation; returns the function that undoes it. */
export function registerOrigins(origins: Origins): () => void {
  splitOrigins.add(origins);
  return () => splitOrigins.delete(origins);
}

/** The installation that a request's origin belongs to. */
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

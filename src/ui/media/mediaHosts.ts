/**
 * The hosts that deliver the platform's pictures and videos, as alternatives of a pattern. The secure CDN host
 * arrives with the white-label configuration after the start, so the lists are made again at each use.
 */
import { App } from '~/foundation/app/App';
import { escapeRegExp } from '../util/common';

/** The platform's own hosts; a leading region such as "eu-" or a number may tell the members of a family apart. */
const platformHosts = [
  '(?:\\w{2}-)?protected-cdn\\.trovane\\.example',
  '(?:\\w{2}-)?protected-cdn-test\\.trovane\\.example',
  'secure-media(?:-test|-staging)?\\.trovane\\.example',
  '(?:media|cdn)(?:-\\w{2})?(?:-test)?\\.trovane\\.example',
  '(?:media|cdn|secure-cdn)-\\w{2}-?\\d+\\.trovane\\.example',
];

/** Hosts that also serve the media of others: pictures from there can be resized, but never get a user's token. */
const sharedHosts = ['res\\.cloudinary\\.com', '[\\w-]+\\.cloudfront\\.net'];

const developmentHosts = ['127\\.0\\.0\\.1:4000', 'localhost:4000'];

function ownHosts(): string[] {
  const secureCdn = App.secureCdnURL?.replace(/^([a-z]+:)?\/\//i, '').replace(/\/+$/, '');
  return [
    ...platformHosts,
    ...(App.isProduction ? [] : developmentHosts),
    ...(secureCdn ? [escapeRegExp(secureCdn)] : []),
  ];
}

export const mediaHostPattern = () => `(?:${[...ownHosts(), ...sharedHosts].join('|')})`;

/** Whether the URL lies on a media host that only this platform uses, so that it may be given a media token. */
export const isOwnMediaHost = (url: string) =>
  new RegExp(`^https?://(?:${ownHosts().join('|')})/`, 'i').test(url);

/**
 * The hosts that deliver the platform's pictures and videos, as parts of a regular expression. The secure CDN host
 * comes with the white-label configuration after the app has started, so the lists are built at each use.
 */
import { App } from '~/foundation/app/App';
import { escapeRegExp } from '../util/common';

/** The platform's own hosts. Their names may start with a region, such as "eu-", or contain a number. */
const platformHosts = [
  '(?:\\w{2}-)?protected-cdn\\.trovane\\.example',
  '(?:\\w{2}-)?protected-cdn-test\\.trovane\\.example',
  'secure-media(?:-test|-staging)?\\.trovane\\.example',
  '(?:media|cdn)(?:-\\w{2})?(?:-test)?\\.trovane\\.example',
  '(?:media|cdn|secure-cdn)-\\w{2}-?\\d+\\.trovane\\.example',
];

/**
 * Hosts that also serve other companies' media: their pictures can be resized, but must never receive a user's token.
 */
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

/** Whether the URL is on a media host that only this platform uses, and may therefore receive a media token. */
export const isOwnMediaHost = (url: string) =>
  new RegExp(`^https?://(?:${ownHosts().join('|')})/`, 'i').test(url);

/** How to open each type of search result, and its thumbnail. */
import type { ComponentType } from 'react';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import type { SearchEntry } from '~/foundation/server/records';
import { Icon } from '~/ui/icons/Icon';
import { UserAvatarById } from '~/ui/widgets/avatar/UserAvatarById';
import { isSafePicture } from '~/ui/written/pictures';
import {
  handleResultLinkClick,
  type OpenResultHandler,
  openResultLink,
  openResultLinkWithSearch,
} from './openResult';
import {
  LaunchpadAppThumbnail,
  ResultIconThumbnail,
  ResultImageThumbnail,
  type ThumbnailProps,
} from './thumbnails';

/**
 * The handler and the thumbnail are chosen together by result type, so a new type needs both.
 */
export interface SearchEntrySpecification {
  openResultHandler: OpenResultHandler;
  ThumbnailComponent: ComponentType<ThumbnailProps>;
}

/** Any colleague may write updates and picture posts. */
const hasPicture = ({ image, link }: SearchEntry) =>
  !!image && (!/\/news\/(update|picture)\//.test(link) || isSafePicture(image.href ?? ''));

/**
 * The base for ordinary content, and the fallback for types that have no specification of their
 * own.
 */
const ContentSearchEntrySpecification: SearchEntrySpecification = {
  openResultHandler: openResultLink,
  // hasPicture returns a plain boolean, so result.image is tested here too, which narrows its type
  // for the image prop.
  ThumbnailComponent: ({ result }) =>
    result.image && hasPicture(result) ? (
      <ResultImageThumbnail image={result.image} />
    ) : (
      <ResultIconThumbnail result={result} />
    ),
};

const InstallationSearchEntrySpecification: SearchEntrySpecification = {
  ...ContentSearchEntrySpecification,
  // The flag is read at each click, not when the module loads, so a later change of the flag takes
  // effect.
  openResultHandler: (...args) =>
    FlagMgr.has(FeatureFlag.ON_PAGE_SEARCH) ? openResultLinkWithSearch(...args) : openResultLink(...args),
};

const LaunchpadAppSearchEntrySpecification: SearchEntrySpecification = {
  // The term is not used for apps. A missing enforceNewWindow counts as false.
  openResultHandler: (_term, entry, event) =>
    handleResultLinkClick(event, { enforceNewWindow: !!entry.enforceNewWindow }),
  // Only images of type 'image' are drawn as pictures. If their href is missing,
  // LaunchpadAppThumbnail draws its own icon.
  ThumbnailComponent: ({ result: { image } }) =>
    image?.type === 'image' ? (
      <LaunchpadAppThumbnail image={image.href} label="placeholder" />
    ) : (
      <Icon name="embeddedPage" />
    ),
};

const UserSearchEntrySpecification: SearchEntrySpecification = {
  openResultHandler: openResultLink,
  // The text 'null' counts as no author. As a non-empty string it would pass the first test and be
  // used as a user ID.
  ThumbnailComponent: ({ result }) =>
    result.authorId && result.authorId !== 'null' ? (
      <UserAvatarById userId={result.authorId} size={40} />
    ) : (
      <ResultIconThumbnail result={result} />
    ),
};

/**
 * Returns shared constants, so ThumbnailComponent keeps its identity between renders. Components
 * created in here would be mounted anew each time.
 */
export function getSearchEntrySpecification(type: SearchEntry['type']): SearchEntrySpecification {
  if (type === 'launchpadApp') return LaunchpadAppSearchEntrySpecification;
  if (type === 'user') return UserSearchEntrySpecification;
  return type === 'installation' ? InstallationSearchEntrySpecification : ContentSearchEntrySpecification;
}

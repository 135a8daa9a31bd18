/** Helpers for the parts of a card. */
import { App } from '~/foundation/app/App';
import type { Channel, Post, PostContents } from '~/foundation/server/records';
import { defaultContentType, isContentType, type NewsContentType } from '../../models/contentTypes';

/** The card's type: the content type of its channel, or a collection. */
export type CardType = NewsContentType | 'collections';

export const isCollection = ({ source }: Post): boolean => !!source?.collection?.childrenIDs;
export const isInCollection = ({ source }: Post): boolean =>
  !!(source?.collection?.parent || source?.collection?.parentID);

export const getContentType = (channel?: Pick<Channel, 'contentType'> | null): NewsContentType =>
  isContentType(channel?.contentType) ? channel.contentType : defaultContentType;

export const getCardType = (post: Post): CardType =>
  isCollection(post) ? 'collections' : getContentType(post.channel);

export const getContents = ({ contents }: Post): PostContents => we.i18n.getContent(contents) ?? {};

export const isClassic = () => !!App.getWhitelabelOption('velmarkAdjustments');
export const withoutSpaces = (text: string) => text.replace(/\s+/g, '');
/** External ids can have a suffix for each publication. */
export const getFirstPart = (externalID: string) => withoutSpaces(externalID.split('-')[0]);

/** Returns the id of an imported article in its source system. */
export function getOriginalID(post: Post): string | undefined {
  const id = post.original?.externalID || post.externalID;
  if (!id || getCardType(post) !== 'articles') return undefined;
  return isClassic() ? getFirstPart(id) : id;
}

/** Small things that many parts of a card need. */
import { App } from '~/foundation/app/App';
import type { Channel, Post, PostContents } from '~/foundation/server/records';
import { defaultContentType, isContentType, type NewsContentType } from '../../models/contentTypes';

/** The kind of a card: that of its channel, or a collection of other posts. */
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
/** An external id may have a second part for each publication. */
export const getFirstPart = (externalID: string) => withoutSpaces(externalID.split('-')[0]);

/** The id that an imported article has at its source. */
export function getOriginalID(post: Post): string | undefined {
  const id = post.original?.externalID || post.externalID;
  if (!id || getCardType(post) !== 'articles') return undefined;
  return isClassic() ? getFirstPart(id) : id;
}

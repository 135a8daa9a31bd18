/** Name and picture of a post's or comment's author, including deleted, unknown and non-personal authors. */
import type { Post } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { name, type PersonLike } from '~/ui/util/ui/people/names';

type Signed = Pick<Post, 'author' | 'authorID' | 'source'>;

/** Picture of the authors in demo content. */
const demoAvatar = { thumb: { url: '/img/shared/favicon-192x192.png' } };

export const isDemoContent = ({ source }: Signed): boolean => source?.type === 'demo';

/** Plain text. */
export function getAuthorName(entry: Signed): string {
  const { author, authorID, source } = entry;
  if (author) return name(author);
  if (authorID) return we.i18n.get('user.deleted');
  if (!source) return we.i18n.get('app.title');
  if (isDemoContent(entry)) return we.i18n.get('user.demo');
  return toPlainText(source.name) || we.i18n.get('rendering.source.external');
}

/** The person whose picture is shown. */
export function getAuthorLike(entry: Signed): PersonLike {
  return entry.author ?? (isDemoContent(entry) ? { avatar: demoAvatar } : { source: entry.source });
}

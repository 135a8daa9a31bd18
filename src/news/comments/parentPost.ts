/** Shows which post a comment belongs to and whose comment it replies to. */
import { domUtil } from '~/foundation/app/domUtil';
import type { Comment, Post, PostContents } from '~/foundation/server/records';
import { IconChar } from '~/ui/icons/IconChar';
import { createAppLink, createIcon } from '~/ui/util/elements';
import { limitText, stripTags, toPlainText } from '~/ui/util/text/plainText';
import { cleanUpdate } from '~/ui/written/writtenContent';
import { getAuthorName } from '../models/author';
import { toSingular } from '../models/contentTypes';
import { getAuthorLink } from './renderComment';

/**
 * Builds the same kind of line as ParentPostLine, but as DOM elements and from the parent records
 * nested in the comment, without a query. A comment on a post gets the post link; a reply gets the
 * parent's author and, if the next parent is a post, its link.
 */
const LONGEST_TITLE = 60;

/**
 * False for a missing parent too, so callers have to test for that separately before they treat it
 * as a post.
 */
const isComment = (parent?: Post | Comment): parent is Comment => parent?.entityType === 'comment';

function getPostLink({ id, channel, contents }: Post): HTMLElement {
  const link = createAppLink(`/content/news/${toSingular(channel?.contentType)}/${id}`);
  link.target = '_blank';
  const { title, content } = we.i18n.getContent<PostContents>(contents) ?? {};
  // Updates have no title.
  const text = toPlainText(title) || toPlainText(stripTags(cleanUpdate(content), { cleanWhitespace: true }));
  link.append(createIcon(IconChar.article), ' ', limitText(text || we.i18n.get('post.title'), LONGEST_TITLE));
  return link;
}

export function getParentPost({ parent, author }: Comment): HTMLElement {
  const line = domUtil.createEl('span', 'parent-post');
  if (!isComment(parent)) {
    if (parent) line.append(getPostLink(parent));
    return line;
  }
  // There is no link if the author replies to their own comment or profiles are disabled. The span
  // then still carries the name.
  const person = getAuthorLink(parent.author, author) ?? domUtil.createEl('span');
  person.textContent = getAuthorName(parent);
  const note = we.i18n.get('rendering.comments.reply-note');
  line.append(createIcon(IconChar.discussion), ` ${note} `, person);
  if (parent.parent && !isComment(parent.parent)) line.append(': ', getPostLink(parent.parent));
  return line;
}

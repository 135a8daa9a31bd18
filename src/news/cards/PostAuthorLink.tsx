/** Links to a post's author. If there is no profile or source to link to, it renders only its content. */

import type { ReactNode } from 'react';
import { type Markup, withMarkup } from '~/foundation/app/markup';
import { classNames } from '~/ui/util/classNames';
import { parseInternalLink } from '~/ui/util/ui/links';
import type { PostModel } from '../models/PostModel';

interface PostAuthorLinkProps {
  post: PostModel;
  classes?: string[];
  title?: string;
  tabIndex?: number;
  /** Instead of children. */
  content?: Markup;
  children?: ReactNode;
}

export function PostAuthorLink({
  post,
  classes = [],
  title,
  tabIndex,
  content,
  children,
}: PostAuthorLinkProps) {
  const href = post.authorLink;
  const className = classNames('news-feed-post-author-link', ...classes);
  const inner = content ? withMarkup(content) : { children };
  if (!href) return <span className={className} title={title} {...inner} />;
  const kind = parseInternalLink(null, href) ? 'internal-link' : 'external-link';
  return (
    <a
      className={classNames(className, 'clickable', kind)}
      href={href}
      title={title}
      tabIndex={tabIndex}
      {...inner}
    />
  );
}

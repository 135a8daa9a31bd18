/** Links to the author of a post; without a profile or source to link to, it only holds its content. */
import type { ReactNode } from 'react';
import { classNames } from '~/ui/util/classNames';
import { parseInternalLink } from '~/ui/util/ui/links';
import type { PostModel } from '../models/PostModel';

interface PostAuthorLinkProps {
  post: PostModel;
  classes?: string[];
  title?: string;
  tabIndex?: number;
  /** Markup that the app has built itself, in place of children. */
  innerHTML?: string;
  children?: ReactNode;
}

export function PostAuthorLink({
  post,
  classes = [],
  title,
  tabIndex,
  innerHTML,
  children,
}: PostAuthorLinkProps) {
  const href = post.authorLink;
  const className = classNames('news-feed-post-author-link', ...classes);
  const content = innerHTML ? { dangerouslySetInnerHTML: { __html: innerHTML } } : { children };
  if (!href) return <span className={className} title={title} {...content} />;
  const kind = parseInternalLink(null, href) ? 'internal-link' : 'external-link';
  return (
    <a
      className={classNames(className, 'clickable', kind)}
      href={href}
      title={title}
      tabIndex={tabIndex}
      {...content}
    />
  );
}

/** Holds the place of a post as the newer pages show it: it only names the post. */
import type { Post } from '~/foundation/server/records';

export const PostDetail = ({ data }: { data: Post }) => (
  <h2 style={{ padding: 20 }}>{we.i18n.getContent(data.contents)?.title}</h2>
);

/** The pictures, videos and files of an update as a grid. */
import { GridGallery, type GridGalleryProps } from '~/ui/media/gridGallery/GridGallery';
import type { PostModel } from '../models/PostModel';

export function PostMediaBox({ post, ...options }: { post: PostModel } & Omit<GridGalleryProps, 'data'>) {
  const data = post.mediaBox?.map(item => ({
    ...item,
    type: item.type ?? 'image',
    title: item.title ?? undefined,
  }));
  return data?.length ? <GridGallery data={data} {...options} /> : null;
}

/** The post toolbar's administration mode and the bulk operations, which no screen of the app uses. */
import { lazyComponent } from '~/ui/lazyComponent';
import type { GallerySection } from '../../GallerySection';

const PostAdministration = lazyComponent(
  async () => (await import('./PostAdministration')).PostAdministration,
);

export const administration: GallerySection = {
  title: 'Post administration',
  render: () => <PostAdministration />,
};

/** Breadcrumbs with enough width for all entries, and in a narrow container. */
import { Breadcrumbs } from '~/navigation/desktop/Breadcrumbs';
import type { GallerySection } from '../GallerySection';

/**
 * Shows one list of six titles in a trail of 700 px and one of 260 px. The titles include an
 * entity, markup and an empty string; BreadcrumbItem returns null for the empty one.
 */
const titles = ['Sites &amp; teams', 'Plant <b>Nord</b>', '', 'Hangar 2', 'Tools and machines', 'Cranes'];
const breadcrumbs = titles.map((title, index) => ({ title, link: `/content/menu/${index}` }));

const Trail = ({ width }: { width: number }) => (
  <div data-testid="trail" style={{ width, marginBottom: 24 }}>
    <Breadcrumbs
      breadcrumbs={breadcrumbs}
      clickHandler={({ link }) =>
        event => {
          // Keeps the gallery open: the link is only noted as data-opened, /content/menu/3 for
          // "Hangar 2".
          event.preventDefault();
          event.currentTarget.dataset.opened = link;
        }}
    />
  </div>
);

export const trails: GallerySection = {
  title: 'Trails',
  render: () => (
    <>
      <Trail width={700} />
      <Trail width={260} />
    </>
  ),
};

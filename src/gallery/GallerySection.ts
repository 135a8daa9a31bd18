/** One part of the gallery page: what it is called and what it shows. */
import type { ReactNode } from 'react';

export interface GallerySection {
  title: string;
  render: () => ReactNode;
}

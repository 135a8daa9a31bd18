/** A section of the gallery page. */
import type { ReactNode } from 'react';

export interface GallerySection {
  title: string;
  render: () => ReactNode;
}

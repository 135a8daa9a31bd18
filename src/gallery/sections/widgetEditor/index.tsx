/** The editor's options and tools that no screen of the app uses. */
import { lazyComponent } from '~/ui/lazyComponent';
import type { GallerySection } from '../../GallerySection';

const WidgetEditor = lazyComponent(async () => (await import('./WidgetEditor')).WidgetEditor);

export const widgetEditor: GallerySection = {
  title: 'Widget editor',
  render: () => <WidgetEditor />,
};

/** The widget classes that the editor can render, write and configure, each with a single instance without settings. */
import type { ContentWidget } from '~/content/widgets/ContentWidget';
import { loadWidgetClass } from '~/content/widgets/widgetCatalogue';
import { VIDEO_BLOCK_CLASS } from '../../constants';

type EditorWidget = Required<Pick<ContentWidget, 'getCode' | 'renderDialog'>>;

export const getWidgetClassName = (shortName: string) => `trovane.content.widgets.${shortName}`;

const names = new Set([
  VIDEO_BLOCK_CLASS,
  ...[
    'Accordion',
    'Button',
    'CreatePost',
    'FileList',
    'HeroImage',
    'Infobox',
    'Navigation',
    'NewsFeed',
    'NewsStage',
    'Plugin',
    'Portfolio',
    'QuickLinks',
    'Section',
    'StaticContent',
    'UserProfile',
  ].map(getWidgetClassName),
]);

/**
 * By full name. A class is added before its first widget is rendered, so that reading the content is always
 * synchronous.
 */
export const editorWidgetClasses = new Map<string, EditorWidget>();

export const hasEditorForm = (name: string) => names.has(name);

export async function loadEditorWidget(name: string): Promise<EditorWidget> {
  const widget = editorWidgetClasses.get(name) ?? (new (await loadWidgetClass(name))() as EditorWidget);
  editorWidgetClasses.set(name, widget);
  return widget;
}

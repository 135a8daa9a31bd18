/** The widget classes that the editor can show, write and configure. One instance without settings serves each class. */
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

/** By full name. A class is added before its first widget is rendered, so reading the content never has to wait. */
export const editorWidgetClasses = new Map<string, EditorWidget>();

export const hasEditorForm = (name: string) => names.has(name);

export async function loadEditorWidget(name: string): Promise<EditorWidget> {
  const widget = editorWidgetClasses.get(name) ?? (new (await loadWidgetClass(name))() as EditorWidget);
  editorWidgetClasses.set(name, widget);
  return widget;
}

/** The settings dialogs of widgets, keyed by the widget's short type. Each is loaded when it is first opened. */
import type { WidgetDialogRequest } from '~/content/widgetSettings';
import type { WidgetDialog } from './common/WidgetDialog';
import type { WidgetSettingsValues } from './common/WidgetSettingsValues';

/**
 * Turns a loader into the function that opens a dialog. Calling `lazy` itself loads nothing:
 * `load` runs with each request, and a module that was imported before is not evaluated again.
 * `Values` is settled for each entry and no longer appears in the resulting function's type, which
 * lets dialogs with different values share one record.
 */
const lazy =
  <Values extends WidgetSettingsValues>(load: () => Promise<WidgetDialog<Values>>) =>
  async (request: WidgetDialogRequest) => {
    // Both modules are requested at the same time instead of one after the other. If either import
    // fails, the returned promise rejects and no dialog is shown.
    const [{ showWidgetDialog }, dialog] = await Promise.all([import('./common/WidgetDialog'), load()]);
    await showWidgetDialog(dialog, request);
  };

/**
 * The value type includes `undefined` because the key can be any string: a caller has to handle a
 * widget type that has no entry here.
 */
export const widgetDialogs: Record<string, ((request: WidgetDialogRequest) => Promise<void>) | undefined> = {
  Accordion: lazy(async () => (await import('./accordion/accordionWidgetDialog')).accordionWidgetDialog),
  Button: lazy(async () => (await import('./button/buttonWidgetDialog')).buttonWidgetDialog),
  FileList: lazy(async () => (await import('./fileList/fileListWidgetDialog')).fileListWidgetDialog),
  UserProfile: lazy(
    async () => (await import('./userProfile/userProfileWidgetDialog')).userProfileWidgetDialog,
  ),
  Infobox: lazy(async () => (await import('./infobox/infoboxWidgetDialog')).infoboxWidgetDialog),
  CreatePost: lazy(async () => (await import('./createPost/createPostWidgetDialog')).createPostWidgetDialog),
  NewsFeed: lazy(async () => (await import('./newsFeed/newsFeedWidgetDialog')).newsFeedWidgetDialog),
  NewsStage: lazy(async () => (await import('./newsStage/newsStageWidgetDialog')).newsStageWidgetDialog),
  HeroImage: lazy(async () => (await import('./heroImage/heroImageWidgetDialog')).heroImageWidgetDialog),
  Navigation: lazy(async () => (await import('./navigation/navigationWidgetDialog')).navigationWidgetDialog),
  Portfolio: lazy(async () => (await import('./portfolio/portfolioWidgetDialog')).portfolioWidgetDialog),
  QuickLinks: lazy(async () => (await import('./quickLinks/quickLinksWidgetDialog')).quickLinksWidgetDialog),
  StaticContent: lazy(
    async () => (await import('./staticContent/staticContentWidgetDialog')).staticContentWidgetDialog,
  ),
  Section: lazy(async () => (await import('./section/SectionConfigDialog')).sectionWidgetDialog),
  Plugin: lazy(async () => (await import('./plugin/pluginWidgetDialog')).pluginWidgetDialog),
};

/** Finds the class behind a widget's name. Each class has its own bundle, which loads when content first names it. */
import type { ContentWidgetClass } from './ContentWidget';

/** By full name. A loaded module registers its class under that name. */
const modules: Record<string, () => Promise<unknown>> = {
  'trovane.content.video.VideoBlock': () => import('./video/VideoBlock'),
  'trovane.content.widgets.Accordion': () => import('./accordion/Accordion'),
  'trovane.content.widgets.Button': () => import('./button/Button'),
  'trovane.content.widgets.CreatePost': () => import('./createPost/CreatePost'),
  'trovane.content.widgets.ExternalScript': () => import('./externalScript/ExternalScript'),
  'trovane.content.widgets.ExternalSearchBar': () => import('./externalSearchBar/ExternalSearchBar'),
  'trovane.content.widgets.FileList': () => import('./fileList/FileList'),
  'trovane.content.widgets.HeroImage': () => import('./heroImage/HeroImage'),
  'trovane.content.widgets.Infobox': () => import('./infobox/Infobox'),
  'trovane.content.widgets.Navigation': () => import('./navigation/Navigation'),
  'trovane.content.widgets.NewsFeed': () => import('./newsFeed/NewsFeed'),
  'trovane.content.widgets.NewsStage': () => import('./newsStage/NewsStage'),
  'trovane.content.widgets.PictureGallery': () => import('./pictureGallery/PictureGallery'),
  'trovane.content.widgets.Plugin': () => import('./plugin/Plugin'),
  'trovane.content.widgets.Portfolio': () => import('./portfolio/Portfolio'),
  'trovane.content.widgets.QuickLinks': () => import('./quickLinks/QuickLinks'),
  'trovane.content.widgets.Section': () => import('./section/Section'),
  'trovane.content.widgets.StaticContent': () => import('./staticContent/StaticContent'),
  'trovane.content.widgets.UserProfile': () => import('./userProfile/UserProfile'),
};

/** Content may name nothing else. */
const widgetName = /^trovane\.content\.(widgets|video)\.(\w+)$/;

function getRegistered(name: string): ContentWidgetClass | undefined {
  const [, area, type] = widgetName.exec(name) ?? [];
  if (!area) return undefined;
  const classes = (trovane.content as Record<string, Record<string, unknown> | undefined>)[area];
  const found = classes && Object.hasOwn(classes, type) ? classes[type] : undefined;
  return typeof found === 'function' ? (found as ContentWidgetClass) : undefined;
}

export async function loadWidgetClass(name: string): Promise<ContentWidgetClass> {
  if (!getRegistered(name) && Object.hasOwn(modules, name)) await modules[name]();
  const found = getRegistered(name);
  if (!found) throw new Error(`There is no widget "${name}".`);
  return found;
}

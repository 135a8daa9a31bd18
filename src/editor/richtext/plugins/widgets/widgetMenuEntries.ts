/** The entries of the add-widget menu, depending on content mode and feature flags. */
import type { Editor } from 'hugerte';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { reportLoadFailure } from '~/foundation/app/reportLoadFailure';
import { externalWidgetMenuItems } from '../../../bar/externalWidgetMenuItems';
import type { WidgetMenuItem } from '../../../bar/WidgetMenuItem';
import { EditorContentType } from '../../../EditorContentType';
import { openPersonalizationModal } from '../../../widget-settings';
import { embeddedMenuItem } from '../../../widget-settings/embedded/embeddedMenuItem';
import { groupSubscriptionMenuItem } from '../../../widget-settings/groupSubscription/groupSubscriptionMenuItem';
import { getField } from '../../editorOptions';
import { trackContent } from '../../trackContent';
import { addAnimation } from './animationButton';
import { getWidgetClassName } from './editorWidgetClasses';
import { insertBlock } from './insertBlock';
import { openWidgetClass } from './widgetOperations';

/** In menu order: the widget class that each entry opens and, for quick links, their type. */
const widgetTypes = {
  'static-content': ['StaticContent'],
  'hero-image': ['HeroImage'],
  'news-stage': ['NewsStage'],
  'news-feed': ['NewsFeed'],
  'link-list': ['QuickLinks', 'list'],
  'link-tiles': ['QuickLinks', 'tiles'],
  infobox: ['Infobox'],
  accordion: ['Accordion'],
  button: ['Button'],
  'file-list': ['FileList'],
  'user-profile': ['UserProfile'],
  portfolio: ['Portfolio'],
  navigation: ['Navigation'],
  plugin: ['Plugin'],
  'create-post': ['CreatePost'],
} as const;
type WidgetType = keyof typeof widgetTypes;

/**
 * The order in this list and the next has no effect on the menu, because getWidgetMenuEntries
 * walks the keys of widgetTypes and only asks whether a type is included.
 */
const blockTypes: WidgetType[] = ['user-profile', 'file-list', 'infobox', 'accordion', 'button'];
const basicTypes: WidgetType[] = ['static-content', 'news-stage', 'news-feed', 'link-list', 'link-tiles'];

/**
 * Returns an array to be spread, empty if the condition is falsy. The items are arguments, so they
 * are built even when the condition fails; building an entry must therefore have no visible
 * effect.
 */
const when = <Item>(condition: unknown, ...items: Item[]) => (condition ? items : []);

/**
 * Covers only the types in widgetTypes. Without a content mode, or with one not named here, the
 * result is empty, though the menu can still get the entries that getWidgetMenuEntries adds by
 * flag.
 */
function getAllowedTypes(contentMode?: EditorContentType): WidgetType[] {
  const isIntranet = FlagMgr.has(FeatureFlag.INTRANET_CONTENT_WIDGETS);
  // Articles need both flags and get six types at most. The flags tested further down, such as the
  // one for navigation, do not matter here.
  if (contentMode === EditorContentType.ArticlePost)
    return when(isIntranet && FlagMgr.has(FeatureFlag.DYNAMIC_PAGE_WIDGETS), 'static-content', ...blockTypes);
  if (contentMode !== EditorContentType.StaticPage && contentMode !== EditorContentType.JourneyPost)
    return [];
  // With only the basic set enabled, this gives the five basic types. The intranet flag alone
  // gives these, the block types, hero-image, portfolio and plugin, while navigation and
  // create-post still need their own flags.
  return [
    ...when(isIntranet || FlagMgr.has(FeatureFlag.CONTENT_WIDGETS_BASIC_SET), ...basicTypes),
    ...when<WidgetType>(isIntranet, ...blockTypes, 'hero-image', 'portfolio'),
    ...when<WidgetType>(FlagMgr.has(FeatureFlag.NAVIGATION_WIDGET), 'navigation'),
    ...when<WidgetType>(isIntranet || FlagMgr.has(FeatureFlag.PLUGIN_WIDGET), 'plugin'),
    ...when<WidgetType>(FlagMgr.has(FeatureFlag.CREATE_POST_WIDGET), 'create-post'),
  ];
}

export function getWidgetMenuEntries(closeMenu: () => void, editor: Editor): WidgetMenuItem[] {
  const { contentMode, showPersonalizedButton, showAnimationButton } = getField(editor).options;
  const isArticle = contentMode === EditorContentType.ArticlePost;
  const createEntry = (type: WidgetType | 'personalization' | 'animation', open: () => unknown) => {
    const label = we.i18n.get(`editor.toolbar.widgets.${type}`);
    // The menu closes before the action starts. The result of open is dropped, so an asynchronous
    // action has to handle its own rejection, as the widget entries do.
    const onClick = () => {
      closeMenu();
      open();
    };
    return { type, label, ariaLabel: label, onClick };
  };
  const createWidgetEntry = (type: WidgetType) => {
    // For link-tiles this gives QuickLinks and tiles, so the dialog receives the type tiles.
    // Entries with a single element leave kind undefined, and no options are passed.
    const [shortName, kind] = widgetTypes[type];
    const options = kind && { type: kind };
    // The selection is read on click, not when the menu is built: if a widget of the same class is
    // selected then, it is edited instead of a new one being added.
    return createEntry(type, () =>
      openWidgetClass(editor, getWidgetClassName(shortName), options).catch(reportLoadFailure),
    );
  };

  const allowed = getAllowedTypes(contentMode);
  // Widgets come first, then the extras in this fixed order. Articles get the animation entry by
  // its flag alone, other modes also need the option. The placeholder is encoded because
  // insertBlock takes markup.
  return [
    ...(Object.keys(widgetTypes) as WidgetType[])
      .filter(type => allowed.includes(type))
      .map(createWidgetEntry),
    ...when(
      FlagMgr.has(FeatureFlag.PERSONALIZED_PLACEHOLDERS) && showPersonalizedButton,
      createEntry('personalization', () =>
        openPersonalizationModal(
          placeholder => insertBlock(editor, editor.dom.encode(placeholder)),
          undefined,
          trackContent(editor),
        ),
      ),
    ),
    ...when(
      FlagMgr.has(FeatureFlag.JOYFUL_ANIMATIONS) && (showAnimationButton || isArticle),
      createEntry('animation', () => addAnimation(editor)),
    ),
    ...when(FlagMgr.has(FeatureFlag.EMBEDDED_PAGE_WIDGET) && !isArticle, embeddedMenuItem(closeMenu, editor)),
    ...when(FlagMgr.has(FeatureFlag.GROUP_SUBSCRIPTION_WIDGET), groupSubscriptionMenuItem(closeMenu, editor)),
    ...when(FlagMgr.has(FeatureFlag.THIRD_PARTY_WIDGETS), ...externalWidgetMenuItems(closeMenu, editor)),
  ];
}

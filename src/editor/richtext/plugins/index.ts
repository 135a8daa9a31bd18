/** The app's own editor plugins, and which of them a field uses. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { EditorContentType } from '../../EditorContentType';
import { PluginName } from '../constants';
import type { RichTextFieldOptions } from '../RichTextFieldOptions';
import { AnchorPluginRegistration } from './anchor/AnchorPlugin';
import { AttachmentPluginRegistration } from './attachment/AttachmentPlugin';
import { CodeViewPluginRegistration } from './codeView/CodeViewPlugin';
import type { PluginManager } from './EditorPluginRegistration';
import { GalleryPluginRegistration } from './gallery/GalleryPlugin';
import { HelperParagraphsPluginRegistration } from './helperParagraphs/HelperParagraphsPlugin';
import { HyperlinkPluginRegistration } from './hyperlink/HyperlinkPlugin';
import { IconsPluginRegistration } from './icons/IconsPlugin';
import { ImagePluginRegistration } from './image/ImagePlugin';
import { MentionsPluginRegistration } from './mentions/MentionsPlugin';
import { StickyToolbarPluginRegistration } from './stickyToolbar/StickyToolbarPlugin';
import { StoredMarkupPluginRegistration } from './storedMarkup/StoredMarkupPlugin';
import { VideoPluginRegistration } from './video/VideoPlugin';
import { WidgetsPluginRegistration } from './widgets/WidgetsPlugin';

const registrations = [
  CodeViewPluginRegistration,
  AnchorPluginRegistration,
  HelperParagraphsPluginRegistration,
  HyperlinkPluginRegistration,
  MentionsPluginRegistration,
  StickyToolbarPluginRegistration,
  AttachmentPluginRegistration,
  GalleryPluginRegistration,
  IconsPluginRegistration,
  ImagePluginRegistration,
  VideoPluginRegistration,
  // The order matters: live widgets must be converted to stored markup before that is put into boxes or taken out of
  // them.
  WidgetsPluginRegistration,
  StoredMarkupPluginRegistration,
];

function isActive(name: string, { contentMode }: RichTextFieldOptions): boolean {
  if (name === PluginName.helperParagraphs) return !App.isMobile;
  if (name === PluginName.mentions) return FlagMgr.has(FeatureFlag.MENTIONS_POC);
  if (name !== PluginName.anchor) return true;
  return (
    contentMode === EditorContentType.StaticPage &&
    !App.isMobile &&
    FlagMgr.has(FeatureFlag.ANCHOR_LINK_PLUGIN)
  );
}

/** Registers plugins that the library does not know yet, and returns the names of those that the field uses. */
export function preparePlugins(pluginManager: PluginManager, options: RichTextFieldOptions): string[] {
  const active = registrations
    .map(Registration => new Registration(pluginManager))
    .filter(({ name }) => isActive(name, options));
  for (const registration of active) registration.registerPlugin();
  return active.map(({ name }) => name);
}

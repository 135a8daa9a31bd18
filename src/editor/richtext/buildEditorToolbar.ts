/** Returns the buttons of the rich-text editor's toolbar. Names that no active plugin has registered are ignored. */
import { App } from '~/foundation/app/App';
import { FeatureFlag } from '~/foundation/app/FeatureFlag';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { EditorContentType } from '../EditorContentType';
import { SECTIONS_BUTTON, WIDGETS_BUTTON } from './constants';

const history = 'undo redo';
const textStyle = 'bold italic underline strikethrough';
const headings = 'heading1 heading2 heading3';
const lists = 'bullist numlist';
const media = 'image gallery video attachment';
const source = 'visualblocks code';
/**
 * Each entry is one group. The rows below spread this list and append their own groups.
 */
const fullFormatting = [
  history,
  textStyle,
  headings,
  'alignleft aligncenter alignright alignjustify',
  'forecolor backcolor removeformat',
  lists,
  'indent outdent',
  'blockquote hr',
];

/**
 * Drops groups that are switched off, so no stray separator remains: `row('undo redo', false,
 * 'code')` gives "undo redo | code".
 */
const row = (...groups: (string | false | undefined)[]) => groups.filter(Boolean).join(' | ');

/** Returns false for no toolbar, a row, or a list of rows. */
export function buildEditorToolbar(
  contentMode?: EditorContentType,
  preview = false,
  extended = false,
  enableWidgetsToolbarButtons = false,
  showAnimationButton = false,
): false | string | string[] {
  // Checked before the device, so comments and previews have no toolbar on phones either.
  if (contentMode === EditorContentType.Comment || preview) return false;
  // On mobile devices the content mode and the remaining parameters have no effect. Compact ones
  // also lose undo, redo and strikethrough.
  if (App.isMobile) {
    const first = App.isCompact ? 'bold italic underline' : `${history} ${textStyle}`;
    return `${first} ${lists} blockquote hyperlink image video`;
  }

  const links = FlagMgr.has(FeatureFlag.ANCHOR_LINK_PLUGIN) ? 'hyperlink anchor' : 'hyperlink';
  const inserts = `${links} ${media} table`;
  const widgets = enableWidgetsToolbarButtons && WIDGETS_BUTTON;
  // Offered only where the widgets button is not, so a row with `widgets` never contains both.
  const animation = !widgets && FlagMgr.has(FeatureFlag.JOYFUL_ANIMATIONS) && 'animation';

  // Comes before `extended`, which therefore changes nothing for these two modes. They get the
  // widgets button even if `enableWidgetsToolbarButtons` is false.
  if (contentMode === EditorContentType.StaticPage || contentMode === EditorContentType.JourneyPost)
    // The second row is empty until the sections button renders its bar into it.
    return [row(...fullFormatting, inserts, source, WIDGETS_BUTTON, SECTIONS_BUTTON), 'sectionsToolbar'];
  // Takes precedence over the content modes below. Only this row asks for `showAnimationButton`;
  // the one for articles depends on the flag alone.
  if (extended) return row(...fullFormatting, inserts, showAnimationButton && animation, source, widgets);
  if (contentMode === EditorContentType.ArticlePost && FlagMgr.has(FeatureFlag.EXTENDED_ARTICLE_POSTS)) {
    const formatting = [history, textStyle, headings, 'removeformat', lists, 'blockquote'];
    return row(...formatting, `hyperlink ${media} table`, animation, 'code', widgets);
  }
  switch (contentMode) {
    case EditorContentType.UpdatePost:
      return row(history, textStyle, lists, 'blockquote', 'hyperlink image video attachment');
    case EditorContentType.TutorialPage:
      return row(history, textStyle, lists, 'hyperlink video');
    case EditorContentType.LegalDocument:
      return row(...fullFormatting, 'hyperlink image attachment table');
    case EditorContentType.NewsExport:
      return row(...fullFormatting, 'hyperlink image table', 'code');
    // Also reached without a content mode, and by article posts while their feature flag is off.
    default:
      return row(history, textStyle, lists, 'blockquote', `hyperlink ${media}`, 'code');
  }
}

/** Visibility of blocks by device and group, and the actions of their context menu in the editor. */
import type { Editor } from 'hugerte';
import { App } from '~/foundation/app/App';
import { parseStored } from '~/ui/util/inertHtml';
import { ContentBlockUtil } from './ContentBlockUtil';
import { contentBlockConstants } from './contentBlockConstants';

export type DeviceVisibility = 'mobile' | 'desktop' | 'none' | '';

interface GroupRules {
  groupVisibilityOnlyif: string;
  groupVisibilityUnless: string;
}
interface DeviceRule {
  deviceVisibility: string;
}

const { classes, groupBadgeLimit } = contentBlockConstants;

/**
 * Keeps the first occurrence of each ID in the given order, so " a, b,,a" gives a and b. Null,
 * undefined and empty text give an empty list.
 */
const parseIDs = (text?: string | null): string[] => [
  ...new Set(
    text
      ?.split(',')
      .map(id => id.trim())
      .filter(Boolean),
  ),
];

/**
 * The fallback decides what an empty list means. One shared group is enough for a match.
 */
const checkGroupVisibility = (groupIDs: string[], list: string, fallback: boolean) =>
  list ? parseIDs(list).some(id => groupIDs.includes(id)) : fallback;

/**
 * Only "none" and the name of the other kind of device hide a block. On mobile that is "desktop";
 * an empty or unknown value leaves the block visible.
 */
const isVisibleByDevice = ({ deviceVisibility }: DeviceRule) =>
  deviceVisibility !== 'none' && deviceVisibility !== (App.isMobile ? 'desktop' : 'mobile');

/**
 * Exclusion wins: a user with groups a and b does not see a block that is only for a but excludes
 * b. Without a user the group list is empty, so any ID to include hides the block and IDs to
 * exclude have no effect. With both lists empty everyone sees it.
 */
function isVisibleByGroup({ groupVisibilityOnlyif, groupVisibilityUnless }: GroupRules) {
  const groupIDs = we.authMgr.getUser()?.groupIDs ?? [];
  return (
    checkGroupVisibility(groupIDs, groupVisibilityOnlyif, true) &&
    !checkGroupVisibility(groupIDs, groupVisibilityUnless, false)
  );
}

export const ContentBlockVisibility = {
  /**
   * Returns the element that contains the block's inner markup: its card if it has rendered, otherwise the block
   * itself.
   */
  getParseRootEl: (block: Element): Element =>
    [...block.children].find(child => child.classList.contains(classes.card)) ?? block,

  /** Returns a copy without the editor's own markup. */
  cleanupElementForConfig: (element: Element, editor: Editor): Element =>
    parseStored(editor.serializer.serialize(element)).firstElementChild ?? element,

  toggleCard(block: { isOnCard: boolean }) {
    block.isOnCard = !block.isOnCard;
  },

  // Inside an editor the removal goes through the editor's own helper, which gets the editor as
  // well; elsewhere the element is removed at once.
  removeBlock(block: Element) {
    const editor = ContentBlockUtil.getEditor(block);
    if (editor) trovane.editor?.util?.removeElementOnConfirm(block, editor);
    else block.remove();
  },

  normalizeDeviceVisibility: (text?: string | null): DeviceVisibility =>
    text === 'mobile' || text === 'desktop' || text === 'none' ? text : '',

  parseIDs,
  // Gives the list one spelling for storage: " a, b,,a" becomes "a,b".
  normalizeGroupVisibility: (text?: string | null) => parseIDs(text).join(','),
  isVisibleByDevice,
  checkGroupVisibility,
  isVisibleByGroup,
  isVisible: (block: DeviceRule & GroupRules) => isVisibleByDevice(block) && isVisibleByGroup(block),

  /** Negative if groups are excluded. */
  groupVisibilityIndicatorBadge({ groupVisibilityOnlyif, groupVisibilityUnless }: GroupRules): number {
    // The subtraction binds more tightly than the "or", so the excluded groups count only if none
    // are included. Two included and three excluded give 2; none included and three excluded give
    // -3. Subtracting from 0 also avoids a negative zero when both lists are empty.
    const count = parseIDs(groupVisibilityOnlyif).length || 0 - parseIDs(groupVisibilityUnless).length;
    // Limits the count in both directions, so the sign survives even when the number is cut.
    return Math.max(-groupBadgeLimit, Math.min(count, groupBadgeLimit));
  },
};

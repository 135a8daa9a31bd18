/** The group subscription block's settings. */
import { ContentBlockUtil } from '~/content/blocks/ContentBlockUtil';
import {
  groupSubscriptionAttributes,
  groupSubscriptionBlockName,
} from '~/content/blocks/groupSubscription/GroupSubscriptionBlock';
import type { GroupSubscriptionProps } from '~/content/blocks/groupSubscription/GroupSubscriptionButton';
import { toPlainText } from '~/ui/util/text/plainText';
import type { EntityOption } from '~/ui/widgets/select/entity/EntitySelect';
import { BlockConfig, type BlockConfigProps, type BlockDialog } from '../common/BlockConfig';
import {
  GroupSubscriptionConfigDialog,
  type GroupSubscriptionConfigValues,
} from './GroupSubscriptionConfigDialog';

/** A group that cannot be loaded has to be selected again. */
async function loadGroupOption(id?: string): Promise<EntityOption | undefined> {
  // A block without a group id, or with an empty one, gets no option and causes no request.
  if (!id) return undefined;
  try {
    const group = await we.api.getGroup(id);
    return { value: group.id, label: toPlainText(group.lastName), type: 'group' };
  } catch {
    // Every failure ends here, a failed connection as well as a deleted group, so reading the
    // block's values does not reject because of the group.
    return undefined;
  }
}

/**
 * Swaps the stored `groupId` for the option that the select works with and passes the other
 * attributes on unchanged. The values are complete only after the group request has ended.
 */
async function readGroupSubscriptionValues(block: Element) {
  const { groupId, ...values } = ContentBlockUtil.parseAttributes<GroupSubscriptionProps>(
    block,
    groupSubscriptionAttributes,
  );
  return { ...values, group: await loadGroupOption(groupId) };
}

const dialog: BlockDialog<GroupSubscriptionConfigValues> = {
  blockName: groupSubscriptionBlockName,
  Dialog: GroupSubscriptionConfigDialog,
  readValues: readGroupSubscriptionValues,
  // The reverse of `readValues`. Only the id of the group is written, not its label, which is why
  // the name has to be loaded again for the next edit. `group.value` is read without a check, so a
  // group must be selected by the time this runs.
  toBlockContent: ({ group, joinLabel, leaveLabel, backgroundColor, textColor }) => ({
    attributes: {
      'group-id': group.value,
      'join-label': joinLabel,
      'leave-label': leaveLabel,
      'background-color': backgroundColor,
      'text-color': textColor,
    },
  }),
};

export const GroupSubscriptionBlockConfig = (props: BlockConfigProps) => (
  <BlockConfig {...props} dialog={dialog} />
);

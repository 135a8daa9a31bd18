/** A button with which users join or leave a group. */
import { App } from '~/foundation/app/App';
import type { AttributeSpec, BlockDefinition } from '../BlockDefinition';
import { createContentBlockBase } from '../ContentBlockElement';
import { ContentBlockUtil } from '../ContentBlockUtil';
import { withCommonAttributes } from '../contentBlockConstants';
import type { GroupSubscriptionProps } from './GroupSubscriptionButton';

type View = typeof import('./GroupSubscriptionButton');

export const groupSubscriptionBlockName = 'group-subscription-block';
/**
 * None has a default here. The button itself replaces missing labels and a missing background
 * colour.
 */
export const groupSubscriptionAttributes: AttributeSpec[] = [
  { name: 'groupId', attr: 'group-id', type: 'string' },
  { name: 'joinLabel', attr: 'join-label', type: 'string' },
  { name: 'leaveLabel', attr: 'leave-label', type: 'string' },
  { name: 'backgroundColor', attr: 'background-color', type: 'string' },
  { name: 'textColor', attr: 'text-color', type: 'string' },
];
/**
 * The common attributes are observed too, but `props` parses just the block's own ones.
 */
const attributes = withCommonAttributes(groupSubscriptionAttributes);

export const GroupSubscriptionBlockDefinition: BlockDefinition = {
  name: groupSubscriptionBlockName,
  attributes,
  configurationSchema: {},
  factory: win =>
    class GroupSubscriptionBlock extends createContentBlockBase(win)<View> {
      static override observedAttributes = attributes;
      readonly blockName = groupSubscriptionBlockName;
      override readonly allowAlign = true;

      get props() {
        // All settings are attributes, so unlike a file list or an infobox this block has no
        // content to read or to rebuild for storing.
        return ContentBlockUtil.parseAttributes<GroupSubscriptionProps>(this, groupSubscriptionAttributes);
      }

      loadView() {
        // The module exports both the button and its preview, so one load serves both render
        // methods.
        return import('./GroupSubscriptionButton');
      }

      renderContent({ GroupSubscriptionButton }: View) {
        return <GroupSubscriptionButton {...this.props} />;
      }

      /**
       * The preview has no click handler, so clicking the block while editing a text cannot change
       * the editor's own membership.
       */
      override renderContentInEditor({ GroupSubscriptionButtonPreview }: View) {
        return <GroupSubscriptionButtonPreview {...this.props} />;
      }

      override isVisible() {
        // Hidden wherever `App.isPublic` holds, whatever the base class decides. The button needs
        // a user and would be disabled without one.
        return !App.isPublic && super.isVisible();
      }
    },
};

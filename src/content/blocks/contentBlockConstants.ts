/** The attributes and classes that all framed content blocks share. */
import type { AttributeSpec } from './BlockDefinition';

const attributes = {
  onCard: 'on-card',
  titleLink: 'title-link',
  title: 'widget-title',
  deviceVisibility: 'device-visibility',
  groupsOnlyif: 'group-visibility-onlyif',
  groupsUnless: 'group-visibility-unless',
};

export const contentBlockConstants = {
  attributes,
  visibilityAttributes: [attributes.deviceVisibility, attributes.groupsOnlyif, attributes.groupsUnless],
  commonAttributes: Object.values(attributes),
  classes: {
    title: 'content-widget-title',
    card: 'widget-card',
    contextMenu: 'content-block-context-menu',
    edit: 'context-action-edit',
    toggleCard: 'context-action-toggle-card',
    delete: 'context-action-delete',
    noDesktop: 'context-indicator-nodesktop',
    noMobile: 'context-indicator-nomobile',
    groups: 'context-indicator-groups',
  },
  groupBadgeLimit: 9,
};

/** The `attributes` of a framed block's definition: the common ones, then its own. */
export const withCommonAttributes = (table: AttributeSpec[]): string[] => [
  ...contentBlockConstants.commonAttributes,
  ...table.map(({ attr }) => attr),
];

/** The action links that each kind of record carries. */
import type { Link } from './common';

export interface InstallationLinks {
  translate?: Link;
  original?: Link;
  preview?: Link;
  move?: Link;
  inbox?: Link;
  archive?: Link; // chat
  frontend?: Link;
  backoffice?: Link; // plugins with pages of their own
}
export interface PostLinks {
  like?: Link;
  unlike?: Link;
  bookmark?: Link;
  create_bookmark?: Link;
  delete_bookmark?: Link;
  accessors?: Link;
  translate?: Link;
  original?: Link;
}
export interface CommentLinks {
  translate?: Link;
  retranslate?: Link;
  publish?: Link;
  unpublish?: Link;
  delete?: Link;
}
export interface ConversationStatusLinks {
  mute?: Link;
  unmute?: Link;
  archive?: Link;
  unarchive?: Link;
}
export interface MemberLinks {
  admin?: Link;
  promote?: Link;
  demote?: Link;
  conversation?: { href: string };
}
export interface SpaceLinks {
  menu?: Link;
  plugins?: Link;
  installations_administrated?: Link; // its links all declare the method "GET" explicitly
  patch_menu?: Link;
  update_space?: Link;
  delete_space?: Link;
  set_path?: Link;
  create_content?: Link;
  news?: Link;
}

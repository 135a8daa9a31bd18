/** The post or page being edited: its ids and records, from the caller, the caches or the server. */
import type { ApiCall } from '~/foundation/server/api/call';
import type { Channel, Installation, MenuItem, NewsContentType, Post } from '~/foundation/server/records';

export interface EditorOpenOptions {
  /** "post" or "page". */
  contentType?: string;
  postID?: string;
  postType?: string;
  /** Without `postID`, a new post is created in this channel. */
  channelID?: string;
  channelData?: Partial<Channel>;
  menuItemID?: string;
  menuItemData?: Partial<MenuItem>;
  installationID?: string;
  /** Desktop only. */
  fullEditorLink?: string;
}

export interface EditingState {
  _contentType: 'post' | 'page';
  _postID?: string;
  _postData?: Post;
  _postType?: string;
  _channelID?: string;
  _channelData?: Partial<Channel>;
  _menuItemID?: string;
  _menuItemData?: Partial<MenuItem>;
  _installationID?: string;
  _installationData?: Installation;
}

/** Runs an API call of the editor, which is aborted when the editor closes. */
type SendCall = <Result>(call: ApiCall<Result>) => Promise<Result>;

export const DEFAULT_POST_TYPE: NewsContentType = 'articles';

/**
 * Creates the state from the caller's options and the caches, without the record to edit: a cached one may lack a
 * colleague's last change, which saving would then undo, or contain machine translations.
 */
export function resolveState(options: EditorOpenOptions): EditingState {
  if (options.contentType === 'post') {
    const channel = options.channelData ?? we.cacheMgr.getPost(options.postID)?.channel;
    return {
      _contentType: 'post',
      _postID: options.postID,
      _postType: options.postType ?? channel?.contentType,
      _channelID: options.channelID,
      _channelData: channel,
    };
  }
  const menuItem =
    options.menuItemData ?? (options.menuItemID ? we.authMgr.getMenuItem(options.menuItemID) : undefined);
  return {
    _contentType: 'page',
    _menuItemID: options.menuItemID,
    _menuItemData: menuItem,
    _installationID: options.installationID ?? menuItem?.installationID,
  };
}

/** Only a new post can be written without a request, if its channel is known. */
export const needsLoading = ({ _postID, _channelID, _channelData }: EditingState) =>
  !!_postID || !_channelID || !_channelData;

function required<Value>(value: Value | undefined): Value {
  if (!value) throw new Error();
  return value;
}

/** Returns the state with the current records from the server. Rejects if a request fails or returns nothing. */
export async function loadState(state: EditingState, send: SendCall): Promise<EditingState> {
  const { _postID, _channelID, _menuItemID, _installationID = '' } = state;
  if (_postID) {
    const post = required(await send(we.api.getArticle(_postID)));
    const _postType = post.channel?.contentType ?? DEFAULT_POST_TYPE;
    return { ...state, _postID: post.id, _postType, _postData: post, _channelData: post.channel };
  }
  if (_channelID) {
    const channel = required(await send(we.api.getInstallation(_channelID)));
    return { ...state, _channelData: channel, _postType: channel.contentType ?? DEFAULT_POST_TYPE };
  }
  const menuItem = required(
    _menuItemID
      ? await send(we.api.getMenuItem(_menuItemID))
      : (await send(we.api.getInstallationMenuItems(_installationID)))?.data?.[0],
  );
  return {
    ...state,
    _menuItemID: menuItem.id,
    _menuItemData: menuItem,
    _installationID: menuItem.installationID,
    _installationData: menuItem.installation,
  };
}

export const hasChannelRight = ({ _channelData }: EditingState, right: string) =>
  we.authMgr.hasRight(right, _channelData?.rights ?? []);

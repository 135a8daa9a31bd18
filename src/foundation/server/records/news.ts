/** Posts, channels, comments and what readers do with them. */
import type { Html, Id, ImageVariant, ImageVariants, Localized, Timestamp } from './common';
import type { CommentLinks, PostLinks } from './linkSets';
import type { Channel, NewsContentType, NotificationChannel, PrimaryMedia } from './menu';
import type { User } from './session';

export interface Post {
  id: Id;
  externalID?: string;
  entityType: 'post';
  contentType: NewsContentType;
  channelID: Id;
  channel?: Channel; // without its `articles`; missing only inside a channel's own `articles`
  contents: Localized<PostContents>;
  author?: User;
  authorID?: Id; // authorID without author: the user was deleted
  source?: {
    type?: string; // "demo", "feed"
    name?: string;
    externalLink?: string;
    collection?: {
      parent?: Post;
      parentID?: string;
      childrenIDs?: Id[];
      children?: { data: Post[] };
      conditions?: string[]; // each is a comma-separated list of tags that must all apply; one matching entry is enough
    };
  };
  original?: { id: Id; externalID?: string; channel?: Channel }; // set if this post is a copy
  published?: Timestamp; // missing: draft; in the future: scheduled
  unpublished?: Timestamp;
  updated: Timestamp; // changes on every write
  deleted?: boolean;
  notificationChannels?: NotificationChannel[];
  campaignId?: Id | null;
  layout?: { primaryMedia: PrimaryMedia };
  rights: string[]; // MODIFY: may edit the post
  highlightingAllowed?: boolean;
  highlighted?: boolean;
  likingAllowed?: boolean;
  likingEnabled?: boolean;
  likes: Likes;
  commentingAllowed?: boolean;
  commentingEnabled?: boolean;
  comments: { total: number; rights: string[] }; // total: without replies; CREATE: may comment
  acknowledgingAllowed?: boolean;
  acknowledgingEnabled?: boolean;
  acknowledgements: { isAcknowledged: boolean; total?: number };
  sharingAllowed?: boolean;
  sharingEnabled?: boolean;
  sharingURLs?: { default: string };
  links: PostLinks;
}
export interface PostContents {
  title?: string;
  feedTitle?: string;
  teaser?: string;
  feedTeaser?: string;
  content?: Html;
  kicker?: string;
  subtitle?: string;
  imageCaption?: string;
  image?: ImageVariants;
  feedImage?: ImageVariants;
  video?: PostVideo;
  feedVideo?: PostVideo;
  translated?: boolean; // set by the client on machine-translated locales
}
export interface PostVideo {
  url: string;
  thumbnail?: ImageVariant;
  width?: number;
  height?: number;
  duration?: number;
  format?: string;
  size?: number;
  publicId?: string;
}
export interface Likes {
  total: number;
  isLiked: boolean;
}
export interface LikeEntry {
  user?: User;
} // without user: deleted user
export interface AcknowledgementEntry {
  user?: User;
  created: Timestamp;
}
export interface BookmarkEntry {
  id: Id;
  targetID: Id;
  targetType: 'post';
  target: Post;
}
export interface PostStats {
  registeredVisits: number;
  registeredVisitors: number;
  shares: number;
}

export interface Comment {
  id: Id;
  entityType: 'comment';
  parentType: 'post' | 'comment';
  parentID: Id; // replies are only one level deep
  rootID: Id; // the post's id, also for replies
  text: string; // plain text, or HTML with mentions
  image?: ImageVariants; // compact, original_scaled, original
  author?: User;
  authorID?: Id;
  source?: { type?: string; name?: string };
  created: Timestamp;
  published: boolean; // false: hidden by a moderator, and missing in all lists and counts
  likes?: Likes; // only if comments on this post can be liked
  comments: { total: number; rights: string[]; data?: Comment[] }; // replies, newest first
  rights: string[]; // MODIFY: may edit the comment
  parent?: Post | Comment; // only in lists of a user's comments; the parent of a reply has the post as its own parent
  links: CommentLinks;
}

export interface JourneyPost {
  postId: Id;
  title: Html;
  content: Html;
  receivedAt?: Timestamp;
} // receivedAt: missing in a preview
export interface Campaign {
  id: Id;
  title: string;
  goal: string;
}
export interface CampaignList {
  data: Campaign[];
  cursor?: string;
} // cursor: missing on the last page

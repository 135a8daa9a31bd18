/** What all records share: ids, times, lists, links, errors, pictures and unread markers. */
import type { LegalConfig, PasswordPolicy, User } from './session';

export type Id = string; // 24 characters 0-9 a-f, lower case
export type Timestamp = string; // ISO 8601, UTC, milliseconds: "2021-04-20T09:15:02.123Z"; text order is time order
export type Locale = string; // "en_US", "de_DE"
export type Html = string; // markup; titles and names may contain entities and inline markup too
export type Localized<T> = { [locale: Locale]: T };
export type Platform = 'web' | 'ios' | 'android';
export type NativePlatform = 'ios' | 'android';

export interface Link {
  href: string; // absolute: scheme and host included
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'; // GET when absent
  contentType?: string; // "application/json; charset=UTF-8" when absent
  parameters?: { [name: string]: LinkParameter }; // parameters that the caller leaves out are sent with their `value`
}
export interface LinkParameter {
  value?: unknown;
  required?: boolean;
  enum?: (string | number)[];
}

export interface EntityList<T> {
  data: T[];
  total: number; // entries on the server, not on this page
  offset: number;
  limit: number; // as requested; `total` when no limit was given
  rights?: string[]; // the user's rights on the whole list
  links?: { next?: Link }; // only while more entries follow
}

export interface ErrorRecord {
  type: string; // name of the exception
  identifier?: number;
  message: string;
  extended?: {
    parameterName?: string;
    cause?: string;
    domain?: string;
    constraint?: string;
    conflictingProperty?: 'UserName' | 'Emails' | 'ExternalID';
    limit?: number;
    supplied?: number;
    passwordPolicy?: PasswordPolicy;
    blacklisted?: boolean;
  };
  cause?: ErrorRecord;
  csrfToken?: string; // replaces the client's token immediately
  sessionID?: string; // temporary session in which to complete the pending step
  user?: User;
  ref?: string; // identifies the exception in the links store
  links?: { update?: Link };
  legalConfig?: LegalConfig;
}

export interface ImageVariant {
  url: string;
  width?: number;
  height?: number;
  format?: string;
}
/**
 * Pictures of users, conversations, branches, menu items, comments and posts.Each record has only some of these
 * variants.
 */
export interface ImageVariants {
  original?: ImageVariant;
  original_scaled?: ImageVariant; // fitted into 2000 x 2000
  wide_first?: ImageVariant; // 1900 x 1069
  wide?: ImageVariant; // 700 x 394
  compact_first?: ImageVariant; // 800 x 450
  compact?: ImageVariant; // 400 x 225
  thumb?: ImageVariant; // 240 x 135; avatars 200 x 200
  icon?: ImageVariant; // 48 x 48
  crop?: ImageVariant | null; // the crop chosen by the editor; used instead of all other variants
}

export interface UnreadMarker {
  ref: string; // stable name: the same marker always has the same ref
  number: number; // unread things; never 0, the marker is left out instead
  hasMore?: boolean; // there are more than `number`: shown with "+"
  label?: string; // shown instead of the number; on the root menu item, the global count
  present: boolean; // always true
  links: { delete: Link }; // marks everything counted as read
}

export interface IconRecord {
  type: 'font' | 'image';
  char?: string;
  fontFamily?: string;
  href?: string;
}

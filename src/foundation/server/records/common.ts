/** What all records share: ids, times, lists, links, errors, pictures and unread markers. */
import type { LegalConfig, PasswordPolicy, User } from './session';

export type Id = string; // 24 characters 0-9 a-f, lower case
export type Timestamp = string; // ISO 8601, UTC, milliseconds: "2021-04-20T09:15:02.123Z"; text order is time order
export type Locale = string; // "en_US", "de_DE"
export type Html = string; // markup; titles and names may hold entities and inline markup too
export type Localized<T> = { [locale: Locale]: T };
export type Platform = 'web' | 'ios' | 'android';
export type NativePlatform = 'ios' | 'android';

export interface Link {
  href: string; // absolute: scheme and host included
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE'; // GET when absent
  contentType?: string; // "application/json; charset=UTF-8" when absent
  parameters?: { [name: string]: LinkParameter }; // missing ones are sent with their `value`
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
  limit: number; // as asked for; total when no limit was given
  rights?: string[]; // the user's rights on the whole list
  links?: { next?: Link }; // present exactly while more entries follow
}

export interface ErrorRecord {
  type: string; // exception name, see 1.7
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
  csrfToken?: string; // replaces the client's token at once
  sessionID?: string; // temporary session in which the pending step is done
  user?: User;
  ref?: string; // names the exception in the links store
  links?: { update?: Link };
  legalConfig?: LegalConfig;
}

export interface ImageVariant {
  url: string;
  width?: number;
  height?: number;
  format?: string;
}
/** Pictures of users, conversations, branches, menu items, comments and posts. Which variants exist: see 3.9. */
export interface ImageVariants {
  original?: ImageVariant;
  original_scaled?: ImageVariant; // fitted into 2000 x 2000
  wide_first?: ImageVariant; // 1900 x 1069
  wide?: ImageVariant; // 700 x 394
  compact_first?: ImageVariant; // 800 x 450
  compact?: ImageVariant; // 400 x 225
  thumb?: ImageVariant; // 240 x 135; avatars 200 x 200
  icon?: ImageVariant; // 48 x 48
  crop?: ImageVariant | null; // the editor's own cut; wins over all others where present
}

export interface UnreadMarker {
  ref: string; // stable name of the marker; the same thing keeps the same ref
  number: number; // unread things; 0 is never sent, the marker is left out
  hasMore?: boolean; // more than `number`: shown with "+"
  label?: string; // shown instead of the number; on the root menu item the global count
  present: boolean; // true
  links: { delete: Link }; // marks read
}

export interface IconRecord {
  type: 'font' | 'image';
  char?: string;
  fontFamily?: string;
  href?: string;
}

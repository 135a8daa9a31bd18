/**
 * Converts user records to CSV, with a column per profile field and selected attribute, and creates a download link.
 */
import { zura } from '~/foundation/app/zura';
import type { Id } from '~/foundation/server/records';
import { toPlainText } from '~/ui/util/text/plainText';
import { type ExportedUser, getUserCell } from './getUserCell';

interface UserCSVOptions {
  renderUserTags?: boolean;
  renderInviteMail?: boolean;
  renderInviteCode?: boolean;
  renderUsername?: boolean;
  renderRecoveryCode?: boolean;
  renderRecoveryCodeExpiration?: boolean;
  renderBranchRole?: boolean;
  renderAcknowledgeDate?: boolean;
}

interface NamedGroup {
  id: Id;
  name: string;
}

/**
 * The order here is the order in the file. Each column name is used twice: `getUserCell` reads the
 * value by it, and `_getTitles` builds the translation key from it.
 */
const optionalColumns: [option: keyof UserCSVOptions, column: string][] = [
  ['renderInviteMail', 'primaryEmailAddress'],
  ['renderUsername', 'username'],
  ['renderBranchRole', 'branchRole'],
  ['renderInviteCode', 'inviteCode'],
  ['renderRecoveryCode', 'recoveryCode'],
  ['renderRecoveryCodeExpiration', 'recoveryCodeExpiration'],
  ['renderAcknowledgeDate', 'acknowledgeDate'],
];

/** Spreadsheets would execute such a value as a formula. Phone numbers and a single dash are safe. */
const isFormula = (text: string) => /^[=@+\-\t\r]/.test(text) && !/^[\d +\-()./]*$/.test(text);
/** Spreadsheets that separate cells by semicolons or tabs begin new ones within a value. */
const markFormulas = (text: string) =>
  (isFormula(text) ? `'${text}` : text).replace(
    /([;\t\r\n][ "]*)([=@+-][^;\t\r\n]*)/g,
    (found, start: string, cell: string) => (isFormula(cell) ? `${start}'${cell}` : found),
  );

/**
 * System fields have translated titles. Other fields use the title from the branch's settings, or
 * their slug if that title is empty.
 */
function getFieldTitle(slug: string): string {
  if (we.authMgr.isSystemBranchProfileField({ slug }))
    return we.i18n.get(`profile.systemField.${slug}.title`);
  return (
    toPlainText(we.i18n.getContent(we.authMgr.getBranchProfileFields()[slug]?.localization)?.title) || slug
  );
}

/**
 * `_getColumns` decides on a list of column names, and both the title line and each user's line
 * are built from that same list. This keeps titles and values aligned, so a new column needs a
 * name that `getUserCell` and `_getTitles` both understand.
 */
export class UserCSVGenerator {
  private options: UserCSVOptions = {};

  constructor(options?: UserCSVOptions) {
    this.init(options);
  }

  /**
   * Replaces all options at once. One that is not passed again is off afterwards.
   */
  init(options: UserCSVOptions = {}) {
    this.options = options;
    return this;
  }

  /** `groups` provides the column titles for `groupIDs`. */
  getCSV(users?: ExportedUser[], groups: NamedGroup[] = [], groupIDs: Id[] = []): string | undefined {
    // Without users there is no file at all, not one with only a title line. Callers use this to
    // detect an empty result.
    if (!users?.length) return undefined;
    const columns = this._getColumns(users, groupIDs);
    const titles = this._getTitles(columns, new Map(groups.map(({ id, name }) => [id, toPlainText(name)])));
    const lines = users.map(user => columns.map(column => this._escape(getUserCell(user, column))));
    return [titles, ...lines].map(cells => `${cells.join(',')}\n`).join('');
  }

  /** Includes a byte order mark, with which spreadsheets detect UTF-8. */
  getLink(source?: string | ExportedUser[], groups?: NamedGroup[]): string {
    // A string is taken as finished CSV, while a list of users is converted first.
    const csv = typeof source === 'string' ? source : this.getCSV(source, groups);
    if (!csv) return '';
    // A surrogate without its pair, left by truncation, cannot be encoded.
    return `data:text/csv;charset=utf-8,\uFEFF${encodeURIComponent(csv.replace(/\p{Surrogate}/gu, '\uFFFD'))}`;
  }

  dispose() {
    this.options = {};
  }

  /**
   * False, 0 and empty values all become an empty cell, so a missing group or tag leaves a blank
   * where a member has `true`.
   */
  _escape(value: unknown): string {
    if (!value) return '';
    // Marking comes before quoting, so that the apostrophe ends up inside the quotes: `=SUM(A1)`
    // becomes `"'=SUM(A1)"`.
    const text = markFormulas(String(value));
    // Quotes within a value are doubled, so a single `"` becomes `""""`. Semicolons are quoted
    // too, for spreadsheets that separate cells by them.
    return /[,"';\n\r]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
  }

  /**
   * The column for external IDs appears only if at least one user has such an ID. The profile
   * picture comes last, whatever its place among the profile fields.
   */
  _getColumns(users: ExportedUser[], groupIDs: Id[] = []): string[] {
    const slugs = we.authMgr.getSortedBranchProfileFields().map(({ slug }) => slug);
    // The set keeps the order of first appearance: users tagged `b, a` and `a, c` give `b`, `a`,
    // `c`.
    const tags = this.options.renderUserTags ? [...new Set(users.flatMap(user => user.tags ?? []))] : [];
    return [
      ...(users.some(user => user.externalID) ? ['externalID'] : []),
      ...slugs.filter(slug => slug !== 'avatar').map(slug => `profile-field:${slug}`),
      ...optionalColumns.filter(([option]) => this.options[option]).map(([, column]) => column),
      ...groupIDs.map(id => `group:${id}`),
      'created',
      'status',
      'id',
      ...tags.filter(tag => !/^(profile|tag):/.test(tag)).map(tag => `tag:${tag}`),
      ...(slugs.includes('avatar') ? ['profile-field:avatar'] : []),
    ];
  }

  _getTitles(columns: string[], groupNames: Map<Id, string>): string[] {
    const getTitle = (column: string) => {
      // Takes what follows the first colon, so `tag:x:y` gives `x:y`. Without a colon, `indexOf`
      // returns -1 and the slice starts at 0, which keeps the whole name.
      const name = column.slice(column.indexOf(':') + 1);
      if (column.startsWith('profile-field:')) return getFieldTitle(name);
      if (column.startsWith('group:'))
        return we.i18n.get('users.export.group.prefix') + (groupNames.get(name) ?? '');
      // Tags have no separate title, so the tag itself follows the prefix.
      if (column.startsWith('tag:')) return we.i18n.get('users.export.tag.prefix') + name;
      return we.i18n.get(`users.export.column.${column}`);
    };
    // Titles can contain commas or look like formulas just as values can, so they are escaped in
    // the same way.
    return columns.map(column => this._escape(getTitle(column)));
  }
}

declare global {
  interface WeUiWidget {
    UserCSVGenerator?: typeof UserCSVGenerator;
  }
}
zura.deploy('we.ui.widget.UserCSVGenerator', () => UserCSVGenerator);

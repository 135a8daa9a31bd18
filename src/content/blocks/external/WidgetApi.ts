/** Data that the app provides to external blocks. */
import type { QueryParams } from '~/foundation/server/rest/RequestBuilder';
import { themeStore } from '~/ui/theme/themeStore';

/**
 * Hands theme and user data to external blocks through one shared instance. The users API is
 * imported on demand, with a new client for each request. Results are trimmed first: the theme
 * loses three fields, a single user is reduced to the profile, and users in a list keep four
 * fields.
 */
const getUsersApi = async () => new (await import('~/foundation/server/rest/UsersApi')).UsersApi();

/**
 * `updated` becomes `updated_DESC`. Any other truthy value except `created` means order by name.
 */
function getSortOrder(sort: unknown): string | undefined {
  if (sort === 'updated' || sort === 'created') return `${sort}_DESC`;
  return sort ? 'lastName_ASC_firstName_ASC' : undefined;
}

export class WidgetApi {
  getLegacyAppTheme() {
    const { bgImg: _image, logoURL: _logo, tooLightBg: _isLight, ...theme } = themeStore.get();
    return theme;
  }

  async getUserData(id: string) {
    return (await (await getUsersApi()).getUser(id)).profile;
  }

  getUserInformation(userId?: string) {
    const id = userId || we.authMgr.getUserId();
    // The rejection is a plain string, so callers find no `message` on it.
    return id ? this.getUserData(id) : Promise.reject('User id not available.');
  }

  getUserInformationByExternalId(id: string) {
    return this.getUserData(id);
  }

  async getUserList(query: QueryParams = {}) {
    const api = await getUsersApi();
    // `sort` follows the spread so that it replaces the caller's raw value.
    const { limit, total, offset, data } = await api.getUsers({ ...query, sort: getSortOrder(query.sort) });
    const users = data.map(({ id, firstName, lastName, entityType }) => ({
      id,
      firstName,
      lastName,
      entityType,
    }));
    return { limit, total, offset, data: users };
  }
}

export const widgetApi = new WidgetApi();

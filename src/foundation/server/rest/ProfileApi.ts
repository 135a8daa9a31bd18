/** The signed-in user's profile picture. */
import type { FileHandle } from '../../runtime/FileHandle';
import type { User } from '../records';
import { authMgr } from '../session/authMgr';
import { BaseApi } from './BaseApi';

export class ProfileApi extends BaseApi {
  constructor() {
    super({ pathPrefix: '/api/users/me' });
  }

  /** Resolves when the signed-in user's record has the new picture. */
  async uploadAvatar(file: FileHandle) {
    authMgr.updateUser(await this.post<User>({ endpoint: '/avatar', body: file }));
  }
}

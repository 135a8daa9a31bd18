/**
 * Feature flags. Until a session is known the flags that were deployed with the app count, afterwards those of
 * the signed-in user and of the branch together.
 */

import type { SessionInfo } from '../server/records';
import type { FeatureFlag } from './FeatureFlag';

type Flags = string[] | null | undefined;

class FlagManager {
  private deployed = new Set<string>();
  private user = new Set<string>();
  private branch = new Set<string>();
  private useDeployed = true;

  /** `sessionOnly`: deployed flags do not count, whatever the state. */
  has(flag: FeatureFlag, sessionOnly = false): boolean {
    if (this.useDeployed && !sessionOnly) return this.deployed.has(flag);
    return this.user.has(flag) || this.branch.has(flag);
  }

  setDeployedFlags(flags: Flags) {
    this.deployed = new Set(Array.isArray(flags) ? flags : []);
  }

  /** A missing list changes nothing, an empty one clears them. */
  setBranchFlags(flags: Flags) {
    if (flags) this.branch = new Set(flags);
  }

  setUserFlags(flags: Flags) {
    if (flags) this.user = new Set(flags);
  }

  addUserFlag(flag: string) {
    this.user.add(flag);
  }

  removeUserFlag(flag: string): boolean {
    return this.user.delete(flag);
  }

  get currentFlags(): Set<string> {
    return this.useDeployed ? this.deployed : new Set([...this.user, ...this.branch]);
  }

  /** Applies the flags of a session response. A response without user and public area restores the deployed flags. */
  parseFromSessionInfo(info: Pick<SessionInfo, 'user' | 'token'> | null | undefined) {
    const source = info?.user ?? info?.token;
    if (!source) return this.reset();
    this.useDeployed = false;
    this.setBranchFlags(source.branch?.config?.flags);
    this.setUserFlags(source.config?.flags);
  }

  reset() {
    this.user = new Set();
    this.branch = new Set();
    this.useDeployed = true;
  }
}

export const FlagMgr = new FlagManager();
globalThis.FlagMgr = FlagMgr;
globalThis.FlagMan = FlagMgr;

declare global {
  var FlagMgr: FlagManager;
  var FlagMan: FlagManager;
}

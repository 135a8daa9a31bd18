/** The definitions of all content blocks: the app's own first, then those registered by external scripts. */
import type { BlockDefinition, ExternalBlockRecord } from './BlockDefinition';

export class BlockRegistry {
  readonly internalBlocks: BlockDefinition[] = [];
  readonly externalBlocks: ExternalBlockRecord[] = [];

  addInternalBlocks(...definitions: BlockDefinition[]) {
    this.internalBlocks.push(...definitions);
  }

  addExternalBlocks(...records: ExternalBlockRecord[]) {
    this.externalBlocks.push(...records);
  }

  getBlocks(withExternal = true): BlockDefinition[] {
    return [...this.internalBlocks, ...(withExternal ? this.getExternalBlocks() : [])];
  }

  getExternalBlocks(): BlockDefinition[] {
    return this.externalBlocks.map(({ blockDefinition }) => blockDefinition);
  }
}

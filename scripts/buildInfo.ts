/** The version that the app reports to the backend, and the revision from which it was built. */
import { execFileSync } from 'node:child_process';

const version = '4.7.000';

function revision(): string {
  try {
    return execFileSync('git', ['rev-parse', '--short=10', 'HEAD'], { stdio: ['ignore', 'pipe', 'ignore'] })
      .toString()
      .trim();
  } catch {
    return 'unversioned';
  }
}

export function buildInfo() {
  const commitHash = process.env.COMMIT_HASH ?? revision();
  return { version, commitHash, buildHash: commitHash.slice(0, 9) };
}

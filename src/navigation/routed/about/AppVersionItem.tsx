/** The app's version. Several taps reveal more details for support. */
import { useState } from 'react';
import { styled } from 'styled-components';
import { App } from '~/foundation/app/App';
import { FlagMgr } from '~/foundation/app/FlagMgr';
import { getSupportMailInfo, supportMailBody } from '~/ui/util/supportMailBody';
import uiUtil from '~/ui/util/ui';
import { Growl } from '~/ui/widgets/growl/Growl';
import { CopyToClipboard } from './CopyToClipboard';

/**
 * Shows the version in a button that counts its own taps. From the fifth tap on, it adds the
 * commit hash and backend version, and an icon that copies a longer support text made of the same
 * details, the mail body and the current flags. The count is local state, so mounting the row anew
 * hides the details again.
 */
const TAPS = 5;

function getAdvancedVersion(): string {
  // The fallback covers a missing session as well as a session without version data.
  const backend = we.authMgr.getSessionInfo()?.versions?.backend ?? 'unavailable';
  return `(${App.commitHash}; Backend ${backend})`;
}

function getSupportText(): string {
  const mail = supportMailBody(getSupportMailInfo());
  const flags = [...FlagMgr.currentFlags].join(', ');
  return `${App.version} ${getAdvancedVersion()} ${mail}\n----------\nFlags:\n${flags}`;
}

const onCopied = () => new Growl(we.i18n.get('version.copied-to-clipboard'), { type: 'success' });

export function AppVersionItem() {
  // The count stops at TAPS: after five taps the next one gives min(6, 5) = 5, so the state no
  // longer changes and the details stay visible.
  const [taps, setTaps] = useState(0);
  const isAdvanced = taps >= TAPS;
  return (
    <StyledVersionButton
      type="button"
      className="item with-details app-version"
      onClick={() => setTaps(count => Math.min(count + 1, TAPS))}
    >
      <span className="item-title">{we.i18n.get('about.version')}</span>
      <span className="item-details">
        {isAdvanced && (
          <CopyToClipboard text={getSupportText()} onSuccess={onCopied} onError={uiUtil.defaultOnError} />
        )}
        <span>
          {App.version}
          {isAdvanced && <span className="advanced-version"> {getAdvancedVersion()}</span>}
        </span>
      </span>
    </StyledVersionButton>
  );
}

const StyledVersionButton = styled.button`
  width: 100%;
  text-align: left;

  .item-details {
    display: flex;
    flex: 1;
    gap: 8px;
    align-items: center;
    justify-content: flex-end;
    min-width: 0;
    color: var(--text-secondary);
    font-weight: 400;
    text-align: right;
    overflow-wrap: anywhere;
  }
`;

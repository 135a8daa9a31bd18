/** The link to an anchor with a copy button, and a hint about when it works. */
import { Fragment } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { ConfigFormRow } from '../../../widget-settings/layout/ConfigFormRow';
import { BaseConfigInput, FieldComponentWrapper } from '../../../widget-settings/layout/frame';
import { copyAnchorLink } from './anchors';

/**
 * Shows the link in a read-only input beside the copy button. It is the prefix, "#" and the id, or
 * the prefix alone while the id is empty. The caller decides when copying is disabled. The
 * translated hint is split into parts that become React nodes, so its markup is never inserted as
 * HTML.
 */
interface AnchorCopyLinkRowProps {
  urlPrefix: string;
  id: string;
  disabled: boolean;
}

/**
 * Expects a part from the split below: a whole placeholder, a whole strong element or plain text.
 * Other tags would appear as text.
 */
function renderHintPart(part: string) {
  if (part === '{0}') return <HintIcon char={IconChar.link} />;
  const strong = /^<strong>(.*)<\/strong>$/.exec(part);
  return strong ? <strong>{strong[1]}</strong> : part;
}

function AnchorLinkHint() {
  const text = we.i18n.get('editor.field.rich-text.plugin.anchor.link.hint');
  // The capturing group makes split keep the separators. "Click {0} now" gives "Click ", "{0}" and
  // " now". The lazy match keeps two strong elements apart, and the filter drops the empty strings
  // that arise at the ends or between neighbouring separators.
  const parts = text.split(/(\{0\}|<strong>.*?<\/strong>)/).filter(Boolean);
  return (
    <Hint>
      {parts.map(part => (
        <Fragment key={part}>{renderHintPart(part)}</Fragment>
      ))}
    </Hint>
  );
}

export function AnchorCopyLinkRow({ urlPrefix, id, disabled }: AnchorCopyLinkRowProps) {
  const label = we.i18n.get('editor.field.rich-text.plugin.anchor.link.label');
  return (
    <ConfigFormRow label={label}>
      <FieldComponentWrapper>
        <CopyLinkComponent>
          <BaseConfigInput aria-label={label} readOnly value={id ? `${urlPrefix}#${id}` : urlPrefix} />
          <button
            type="button"
            className="light neutral we-icon"
            disabled={disabled}
            aria-label={we.i18n.get('editor.field.rich-text.plugin.anchor.copy')}
            onClick={() => void copyAnchorLink(urlPrefix, id)}
          >
            {IconChar.link}
          </button>
        </CopyLinkComponent>
        <AnchorLinkHint />
      </FieldComponentWrapper>
    </ConfigFormRow>
  );
}

const CopyLinkComponent = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  height: 48px;

  input {
    background: var(--ground);
  }

  button {
    flex: none;
  }
`;

const Hint = styled.p`
  margin-top: 6px;
  color: var(--text-tertiary);
  font: var(--font-meta);
`;

const HintIcon = styled(Icon)`
  padding: 2px 4px;
  border-radius: 4px;
  background: var(--hairline);
  color: var(--text);
  font-size: 14px;
`;

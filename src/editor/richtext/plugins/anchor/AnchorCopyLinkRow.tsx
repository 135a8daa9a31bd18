/** The link to an anchor with a button that copies it, and a hint on when it works. */
import { Fragment, useId } from 'react';
import { styled } from 'styled-components';
import { Icon } from '~/ui/icons/Icon';
import { IconChar } from '~/ui/icons/IconChar';
import { copyAnchorLink } from './anchors';

interface AnchorCopyLinkRowProps {
  urlPrefix: string;
  id: string;
  disabled: boolean;
}

function renderHintPart(part: string) {
  if (part === '{0}') return <HintIcon char={IconChar.link} />;
  const strong = /^<strong>(.*)<\/strong>$/.exec(part);
  return strong ? <strong>{strong[1]}</strong> : part;
}

function AnchorLinkHint() {
  const text = we.i18n.get('editor.field.rich-text.plugin.anchor.link.hint');
  const parts = text.split(/(\{0\}|<strong>.*?<\/strong>)/).filter(Boolean);
  return (
    <p>
      {parts.map(part => (
        <Fragment key={part}>{renderHintPart(part)}</Fragment>
      ))}
    </p>
  );
}

export function AnchorCopyLinkRow({ urlPrefix, id, disabled }: AnchorCopyLinkRowProps) {
  const inputId = useId();
  return (
    <div>
      <label htmlFor={inputId}>{we.i18n.get('editor.field.rich-text.plugin.anchor.link.label')}</label>
      <CopyLinkComponent className="input-group">
        <input id={inputId} readOnly value={id ? `${urlPrefix}#${id}` : urlPrefix} />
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
    </div>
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

const HintIcon = styled(Icon)`
  padding: 2px 4px;
  border-radius: 4px;
  background: var(--hairline);
  color: var(--text);
  font-size: 14px;
`;

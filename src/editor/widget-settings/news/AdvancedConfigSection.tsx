/** Rarely needed settings, collapsed until they are opened or contain an error. */
import { type ReactNode, useId, useState } from 'react';
import { useFormState } from 'react-hook-form';
import { styled } from 'styled-components';
import { ChevronIcon } from '~/ui/icons/InlineIcons/editing';
import { BaseConfigSection } from '../layout/frame';

interface AdvancedConfigSectionProps {
  label: string;
  /** Names of the fields inside that can be invalid. */
  fields: string[];
  children: ReactNode;
}

export function AdvancedConfigSection({ label, fields, children }: AdvancedConfigSectionProps) {
  const [isOpen, setIsOpen] = useState(false);
  const { errors, submitCount } = useFormState();
  const id = useId();
  // During rendering, so that the error message exists when the form looks for the first one.
  const [seenSubmits, setSeenSubmits] = useState(submitCount);
  if (seenSubmits !== submitCount) {
    setSeenSubmits(submitCount);
    if (fields.some(name => name in errors)) setIsOpen(true);
  }

  return (
    <BaseConfigSection>
      <Header type="button" aria-expanded={isOpen} aria-controls={id} onClick={() => setIsOpen(!isOpen)}>
        <ChevronIcon aria-hidden />
        {label}
      </Header>
      <Content id={id} hidden={!isOpen}>
        {isOpen && children}
      </Content>
    </BaseConfigSection>
  );
}

const Header = styled.button`
  display: flex;
  align-items: center;
  gap: 10px;
  width: 100%;
  min-height: 40px;
  font: 600 16px / 22px var(--font);

  svg {
    rotate: 90deg;
    transition: rotate 0.2s;
  }

  &[aria-expanded='true'] svg {
    rotate: 270deg;
  }
`;

const Content = styled.div`
  margin-top: 1em;
`;

/** A section of a settings dialog under its heading. */
import type { ReactNode } from 'react';
import { BaseConfigSection, BaseSectionTitle } from './frame';
import { HintTooltip, type HintTooltipProps } from './HintTooltip';

interface ConfigSectionProps {
  title?: ReactNode;
  hint?: HintTooltipProps;
  children: ReactNode;
}

export const ConfigSection = ({ title, hint, children }: ConfigSectionProps) => (
  <BaseConfigSection>
    {title && (
      <BaseSectionTitle>
        {title}
        {hint && <HintTooltip {...hint} />}
      </BaseSectionTitle>
    )}
    {children}
  </BaseConfigSection>
);

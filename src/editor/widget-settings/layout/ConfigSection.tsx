/** A section of a settings dialog with a heading. */
import type { ReactNode } from 'react';
import { BaseConfigSection, BaseSectionTitle } from './frame';
import { HintTooltip, type HintTooltipProps } from './HintTooltip';

/**
 * Groups the rows of a settings dialog under an optional heading. The hint is part of the heading,
 * so it does not appear without a `title`.
 */
interface ConfigSectionProps {
  title?: ReactNode;
  /**
   * Applies to the heading, not to the whole section.
   */
  titleClassName?: string;
  hint?: HintTooltipProps;
  children: ReactNode;
}

export const ConfigSection = ({ title, titleClassName, hint, children }: ConfigSectionProps) => (
  <BaseConfigSection>
    {title && (
      <BaseSectionTitle className={titleClassName}>
        {title}
        {hint && <HintTooltip {...hint} />}
      </BaseSectionTitle>
    )}
    {children}
  </BaseConfigSection>
);

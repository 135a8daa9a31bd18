/** A section of a settings dialog under its heading. */
import type { ReactNode } from 'react';
import { BaseConfigSection, BaseSectionTitle } from './frame';

export const ConfigSection = ({ title, children }: { title?: ReactNode; children: ReactNode }) => (
  <BaseConfigSection>
    {title && <BaseSectionTitle>{title}</BaseSectionTitle>}
    {children}
  </BaseConfigSection>
);

/** One dependency: its name, which expands to show the licence. */
import { useState } from 'react';
import { styled } from 'styled-components';
import type { Dependency } from '~/foundation/server/records';

/**
 * A click on the name toggles `isOpen`, which drives two things at once: the `details` class,
 * which grows the second grid row from 0fr to 1fr, and the rendering of the licence in that row.
 * Without a licence text a click leaves the item closed, and `aria-expanded` is left out, so the
 * button does not claim to expand anything.
 */
export function DependencyItem({ name, licenseText }: Dependency) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <StyledDependency className={isOpen ? 'details' : undefined}>
      <StyledDependencyButton
        type="button"
        className="clickable"
        aria-expanded={licenseText ? isOpen : undefined}
        onClick={() => setIsOpen(!isOpen && !!licenseText)}
      >
        {name}
      </StyledDependencyButton>
      {isOpen && <StyledLicenseDetail>{licenseText}</StyledLicenseDetail>}
    </StyledDependency>
  );
}

/** Uses grid rows for the animation, because the licences' heights differ widely. */
const StyledDependency = styled.div`
  display: grid;
  grid-template-rows: 40px 0fr;
  overflow: hidden;
  border-top: 1px solid var(--hairline);
  transition: grid-template-rows 0.5s;

  &.details {
    grid-template-rows: 40px 1fr;
  }
`;

/**
 * The focus outline is drawn inwards, because the hidden overflow of the parent would cut it off
 * outside.
 */
const StyledDependencyButton = styled.button`
  width: 100%;
  font-weight: 500;
  text-align: left;

  &:focus-visible {
    outline-offset: -3px;
    box-shadow: none;
  }
`;

/**
 * `min-height: 0` and the hidden overflow let the row be lower than the text while it slides open.
 */
const StyledLicenseDetail = styled.div`
  min-height: 0;
  overflow: hidden;
  padding-left: 14px;
  border-left: 6px solid ${({ theme }) => theme.colors?.backgroundSecondary};
  font-size: 12px;
  line-height: 18px;
  white-space: pre-wrap;
`;

/** The size in which the page header shows the branch's logo. The logo is requested in this size. */
import type { AppClient } from '~/foundation/app/App';

export const getHeaderLogoSize = ({ isMobile }: Pick<AppClient, 'isMobile'>) =>
  isMobile ? { width: 140, height: 28 } : { width: 180, height: 32 };

/** A content page of the company. */
import type { Html, Localized } from '../../src/foundation/server/records';

export interface PagePlan {
  slug: string;
  title: [english: string, german: string];
  contents: Localized<{ content: Html }>;
  isPublic?: boolean;
  published?: boolean;
  config?: { wideMode?: boolean; showPageBackground?: boolean };
  /** Lists the page in the menu's folder "Guides", with this icon. */
  guideIcon?: string;
}

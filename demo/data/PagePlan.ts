/** A content page of the company. */
import type { Html, Localized } from '../../src/foundation/server/records';

export type Translate = (english: string, german: string) => string;

export const inBothLanguages = (write: (t: Translate) => Html): PagePlan['contents'] => ({
  en_US: { content: write(english => english) },
  de_DE: { content: write((_, german) => german) },
});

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

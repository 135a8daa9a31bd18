/** All pages with widgets and content blocks. */
import type { PagePlan } from '../PagePlan';
import { BLOCK_PAGES } from './blocks';
import { LAYOUT_PAGES } from './layout';
import { NEWS_PAGES } from './news';
import { OUTSIDE_PAGES } from './outside';
import { START_PAGE } from './start';

/**
 * Joins the page plans into one list, with the start page first; it is a single plan, the others
 * are lists.
 */
export const WIDGET_PAGES: PagePlan[] = [
  START_PAGE,
  ...LAYOUT_PAGES,
  ...NEWS_PAGES,
  ...BLOCK_PAGES,
  ...OUTSIDE_PAGES,
];

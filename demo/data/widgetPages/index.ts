/** The pages that show widgets and content blocks, one file per group of them. */
import type { PagePlan } from '../PagePlan';
import { BLOCK_PAGES } from './blocks';

export const WIDGET_PAGES: PagePlan[] = [...BLOCK_PAGES];

/** How many people a post has reached. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export const postStatistics = new EmptyPage('statistics', 'statistics.title', true);

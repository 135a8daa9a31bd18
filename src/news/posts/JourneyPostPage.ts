/** A post of a journey. */
import { EmptyPage } from '~/navigation/pages/EmptyPage';

export class JourneyPostPage extends EmptyPage {
  constructor() {
    super('journey-post', 'journeys.post.title', true);
  }
}

/** Creates the readers of the initial posts, so that the statistics match the likes and the audience. */
import { canSee, isPublished } from '../rules/rights';
import type { DemoState } from '../state';
import { Chance } from './random';

/**
 * Fills in the visitors, visits and shares of the published posts from the people who may see
 * them. For each post it works out the audience, removes likes and acknowledgements from outside
 * it, then builds the visitors from what is left plus a chance selection. The counts come last
 * because they depend on those lists. Posts are changed in place and the same state object is
 * returned, so people, installations and posts must be filled beforehand.
 */
export function seedVisits(state: DemoState): DemoState {
  const chance = new Chance(41);
  const people = [...state.people.values()].filter(({ status }) => status === 'activated');
  for (const post of state.posts.values()) {
    const channel = state.installations.get(post.channelID);
    // A post stays as it was, likes included, if its channel is not among the installations or it
    // is not published.
    if (!channel || !isPublished(post)) continue;
    const audience = people.filter(person => canSee(state, { person }, channel)).map(({ id }) => id);
    // Likes and acknowledgements are cut down first, because the visitor list below is built from
    // them.
    post.likes = post.likes.filter(id => audience.includes(id));
    post.acknowledgements = post.acknowledgements.filter(({ userID }) => audience.includes(userID));
    // Everyone who liked or acknowledged counts as a visitor, and the Set keeps a person who is
    // also drawn by chance from counting twice. With an audience of 50 and a draw of 0.5, the
    // selection asks for 50 * 0.45 = 22.5, rounded up to 23.
    post.visitorIDs = [
      ...new Set([
        ...post.likes,
        ...post.acknowledgements.map(({ userID }) => userID),
        ...chance.some(audience, Math.ceil(audience.length * (0.3 + chance.next() * 0.3))),
      ]),
    ];
    // People come back, so visits exceed visitors: 23 visitors and a draw of 0.5 give 23 * 1.8 =
    // 41.4, so 41 visits.
    post.visits = Math.round(post.visitorIDs.length * (1.3 + chance.next()));
    // One share for every six full likes: 13 likes give 2, five give none.
    post.shares = post.sharingEnabled ? Math.floor(post.likes.length / 6) : 0;
  }
  return state;
}

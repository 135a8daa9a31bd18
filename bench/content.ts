/** Additional demo content for the benchmark: more than 1,000 posts, and a long article. */
import { installationId, seedId } from '../demo/ids';
import { present } from '../demo/present';
import type { DemoState } from '../demo/state';

/**
 * The order is that in which the posts were put into the map, so the first result, which
 * `addArticle` copies, is the company's earliest entry there.
 */
const getArticles = ({ posts }: DemoState) =>
  [...posts.values()].filter(({ channelID }) => channelID === installationId('company'));

/** Adds copies of the company's news. */
export function addPosts(state: DemoState, count: number) {
  const samples = getArticles(state);
  for (let number = 0; number < count; number += 1) {
    // Each copy needs an id of its own, as the map would otherwise replace the post before it. The
    // samples repeat in turn: with 3 of them, number 4 copies the one at index 1.
    const id = seedId(`bench post ${number}`);
    state.posts.set(id, { ...samples[number % samples.length], id });
  }
}

const paragraph = `<p>${'The <strong>beacon</strong> on the ridge was checked on Monday, and <em>all</em> was well. '.repeat(5)}</p>`;
/**
 * With 5 paragraphs of 65 words, a heading and 16 words of list, a chapter has 342 words, and 30
 * chapters have 10,260.
 */
const chapter = `<h2>Inspection</h2>${paragraph.repeat(5)}<ul>${'<li>Mast, cable and <a href="https://example.com">lamp</a></li>'.repeat(4)}</ul>`;

/** About 10,000 words. */
export const longArticle = chapter.repeat(30);

export function addArticle(state: DemoState, content: string): string {
  const id = seedId('bench article');
  const contents = { en_US: { title: 'The yearly inspection', content } };
  state.posts.set(id, { ...present(getArticles(state)[0]), id, contents });
  return id;
}

/** Gives the demo company enough news for long lists, made from the posts it has. */
import { installationId, menuId } from '../demo/data/installations';
import { seedId } from '../demo/ids';
import type { DemoState } from '../demo/state';

/** The id of the news page that then shows `count` posts and more. */
export function fillNews(state: DemoState, count: number): string {
  const channel = installationId('company');
  const samples = [...state.posts.values()].filter(post => post.channelID === channel);
  for (let number = 0; number < count; number += 1) {
    const sample = samples[number % samples.length];
    const id = seedId(`bench post ${number}`);
    state.posts.set(id, { ...sample, id });
  }
  return menuId('news');
}

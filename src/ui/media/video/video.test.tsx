// @vitest-environment jsdom
import { createRef } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { getRuntimeAdapter } from '~/foundation/runtime/RuntimeAdapter';
import { retryLoads } from '~/foundation/runtime/retryLoads';
import { mount } from '~/foundation/state/dom/mount';
import { environment } from '../../util/ui/environment';
import { hostedVideos } from './hostedVideos';
import { MovingImage, type PlatformPlayer } from './MovingImage';
import { PostVideo } from './PostVideo';
import VideoElementHandler from './VideoElementHandler';
import { VideoView } from './VideoView';

/**
 * Makes the mocked canPlay return undefined while false, which VideoView treats as a configuration
 * that could not be loaded. The beforeEach hook does not reset it.
 */
let isConfigured = true;
// Vitest moves this call above the imports. That works because isConfigured is read only when
// canPlay runs, long after its declaration.
vi.mock('./mediaPlayer', () => ({
  default: undefined,
  canPlay: async (url: string) => (isConfigured ? url.includes('playable') : undefined),
  ActivePlayer: ({ url }: { url: string }) => <i className="player">{url}</i>,
}));

let box: HTMLElement;
const click = (selector: string) => box.querySelector<HTMLElement>(selector)?.click();

// Starts each test with an empty page, which also removes dialogs that an earlier test left open.
beforeEach(() => {
  document.body.replaceChildren();
  box = document.body.appendChild(document.createElement('div'));
  // Translations return their key, so no language files are needed.
  Object.assign(we, { i18n: { get: (key: string) => key } });
  // jsdom does not implement playback or scrolling, so both are replaced by mocks.
  HTMLMediaElement.prototype.play = vi.fn();
  window.scrollTo = vi.fn() as never;
});

test.each([
  [`https://${hostedVideos.embedHost}/?video-id=v1&player-id=p1`, { videoId: 'v1', playerId: 'p1' }],
  [`https://${hostedVideos.embedHost}/v1`, {}],
  ['https://videos.branch.example/a/v2#start', { videoId: 'v2' }],
  ['https://other.example/v2', {}],
  ['v2', {}],
])('parses the URL of a hosted video: %s', (url, video) => {
  // Makes the third row's host a known one. The second row has a known host too, but no video-id
  // parameter, so its path alone must yield nothing.
  MovingImage.customDomain = 'videos.branch.example';
  expect(MovingImage.parseUrl(url)).toEqual(video);
  // An empty object in the table means that the URL is no hosted video, so canPlay must agree with
  // the parser.
  expect(MovingImage.canPlay(url)).toBe('videoId' in video);
});

// The platform's player offers only a toggle here, so a repeated mute that reached it would turn
// the sound on again. The call count is cumulative: one after muting twice, two after unmuting
// twice.
test('toggles the sound only if it is not in the right state', () => {
  const player = new MovingImage({} as never);
  const togglemute = vi.fn();
  player.player = { togglemute } as unknown as PlatformPlayer;
  player.mute();
  player.mute();
  expect(togglemute).toHaveBeenCalledOnce();
  player.unmute();
  player.unmute();
  expect(togglemute).toHaveBeenCalledTimes(2);
});

test('closes the video of a post on reset or below an overlay, and can open it again', async () => {
  let navigate = (_event: { page: { widget: HTMLElement } }) => {};
  // Keeps the handler that the component registers, so that the test can trigger a navigation
  // itself. The stub must be in place before mounting.
  const on = vi.fn((_name, handler) => {
    navigate = handler;
  });
  vi.stubGlobal('NavigationMgr', { on, off: vi.fn() });
  const [onPlayVideo, onStopVideo] = [vi.fn(), vi.fn()];
  const post = createRef<PostVideo>();
  // VideoView takes this for a file because .mp4 precedes the query, so the play button needs no
  // loading. The mocked canPlay accepts it because it contains "playable".
  const video = { url: 'https://media.example/flight.mp4?playable' };
  mount(box, <PostVideo ref={post} {...{ video, onPlayVideo, onStopVideo }} />);
  const isOpen = (open: boolean) => vi.waitFor(() => expect(!!box.querySelector('.player')).toBe(open));

  click('.play');
  await isOpen(true);
  post.current?.resetVideo();
  await isOpen(false);
  click('.play');
  await isOpen(true);

  const widget = document.createElement('div');
  navigate({ page: { widget } });
  // The one call comes from resetVideo; a page whose widget is no overlay must leave the video
  // open.
  expect(onStopVideo).toHaveBeenCalledOnce();
  widget.className = 'overlay';
  navigate({ page: { widget } });
  await isOpen(false);
  // Two clicks opened the video; the reset and the overlay closed it once each.
  expect([onPlayVideo.mock.calls.length, onStopVideo.mock.calls.length]).toEqual([2, 2]);

  mount(box, <PostVideo video={{ url: '' }} />);
  expect(box.innerHTML).toBe('');
});

test('a URL that cannot be played has no play button, but the fallback if there is one', async () => {
  mount(box, <VideoView url="https://a.example/playable" />);
  // The URL has no file extension, so VideoView shows the loading indicator until canPlay has
  // answered.
  expect(box.querySelector('[role=progressbar]')).not.toBeNull();
  await vi.waitFor(() => expect(box.querySelector('.play')).not.toBeNull());
  mount(box, <VideoView url="https://a.example/page" />);
  await vi.waitFor(() => expect(box.querySelector('.play, [role=progressbar]')).toBeNull());
  mount(box, <VideoView url="https://a.example/page" fallback="No video" />);
  // There is no wait, so this relies on the answer for the same URL being kept from the previous
  // mount. A fresh VideoView would still be loading.
  expect(box.textContent).toBe('No video');
});

test('a hosted video has its play button once the configuration can be loaded', async () => {
  isConfigured = false;
  mount(box, <VideoView url="https://a.example/playable" />);
  await vi.waitFor(() => expect(box.querySelector('[role=progressbar]')).toBeNull());
  expect(box.querySelector('.play')).toBeNull();
  // Set before the retry, since canPlay reads it when VideoView asks again.
  isConfigured = true;
  retryLoads();
  await vi.waitFor(() => expect(box.querySelector('.play')).not.toBeNull());
});

test('the configuration of hosted videos is requested again, unless the backend has none', async () => {
  // Bypasses the mock above to test the real function.
  const { canPlay } = await vi.importActual<typeof import('./mediaPlayer')>('./mediaPlayer');
  const send = vi.spyOn(getRuntimeAdapter(), 'fetch');
  // After a server error the answer stays open, so undefined is expected and the next call sends a
  // new request.
  send.mockResolvedValueOnce(new Response('', { status: 500 }));
  expect(await canPlay('https://a.example/page')).toBeUndefined();
  send.mockResolvedValueOnce(Response.json({ type: 'NotFoundException' }, { status: 404 }));
  expect(await canPlay('https://a.example/page')).toBe(false);
  // The backend's "not found" is final: this third call must answer without a request, which
  // leaves the total at two.
  expect(await canPlay('https://a.example/page')).toBe(false);
  expect(send).toHaveBeenCalledTimes(2);
});

test('videos in content have one play button, and open in a dialog without scripts and frames', async () => {
  // Created while the box is still empty, so the button can only come from the observer.
  const handler = new VideoElementHandler(box);
  const player = encodeURIComponent(
    '<video onplay="alert(1)"><source><iframe src="//a.example"></iframe></video><script>alert(1)</script>',
  );
  box.innerHTML = `<div class="video" data-url="/a.mp4" data-html="${player}"><div class="blocker"></div></div>`;
  await vi.waitFor(() => expect(box.querySelectorAll('.play')).toHaveLength(1));
  box.append('more');
  // Observer callbacks run as microtasks, so one resolved promise is enough for the appended text
  // to be handled.
  await Promise.resolve();
  expect(box.querySelectorAll('.play')).toHaveLength(1);

  environment.embedMode = 'sharepoint';
  click('.play');
  expect(document.querySelector('.dialog')).toBeNull();
  // The environment is shared between tests, so the mode has to be put back. The same click now
  // opens the dialog.
  environment.embedMode = '';
  click('.play');
  expect(document.querySelector('.dialog-content > div')?.innerHTML).toBe(
    '<video controls="true" controlslist="nodownload" disablepictureinpicture="true" autoplay=""><source src="/a.mp4"></video>',
  );
  // The button stays in the page, but its click no longer opens anything; the one dialog counted
  // is the earlier one.
  handler.dispose();
  click('.play');
  expect(document.querySelectorAll('.dialog')).toHaveLength(1);
});

test('a stored player that would block the page is ignored', () => {
  // The unclosed elements put the video 200 levels deep. The content exists before the handler, so
  // the constructor adds the button at once.
  box.innerHTML = `<div class="video" data-html="${`<b>`.repeat(200)}<video></video>"><div class="blocker"></div></div>`;
  new VideoElementHandler(box);
  click('.play');
  expect(document.querySelector('.dialog')).toBeNull();
});

test("the player of a video service can start by itself, but not navigate the app's window", () => {
  const frame = encodeURIComponent(
    '<iframe src="https://video.example/1" width="200" height="113" srcdoc="<script>"></iframe>',
  );
  box.innerHTML = `<div class="video vimeo" data-html="${frame}"><div class="blocker"></div></div>`;
  new VideoElementHandler(box);
  click('.play');
  const player = document.querySelector<HTMLIFrameElement>('.dialog-content iframe');
  // The lookahead rejects top-navigation anywhere after the first two permissions.
  expect(player?.getAttribute('sandbox')).toMatch(/^allow-scripts allow-same-origin(?!.*top-navigation)/);
  // Checked above, so it is removed to compare the remaining markup exactly: size and srcdoc are
  // gone, autoplay and the provider's class are added.
  player?.removeAttribute('sandbox');
  expect(player?.outerHTML).toBe(
    '<iframe src="https://video.example/1?autoplay=1" class="vimeo" allow="autoplay"></iframe>',
  );
});

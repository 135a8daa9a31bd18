// @vitest-environment jsdom
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import type { Post } from '~/foundation/server/records';
import { findScripts, hiddenInAttributes, serializeAttributesBare } from '~/testing/bareAttributes';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import { channel, picture, post, setUp } from '../../models/testNews';
import { FeedRenderer, type FeedRendererOptions } from './FeedRenderer';

beforeEach(() => setUp());

const phone = { mobile: true, compact: true, touch: true };
/**
 * Returns the finished card without putting it into the document. The default index of 1 keeps it
 * from being the first of its list; options can override the type.
 */
const render = (entry: Post, options: Partial<FeedRendererOptions> = {}, listIndex = 1) =>
  new FeedRenderer({
    parent: document.body,
    type: 'posts',
    useSynchronousRendering: true,
    ...options,
  })._initPost(entry, listIndex, listIndex);

/** Names of the card's parts in their order, by the first distinctive class. */
const names =
  /image-caption|post-image|collection-link|author-link|draft-banner|badges|kicker|subtitle|teaser|post-header|content|post-footer|actions/;
/**
 * Describes the card's direct children. On desktops a part can be wrapped in a link, which is then
 * represented by its first child; the content is excluded because there the link itself carries
 * the class.
 */
const getParts = (card: Element) =>
  [...card.children].map(part => {
    const link = part.matches('.post-link:not(.content)') ? part.firstElementChild : part;
    // Parts without a known class, such as the heading, are given by their tag name, hence H3 in
    // the expectations.
    return link?.className.match(names)?.[0] ?? link?.tagName;
  });

const full = {
  image: picture,
  imageCaption: 'A bird',
  kicker: 'Nature',
  subtitle: 'Seen today',
  teaser: 'Look up.',
  content: '<p>It flew over the hangar.</p>',
};
/**
 * Gives the card a badge, so that the badges have a place in the tested order.
 */
const marked: Partial<Post> = { highlightingAllowed: true, highlighted: true };
const inChannel = (contentType: 'articles' | 'updates' | 'pictures'): Partial<Post> => ({
  channel: channel({ contentType }),
});

test.each(hiddenInAttributes)('an update runs no script hidden in an attribute: %s', content => {
  serializeAttributesBare();
  // Lists and the full post prepare the text differently, so both have to be tried.
  for (const type of ['posts', 'postView'] as const)
    expect(findScripts(render(post('p', inChannel('updates'), { content }), { type }))).toEqual([]);
});

test('a URL in an attribute cannot add a block to an update', () => {
  // Permits the element on purpose. Otherwise sanitizing would remove it anyway, and the test
  // would pass without showing anything about the attribute.
  extendSanitizationRules({ elements: ['embedded-block'] });
  serializeAttributesBare();
  // The markup stands inside the title attribute, after an address that could be turned into a
  // link. It has to remain attribute text, while the b of the paragraph must still be shown.
  const title = '<p title="http://x.example/ <embedded-block>a</embedded-block>">b</p>';
  for (const type of ['posts', 'postView'] as const) {
    const card = render(post('p', inChannel('updates'), { title, content: '' }), { type });
    expect([card.textContent.includes('b'), card.querySelector('embedded-block')]).toEqual([true, null]);
  }
});

describe('order of the parts of a card', () => {
  // The columns are the name, the screen, changes to the post, the options and the expected parts.
  // On phones the picture of an article follows the header, but a large card starts with it. The
  // full article is unpublished here, which adds the draft banner.
  test.each<[string, object, Partial<Post>, Partial<FeedRendererOptions>, string]>([
    ['article, desktop', {}, marked, {}, 'post-image badges H3 post-header content post-footer'],
    ['article, phone', phone, marked, {}, 'badges H3 post-header post-image content post-footer'],
    [
      'large article, phone',
      phone,
      marked,
      { useGeneralPostEnlarging: true },
      'post-image badges H3 post-header content post-footer',
    ],
    [
      'update',
      {},
      { ...marked, ...inChannel('updates') },
      {},
      'author-link badges H3 post-header content post-footer',
    ],
    [
      'picture',
      {},
      { ...marked, ...inChannel('pictures') },
      {},
      'post-image badges post-header content post-footer',
    ],
    [
      'full article',
      {},
      { ...marked, published: undefined },
      { type: 'postView' },
      'draft-banner badges kicker H3 subtitle teaser post-image image-caption content actions',
    ],
  ])('%s', (_name, screen, more, options, expected) => {
    // Must run before rendering, because the parts and their order depend on the screen.
    setUp(screen);
    expect(getParts(render(post('p', more, full), options)).join(' ')).toBe(expected);
  });
});

test('an article with only a teaser shows it as text', () => {
  // With empty content the full post uses the teaser as its text, so it has to appear inside the
  // content element.
  const card = render(post('p', {}, { teaser: 'Look up.', content: '' }), { type: 'postView' });
  expect(card.querySelector('.content')?.textContent).toContain('Look up.');
});

test('decodes entities in texts, and lets each text set its own direction', () => {
  // The encoded angle brackets must end up as visible characters, not as an element.
  const text = 'Caf&eacute;&nbsp;&ndash; &lt;b&gt;';
  const texts = { title: text, kicker: text, subtitle: text, teaser: text, content: 'Text' };
  const card = render(post('p', {}, texts), { type: 'postView' });
  for (const part of ['.kicker', '.subtitle'])
    expect(card.querySelector(part)?.textContent).toBe('Café – <b>');
  // Five elements: the heading, kicker, subtitle, teaser and content each determine their own
  // direction.
  expect(card.querySelectorAll(':is(h3, .kicker, .subtitle, .teaser, .content)[dir=auto]')).toHaveLength(5);
});

test('the whole card is a link on phones, its parts are on desktops', () => {
  // Six parts of the desktop card link to the post. On the phone the card itself is the link, and
  // no link may be nested in it.
  expect(render(post('p', {}, full)).querySelectorAll('a[href="/content/news/article/p"]').length).toBe(6);
  setUp(phone);
  const card = render(post('p', {}, full));
  expect([card.tagName, card.getAttribute('href'), card.querySelector('a')]).toEqual([
    'A',
    '/content/news/article/p',
    null,
  ]);
});

describe('picture variant', () => {
  const crop = { url: 'https://pictures.example/crop.jpg', width: 300, height: 300 };
  // The columns are the name, the screen, changes to the post, its picture, the options and the
  // expected file. The last case shows that a crop wins over the variant for the compact screen.
  test.each<[string, object, Partial<Post>, object, Partial<FeedRendererOptions>, string]>([
    ['desktop', {}, {}, picture, {}, 'wide.jpg'],
    ['phone', phone, {}, picture, {}, 'compact.jpg'],
    ['large card', {}, {}, picture, { useGeneralPostEnlarging: true }, 'first.jpg'],
    ['list of pictures', phone, inChannel('pictures'), picture, {}, 'compact-first.jpg'],
    ['cropped by the editor', phone, {}, { ...picture, crop }, {}, 'crop.jpg'],
  ])('%s', (_name, screen, more, image, options, file) => {
    setUp(screen);
    const entry = post('p', more, { image });
    const feed = new FeedRenderer({ parent: document.body, type: 'posts', ...options });
    // getPostImageURL does not read the option for large cards, so the caller has to pass the
    // choice.
    const isLarge = !!options.useGeneralPostEnlarging;
    expect(feed.getPostImageURL(entry, isLarge)).toBe(`https://pictures.example/${file}`);
    // The stored address and the rendered markup must lead to the same file. The markup holds a
    // longer, resized address, so only the file name is searched for.
    expect(render(entry, options).querySelector('.post-image')?.outerHTML).toContain(file);
  });
});

test('a picture that could not be loaded is loaded once the browser is online', () => {
  const requests: RequestedImage[] = [];
  // Stands in for the browser's Image: it records each request and never finishes by itself, so
  // the test decides when a load fails or succeeds.
  class RequestedImage {
    src = '';
    onload?: () => void;
    onerror?: () => void;
    constructor() {
      requests.push(this);
    }
  }
  // Has to be in place before the card is rendered, because that starts the first request.
  vi.stubGlobal('Image', RequestedImage);
  onTestFinished(() => void vi.unstubAllGlobals());
  const card = render(post('p', {}, full), { type: 'postView' });
  document.body.append(card);
  // Each round lets the latest request fail and then reports that the browser is online, which
  // must start exactly one new request.
  for (const _attempt of ['first', 'second']) {
    requests.at(-1)?.onerror?.();
    window.dispatchEvent(new Event('online'));
  }
  // One request from rendering and one after each of the two failures make 3. The image still
  // carries the marker of a picture that has not arrived.
  expect([requests.length, card.querySelectorAll('[data-original-src]').length]).toEqual([3, 1]);
  // Once the latest request succeeds, the full picture replaces the placeholder and the marker
  // goes.
  requests.at(-1)?.onload?.();
  expect(card.querySelector('[data-original-src]')).toBeNull();
});

test('a drawing is shown in articles, but not in picture posts, which any colleague may write', () => {
  // Both names that a wide list can ask for are filled with the drawing, so its absence in picture
  // posts cannot come from a missing variant.
  const wide = { url: 'https://pictures.example/a.svg', width: 700, height: 394 };
  const hasPicture = (type: 'articles' | 'pictures') => {
    const entry = post('p', inChannel(type), { image: { wide, wide_first: wide } });
    return !!render(entry).querySelector('.post-image');
  };
  expect([hasPicture('articles'), hasPicture('pictures')]).toEqual([true, false]);
  // The photo viewer would open the original.
  const mixed = { wide_first: { ...wide, url: 'https://pictures.example/a.jpg' }, original: wide };
  // The list would show wide_first, which is a JPEG, but the drawing among the other variants is
  // enough to withhold the picture.
  expect(render(post('p', inChannel('pictures'), { image: mixed })).querySelector('.post-image')).toBeNull();
  const title = '[attachment href="/a.pdf" title="Plan" preview="/a.svg"]';
  const attachment = render(post('p', inChannel('pictures'), { title }), { type: 'postView' });
  expect(attachment.querySelector('.content .attachment')?.textContent).toContain('Plan');
  // The same holds for a preview named in an attachment tag: the attachment keeps its title, but
  // the drawing does not reach the markup.
  expect(attachment.innerHTML).not.toContain('a.svg');
});

test('shortens long texts, with "read more" on desktops', () => {
  // 32 words make 159 characters, just above what a card shows: the shortened text keeps 30 words,
  // or 149 characters.
  const words = 'word '.repeat(32).trim();
  const text = (contents: object, screen = {}, options = {}) => {
    setUp(screen);
    return render(post('p', {}, contents), options).querySelector('.content')?.textContent;
  };
  const cut = `${'word '.repeat(30).trim()} [...]`;
  expect(text({ teaser: words })).toBe(`${cut} feed.read-more`);
  // On a phone the hint is left out; there the card as a whole is the link.
  expect(text({ teaser: words }, phone)).toBe(cut);
  // A large card shows the teaser in full.
  expect(text({ teaser: words }, {}, { useGeneralPostEnlarging: true })).toBe(words);
  // Nothing is cut here, but the content holds more than the teaser, so the hint still appears. In
  // the next case the content is all there is, and the hint would promise too much.
  expect(text({ teaser: 'Short', content: 'More' })).toBe('Short feed.read-more');
  expect(text({ content: 'All there is' })).toBe('All there is');

  // The title has 199 characters: 100 letters with 99 spaces between them. The function returns
  // the length that is left in the heading.
  const headline = (options: object, screen = {}) => {
    setUp(screen);
    return render(post('p', {}, { title: 'a '.repeat(100).trim() }), options).querySelector('h3')?.textContent
      ?.length;
  };
  // Only the list on the phone shortens the heading. Its 155 characters are 149 of the title and 6
  // for the space and the bracketed dots; the desktop list and the full post keep all 199.
  expect([headline({}, phone), headline({}), headline({ type: 'postView' }, phone)]).toEqual([155, 199, 199]);
});

test('an update shows its author, its media apart from the text, and URLs as links', () => {
  const author = { id: 'u', firstName: 'Ada', lastName: 'Brandt' } as Post['author'];
  const box = '<div class="media-box"><img src="https://x.example/a.jpg" width="40" height="30"></div>';
  const content = `<p>See <b>this</b></p>${box}`;
  const card = render(post('p', { ...inChannel('updates'), author }, { content }));
  // An update has no heading of its own here, so the author's name followed by a colon takes its
  // place.
  expect(card.querySelector('h3')?.textContent).toBe('Ada Brandt:');
  // The formatting inside the paragraph survives, while the media box moves out of the text into
  // the media part.
  expect(card.querySelector('.content > p')?.innerHTML).toBe('See <b>this</b>');
  expect(card.querySelectorAll('.media figure').length).toBe(1);

  // A picture post shows its title as the text. The address in it has no protocol, so the link
  // must add http, and the ampersand after it must not become part of the address.
  const short = render(post('p', inChannel('pictures'), { title: 'At www.example.org & co' }));
  expect(short.querySelector('.content a')?.getAttribute('href')).toBe('http://www.example.org');
});

test.each(['articles', 'updates'] as const)(
  '%s: a link to the original and files in brackets',
  contentType => {
    const more = {
      ...inChannel(contentType),
      source: { externalLink: 'https://x.example/' },
    } as Partial<Post>;
    // The spaces inside the tag are non-breaking ones, written as entities. The tag has to be
    // recognized all the same.
    const content = '<p>See [attachment&nbsp;href="/a.pdf"&nbsp;title="Plan"]</p>';
    const text = render(post('p', more, { content }), { type: 'postView' }).querySelector('.content');
    // The link to the original must be a direct child of the content, with its icon directly
    // inside it.
    expect(text?.querySelector(':scope > a.external[href="https://x.example/"] > .we-icon')).not.toBeNull();
    expect(text?.querySelector('a.attachment.pdf')?.getAttribute('href')).toBe('/a.pdf');
  },
);

describe('runs no script', () => {
  const script = '<img src=x onerror=alert(1)><svg onload=alert(1)></svg><script>alert(1)</script>';
  // The first half tries to leave a quoted attribute, the second to leave one that is created when
  // the address is turned into a link.
  const quote = '"><img src=x onerror=alert(1)> http://x.example/"onmouseover="alert(1)';
  // Would close the url() of a background and append a second declaration, which concerns the
  // figure that takes its picture from the style attribute.
  const css = 'https://x.example/a.jpg"); background: url("javascript:alert(1)';
  // The id is included because it becomes part of the profile link.
  const person = (text: string) => ({ id: text, firstName: text, lastName: text }) as Post['author'];
  // Puts the same text into all the fields that a card may show, so no field depends on another
  // case to be covered.
  const texts = (text: string) => ({
    ...Object.fromEntries(
      ['title', 'feedTitle', 'teaser', 'feedTeaser', 'kicker', 'subtitle', 'imageCaption', 'content'].map(
        name => [name, text],
      ),
    ),
    image: picture,
  });
  // Covers both values from a source system: the link to the original and the external id.
  const links = (address: string) => ({
    source: { externalLink: address },
    original: { id: 'o', externalID: address },
  });
  // Each case gives changes to the post and its contents. Script addresses also come disguised,
  // with a leading space, a line break inside the word or an encoded first letter, since browsers
  // ignore or decode these.
  const cases: [string, Partial<Post>, object][] = [
    ['markup', { author: person(script) }, texts(script)],
    ['encoded markup', { author: person(script) }, texts(script.replace(/</g, '&lt;'))],
    ['quotes', { id: quote, author: person(quote), ...links(quote) }, texts(quote)],
    ['a script address', links('javascript:alert(1)'), texts('<a href="javascript:alert(1)">x</a>')],
    [
      'a hidden script address',
      links(' java\nscript:alert(1)'),
      texts('<a href="&#106;avascript:alert(1)">x</a>'),
    ],
    ['a picture address', {}, { image: { wide: { url: css }, compact: { url: css } } }],
    ['tags', {}, texts('[attachment href="javascript:alert(1)" title="<img src=x onerror=alert(1)>"]')],
  ];
  const types = ['articles', 'updates', 'pictures'] as const;
  // Each case is rendered 12 times: on 2 screens, for 3 content types, in the list and in full.
  test.each(cases)('%s', (_name, more, contents) => {
    for (const screen of [{}, phone])
      for (const contentType of types)
        for (const type of ['posts', 'postView'] as const) {
          setUp(screen);
          const title = (contents as { title?: string }).title ?? '';
          // The channel's localized title carries the text too, because the card can show it as a
          // link.
          const config = { localization: { en_US: { title } } };
          const card = render(
            post('p', { channel: channel({ contentType, config, displayAuthor: true }), ...more }, contents),
            { type, perPostChannelLinks: true },
          );
          // Also check the markup after parsing it again, as the page of a collection does.
          const copy = document.createElement('div');
          // Serializing and parsing can change the meaning of markup, for example if a quote was
          // not escaped, so the second tree is checked like the first.
          copy.innerHTML = card.outerHTML;
          for (const element of [card, ...card.querySelectorAll('*'), ...copy.querySelectorAll('*')]) {
            const attributes = element.getAttributeNames();
            expect(attributes.filter(name => name.startsWith('on'))).toEqual([]);
            // Allows for other characters before the word and whitespace inside it, so the
            // disguised forms are found as well.
            expect(element.getAttribute('href') ?? '').not.toMatch(/^\W*java\s*script/i);
            // Looks for the sequence that ends the address early. The address itself may appear as
            // long as its quote is escaped.
            expect(element.getAttribute('style') ?? '').not.toContain('"); background: url("');
            expect(element.matches('script, svg, iframe, object')).toBe(false);
          }
        }
  });
});

// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { extendSanitizationRules } from '~/ui/util/ui/html';
import { sanitizeUpdate } from './updateContent';

// Runs `sanitizeUpdate` on one piece of markup per row and compares the result as an exact string,
// so serialisation counts as well. The two custom elements and their attributes have to be
// registered here, before the cases run.
extendSanitizationRules({ elements: ['mention-block', 'embedded-block'], attributes: ['user-id', 'url'] });

const media =
  '<div class="media-box"><img src="a.png" data-src="a.png"><a class="attachment plugin pdf" href="a.pdf">' +
  '<span class="inner"><span class="title">a</span></span></a><div class="picture-gallery two" data-type="slideshow">' +
  '<figure class="gallery-image" data-src="b.png" style="background-image: url(&quot;b.png&quot;);"></figure></div>' +
  '<div class="video" data-url="a.mp4" data-html="%3Cvideo%3E"><div class="blocker"></div></div></div>';

// A row with one entry must come back unchanged, since `expected` defaults to the input. The
// emptied style stays on the `img`, because media skips the attribute step, while the second `p`
// loses its `style` altogether. A `blocker` class survives only inside the video.
test.each([
  [media],
  ['<p><b>a</b> <mention-block user-id="1">@b</mention-block> <a href="/c" class="user-mention">@c</a></p>'],
  [
    '<div data-widget-src="internal://x" data-widget-conf-a="1"><p>{{user.id}}</p></div>',
    '<div><p>{{user.id}}</p></div>',
  ],
  ['<embedded-block url="//x"><embedded-block><p>a</p></embedded-block></embedded-block>', '<p>a</p>'],
  ['<p id="pswp"><button name="a" class="action-like">a</button></p>', '<p>a</p>'],
  ['<p class="dialog mceNonEditable" data-href="/a">a</p>', '<p class="mceNonEditable">a</p>'],
  ['<img style="position: absolute; inset: 0">', '<img style="">'],
  [
    '<p style="position: fixed; color: red; margin-top: -9px">a</p><p style="inset: 0">b</p>',
    '<p style="color: red;">a</p><p>b</p>',
  ],
])('%s', (html, expected = html) => {
  expect(sanitizeUpdate(html)).toBe(expected);
});

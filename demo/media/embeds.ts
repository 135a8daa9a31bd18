/** The embed lookup of the video dialog. The demo only checks the URL, and does not load external pages. */
import type { OEmbed } from '../../src/foundation/server/records';
import { VIDEO_STILL } from '../data/markup';

const platforms = [
  {
    name: 'YouTube',
    pattern: /^(?:(?:www\.|m\.)?youtube\.com\/watch\?(?:.*&)?v=|youtu\.be\/)([\w-]+)/,
    player: '//www.youtube.com/embed/',
  },
  { name: 'Vimeo', pattern: /^(?:www\.)?vimeo\.com\/(\d+)/, player: '//player.vimeo.com/video/' },
];

export function lookUpEmbed(url: URL): OEmbed {
  const size = { width: 640, height: 360 };
  for (const { name, pattern, player } of platforms) {
    const id = pattern.exec(url.host + url.pathname + url.search)?.[1];
    if (!id) continue;
    return {
      type: 'video',
      title: `A video on ${name}`,
      url: url.href,
      provider_name: name,
      html: `<iframe src="${player}${id}" allowfullscreen></iframe>`,
      thumbnail_url: VIDEO_STILL,
      thumbnail_width: size.width,
      thumbnail_height: size.height,
      ...size,
    };
  }
  // All other URLs are links. The app recognises video files by their extension.
  return { type: 'link', title: url.pathname.split('/').pop() || url.host, url: url.href, ...size };
}

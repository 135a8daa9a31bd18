/** The row that opens a mail to support, including details about app, device and account. */
import type { MouseEvent } from 'react';
import { type SupportMailInfo, supportMailBody } from '~/ui/util/supportMailBody';
import { openLink } from '~/ui/util/ui/openLink';

export function SupportMailLink(info: SupportMailInfo) {
  const address = we.i18n.get('support.mailto');
  const to = info.platform === 'android' ? address.replace('+', '%2B') : address;
  const subject = encodeURIComponent(we.i18n.get('about.feedback.subject', we.i18n.get('app.title')));
  const href = `mailto:${to}?subject=${subject}&body=${encodeURIComponent(supportMailBody(info))}`;

  function open(event: MouseEvent) {
    // Otherwise the page would open the link a second time.
    event.stopPropagation();
    openLink(null, event.nativeEvent);
  }

  return (
    <a
      className="item with-arrow clickable"
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      onClick={open}
    >
      {we.i18n.get('about.feedback')}
    </a>
  );
}

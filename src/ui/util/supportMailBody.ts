/** The text of a support e-mail, with details about the app, the device and the user. */
import { App } from '~/foundation/app/App';
import type { DeviceInfo } from '~/foundation/runtime/NativeBridge';
import type { Locale, Platform, User } from '~/foundation/server/records';

export interface SupportMailInfo {
  version: string;
  slug?: string;
  platform: Platform;
  osVersion?: DeviceInfo['osVersion'];
  device?: DeviceInfo['model'];
  userAgent: string;
  user?: Pick<User, 'id'>;
  /** The language of the user's profile. */
  locale?: Locale;
  /** The language of the interface. */
  clientLocale?: Locale;
}

export const getSupportMailInfo = (): SupportMailInfo => ({
  version: App.version,
  slug: App.branchSlug,
  platform: App.platform,
  osVersion: App.deviceInfo?.osVersion,
  device: App.deviceInfo?.model,
  userAgent: navigator.userAgent,
  user: we.authMgr.getUser(),
  locale: we.i18n.getLanguage()?.locale,
  clientLocale: we.i18n.getClientLanguage()?.locale,
});

/** Starts with empty space for the user's own text. */
export function supportMailBody(info: SupportMailInfo): string {
  const { version, slug, platform, osVersion, device, userAgent, user, locale, clientLocale } = info;
  const system =
    platform === 'web'
      ? [`Browser info: ${userAgent}`]
      : [
          `Device OS: ${platform === 'ios' ? 'iOS' : 'Android'} ${osVersion ?? ''}`,
          device ? `Device model: ${device}` : '',
        ];
  const languages = locale === clientLocale ? [locale] : [locale, clientLocale];
  return [
    '',
    '',
    '----------',
    `App version: ${version}${slug ? ` (${slug})` : ''}`,
    ...system,
    `Account info: ${user?.id || '-'}`,
    `Language: ${languages.filter(Boolean).join('/')}`,
  ].join('\n');
}

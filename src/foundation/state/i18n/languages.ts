/** All languages that the platform supports, and how to find one by its locale. */
import type { Locale } from '../../server/records';

export interface Language {
  /** Short key. Not always a language code: "hk" is traditional Chinese, "in" Indonesian. */
  key: string;
  locale: Locale;
  /** The language's name in that language. */
  name: string;
  /** Its name in the interface language; set once the texts are loaded. */
  localizedName?: string;
}

const names: Record<string, [locale: Locale, name: string]> = {
  af: ['af_ZA', 'Afrikaans'],
  ar: ['ar_AE', 'العربية'],
  bg: ['bg_BG', 'български'],
  bn: ['bn_BD', 'বাংলা'],
  cs: ['cs_CZ', 'Čeština'],
  da: ['da_DK', 'Dansk'],
  de: ['de_DE', 'Deutsch'],
  el: ['el_GR', 'Ελληνικά'],
  en: ['en_US', 'English'],
  es: ['es_ES', 'Español'],
  et: ['et_EE', 'Eesti keel'],
  fi: ['fi_FI', 'Suomi'],
  fr: ['fr_FR', 'Français'],
  he: ['he_IL', 'עִבְרִית'],
  hi: ['hi_IN', 'हिन्दी'],
  hk: ['zh_HK', '繁體中文'],
  hr: ['hr_HR', 'Hrvatski'],
  hu: ['hu_HU', 'Magyar'],
  in: ['in_ID', 'Bahasa Indonesia'],
  is: ['is_IS', 'Íslenska'],
  it: ['it_IT', 'Italiano'],
  ja: ['ja_JP', '日本語'],
  ko: ['ko_KR', '한국어'],
  lt: ['lt_LT', 'Lietuvių'],
  lv: ['lv_LV', 'Latviešu'],
  mg: ['mg_MG', 'Malagasy'],
  mk: ['mk_MK', 'Македонски'],
  mh: ['mh_MH', 'Kajin M̧ajeļ'],
  mn: ['mn_MN', 'монгол'],
  ms: ['ms_MY', 'Bahasa Melayu'],
  ne: ['ne_NP', 'नेपाली'],
  nl: ['nl_NL', 'Nederlands'],
  no: ['no_NO', 'Norsk'],
  pl: ['pl_PL', 'Polski'],
  pt: ['pt_BR', 'Português'],
  ro: ['ro_RO', 'Română'],
  ru: ['ru_RU', 'Русский'],
  sk: ['sk_SK', 'Slovenský'],
  sl: ['sl_SI', 'Slovenščina'],
  sr: ['sr_RS', 'Српски'],
  sv: ['sv_SE', 'Svenska'],
  th: ['th_TH', 'ภาษาไทย'],
  tr: ['tr_TR', 'Türkçe'],
  uk: ['uk_UA', 'Українська'],
  ur: ['ur_PK', 'اُردُو'],
  vi: ['vi_VN', 'Tiếng Việt'],
  zh: ['zh_CN', '简体中文'],
  zu: ['zu_ZA', 'isiZulu'],
};

export const languages: Record<string, Language> = Object.fromEntries(
  Object.entries(names).map(([key, [locale, name]]) => [key, { key, locale, name }]),
);

const aliases: Record<string, string> = {
  nb: 'no',
  nn: 'no',
  iw: 'he',
  id: 'in',
  ca: 'es',
  gl: 'es',
  eu: 'es',
};

const chineseVariants: Record<string, string> = {
  zh_CN: 'zh',
  zh_HK: 'hk',
  zh_TW: 'hk',
  'zh_Hant-HK': 'hk',
  'zh_Hant-TW': 'hk',
  'zh_Hant-MO': 'hk',
  zh_Hant: 'hk',
  zh_tw: 'hk',
  zh_hk: 'hk',
};

const entry = <T>(table: Record<string, T>, key: string): T | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined;

export const languageOf = (key: string): Language | undefined => entry(languages, key);

export const aliasOf = (key: string): string | undefined => entry(aliases, key);

/** "de_AT" or "de-AT" becomes "de". The result may be an unknown language. */
export function normalizeLanguageKey(locale: string): string {
  const variant = entry(chineseVariants, locale);
  if (variant) return variant;
  const key = locale.split(/[-_]/)[0];
  return aliasOf(key) ?? key;
}

const clientLocales =
  'en_US de_DE bg_BG cs_CZ da_DK el_GR es_ES et_EE fi_FI fr_FR hr_HR hu_HU it_IT ko_KR lt_LT lv_LV nl_NL no_NO pl_PL pt_BR pt_PT ro_RO ru_RU sk_SK sl_SI sr_RS sv_SE tr_TR th_TH uk_UA zh_CN zh_HK';

/** The languages in which a front end's interface is available. */
export function interfaceLocales(component: string): Locale[] {
  if (component === 'client' || component === 'access') return clientLocales.split(' ');
  if (component === 'admin') return ['en_US', 'de_DE', 'es_ES', 'fr_FR', 'no_NO'];
  return ['en_US', 'de_DE'];
}

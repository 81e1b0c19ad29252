import { we } from '../device';

/** One language of the platform. */
export interface Language {
  /** Usually the language code; a regional variant with texts of its own adds the region ("ptBR"). */
  key: string;
  locale: string;
  /** The language's own name, as language menus show it. */
  name: string;
  direction?: 'rtl';
  /** Its name in the language of the interface; known once the texts have been loaded. */
  localizedName?: string;
}

const TABLE = `
af af_ZA Afrikaans
am am_ET አማርኛ
ar ar_SA العربية (المملكة العربية السعودية)
arAE ar_AE العربية (الإمارات العربية المتحدة)
arEG ar_EG العربية (مصر)
bg bg_BG Български
bn bn_BD বাংলা
bs bs_BA Bosanski
cs cs_CZ Čeština
cy cy_GB Cymraeg
da da_DK Dansk
de de_DE Deutsch
el el_GR Ελληνικά
en en_US English (United States)
enGB en_GB English (United Kingdom)
es es_ES Español (España)
eu eu_ES Euskara (Espainia)
esMX es_MX Español (México)
et et_EE Eesti
fa fa_IR فارسی
faAF fa_AF دری
fi fi_FI Suomi
fr fr_FR Français (France)
frCA fr_CA Français (Canada)
gu gu_IN ગુજરાતી
he he_IL עברית
hi hi_IN हिन्दी
hk zh_HK 繁體中文
ht ht_HT Kreyòl ayisyen
hr hr_HR Hrvatski
hu hu_HU Magyar
id id_ID Bahasa Indonesia
is is_IS Íslenska
it it_IT Italiano
ja ja_JP 日本語
ka ka_GE ქართული
kl kl_GL Kalaallisut
km km_KH ខ្មែរ
kn kn_IN ಕನ್ನಡ
ko ko_KR 한국어
lo lo_LA ລາວ
lt lt_LT Lietuvių
lv lv_LV Latviešu
mg mg_MG Malagasy
mk mk_MK Македонски
mh mh_MH Kajin M̧ajeļ
mi mi_NZ Māori
ml ml_IN മലയാളം
mn mn_MN Монгол
mr mr_IN मराठी
ms ms_MY Bahasa Melayu
my my_MM Burmese
ne ne_NP नेपाली
nl nl_NL Nederlands
nlBE nl_BE Vlaams
no no_NO Norsk
pa pa_IN ਪੰਜਾਬੀ
pl pl_PL Polski
ps ps_AF پښتو
pt pt_PT Português (Portugal)
ptBR pt_BR Português (Brasil)
ro ro_RO Română
ru ru_RU Русский
rw rw_RW Ikinyarwanda
si si_LK සිංහල
sk sk_SK Slovenčina
sl sl_SI Slovenščina
sq sq_AL Shqip
sr sr_RS Srpski
so so_SO Soomaali
sv sv_SE Svenska
sw sw_TZ Swahili
ta ta_IN தமிழ்
te te_IN తెలుగు
ti ti_ER ትግርኛ
tl tl_PH Filipino
th th_TH ไทย
tr tr_TR Türkçe
uk uk_UA Українська
ur ur_PK اردو
vi vi_VN Tiếng Việt
zh zh_CN 简体中文
zu zu_ZA IsiZulu
`;

const RIGHT_TO_LEFT = new Set(['ar', 'arAE', 'arEG', 'fa', 'faAF', 'he', 'ps', 'ur']);

export const languages: Language[] = TABLE.trim()
  .split('\n')
  .map((row) => {
    const [key = '', locale = '', ...name] = row.split(' ');
    const language: Language = { key, locale, name: name.join(' ') };
    if (RIGHT_TO_LEFT.has(key)) language.direction = 'rtl';
    return language;
  });

const byKey = new Map(languages.map((language) => [language.key, language]));

/** Regional locales whose language has an entry of its own. */
const REGIONS = new Map(
  Object.entries({
    zh_CN: 'zh',
    zh_HK: 'hk',
    zh_TW: 'hk',
    'zh_Hant-HK': 'hk',
    'zh_Hant-TW': 'hk',
    'zh_Hant-MO': 'hk',
    zh_Hant: 'hk',
    zh_tw: 'hk',
    zh_hk: 'hk',
    ar_AE: 'arAE',
    ar_EG: 'arEG',
    es_MX: 'esMX',
    fr_CA: 'frCA',
    nl_BE: 'nlBE',
    pt_BR: 'ptBR',
    fa_AF: 'faAF',
    in_ID: 'id',
    en_GB: 'enGB',
  }),
);

/** Older or neighbouring language codes. */
const ALIASES = new Map(Object.entries({ nb: 'no', nn: 'no', iw: 'he', ca: 'es', gl: 'es', in: 'id' }));

/** Regional variants that share the texts of their main language. */
const WITHOUT_OWN_TEXTS = new Map(Object.entries({ arAE: 'ar', arEG: 'ar', esMX: 'es' }));

/** The locales in which each component offers its interface; the first is its default. */
const CLIENT_LOCALES: Record<string, string> = {
  admin: 'en_US de_DE da_DK es_ES fi_FI fr_CA fr_FR it_IT ja_JP nl_NL no_NO pt_PT sv_SE zh_CN',
  client:
    'en_US de_DE ar_SA bg_BG bs_BA cs_CZ da_DK el_GR en_GB es_ES et_EE fi_FI fr_CA fr_FR he_IL hi_IN hr_HR hu_HU id_ID it_IT ja_JP ka_GE km_KH ko_KR lt_LT lv_LV mk_MK ms_MY nl_BE nl_NL no_NO pl_PL pt_BR pt_PT ro_RO ru_RU sk_SK sl_SI sq_AL sr_RS sv_SE tr_TR th_TH uk_UA ur_PK vi_VN zh_CN zh_HK',
};

export const EMAIL_LOCALES = ['de_DE', 'en_US'];
export const CLIENT_DEFAULT_KEY = 'en';
export const CLIENT_DEFAULT_LOCALE = 'en_US';

/** Turns any locale or language name into a key; the table need not have it. */
export function normalizeLanguageKey(text: string | null | undefined): string {
  const mapped = REGIONS.get(text ?? '') ?? text ?? '';
  const language = mapped.split(/[-_]/)[0] || mapped;
  return ALIASES.get(language) ?? language;
}

export function isSupportedLanguage(text: string | null | undefined): boolean {
  return byKey.has(normalizeLanguageKey(text));
}

export function languageOfKey(key: string | null | undefined): Language | undefined {
  return byKey.get(key ?? '');
}

/** The key whose texts the interface uses for a language. */
export function keyWithTexts(key: string): string {
  return WITHOUT_OWN_TEXTS.get(key) ?? key;
}

export function getClientLocales(): string[] {
  return (CLIENT_LOCALES[we.component] ?? 'en_US de_DE').split(' ');
}

/** The locale of the interface that comes closest to the wanted one. */
export function findClientLocale(wanted: string): string {
  const locale = ALIASES.get(wanted) ?? wanted;
  if (getClientLocales().includes(locale)) return locale;
  const key = keyWithTexts(normalizeLanguageKey(locale));
  return getClientLanguages()[key]?.locale ?? CLIENT_DEFAULT_LOCALE;
}

export type LanguageMap = Record<string, Language>;

const languageMap: LanguageMap = Object.fromEntries(byKey);

/** All languages, by key: plugins get them as they are. */
export const getLanguages = (): LanguageMap => languageMap;

/** The languages of the interface, by key. */
export function getClientLanguages(): LanguageMap {
  const locales = new Set(getClientLocales());
  const offered = languages.filter((language) => locales.has(language.locale));
  return Object.fromEntries(offered.map((language) => [language.key, language]));
}

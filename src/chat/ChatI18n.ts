import type { I18nAdapter } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { fetchUntilThere } from '@/core/on-demand';

type Dictionary = Record<string, string>;

/** Texts that the app defines under this prefix win over the chat's own. */
const OVERRIDES = 'microfrontend.chat.';
const DEFAULT_LOCALE = 'en_US';
/** Languages with a second set of texts that says "du"; it holds only what differs. */
const INFORMAL_LOCALES = ['de_DE'];

const files = import.meta.glob<Dictionary>('./texts/*.json', { import: 'default' });

/** The chat's own texts, loaded with the chat. They stand in for the client's below `ChatRoot`. */
export class ChatI18n implements I18nAdapter {
  constructor(
    readonly locale: string,
    readonly contentLocale: string,
    readonly useInformalTranslations: boolean,
    private readonly app: Pick<I18nAdapter, 'get'>,
    private readonly own: Dictionary,
    private readonly fallback: Dictionary,
  ) {}

  get = (key: string, ...values: unknown[]): string => {
    const text =
      this.#askApp(OVERRIDES + key) || this.own[key] || this.#askApp(key) || this.fallback[key] || key;
    if (values.length === 0) return text;
    return text.replace(/\{(\d+)\}/g, (_, index) => String(values[Number(index)] ?? ''));
  };

  #askApp(key: string): string | undefined {
    const text = this.app.get(key);
    return text === key ? undefined : text;
  }
}

/** Everything a chat needs before it draws: afterwards `get` is a plain function. */
export async function loadChatI18n(app: I18nAdapter, signal?: AbortSignal): Promise<ChatI18n> {
  const { locale = DEFAULT_LOCALE, contentLocale = locale, useInformalTranslations } = app;
  const isInformal = useInformalTranslations && INFORMAL_LOCALES.includes(locale);
  const [own, informal, fallback] = await Promise.all([
    loadTexts(locale, signal),
    isInformal ? loadTexts(`${locale}_informal`, signal) : {},
    loadTexts(DEFAULT_LOCALE, signal),
  ]);
  // Dates and numbers stand between texts, which may be in another language than the person's.
  const textsLocale = i18n.getClientLocaleForCorvantel();
  return new ChatI18n(textsLocale, contentLocale, isInformal, app, { ...own, ...informal }, fallback);
}

/** A language without a file leaves the texts of the steps after it. */
async function loadTexts(locale: string, signal?: AbortSignal): Promise<Dictionary> {
  const fetchTexts = files[`./texts/${locale}.json`];
  return fetchTexts ? fetchUntilThere(fetchTexts, signal) : {};
}

/*
 * Sends the texts of one language, keyed by field, to the server and returns them in the target
 * language; the content form uses the one shared instance.
 */
import { RestApiBase } from '@/api/service/rest-api-base';

interface Translation {
  /** By the key of the field. */
  contents?: Record<string, unknown>;
}

class TranslationsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/translations' });
  }

  getContentTranslations(
    sourceLanguage: string,
    targetLanguage: string,
    contents: Record<string, unknown>,
    signal?: AbortSignal,
  ): Promise<Translation> {
    return this.post<Translation>({ body: { sourceLanguage, targetLanguage, contents }, signal });
  }
}

export const translationsApi = new TranslationsApi();

import { sendInSession } from '@/api/ended-session';
import { withSession } from '@/api/typed/app-client';
import { FetchClient, type FetchRequestOptions, type RequestInput } from '@/api/typed/fetch-client';
import { bindResource, type Resource } from '@/api/typed/resource';
import { pages } from '@/api/typed/resources/pages';
import { App } from '@/core/app';

/** Something of the company's that an answer draws on. */
export interface QuillmateSource {
  link?: string;
  /** Markup. */
  title?: string;
}

export interface QuillmateReply {
  answer?: string;
  sources?: QuillmateSource[];
}

/** Where the assistant does not show. */
export interface QuillmateBlacklists {
  fab_id_blacklist?: string[];
  fab_url_blacklist?: string[];
}

/** Its failures reach the caller: the conversation tells of them itself. */
class QuillmateSearchClient extends FetchClient {
  override request(input: RequestInput, options?: FetchRequestOptions): Promise<Response> {
    return sendInSession(() => super.request(...withSession(this.baseURL, input, options)));
  }
}

type QuillmateSearchResource = Resource<typeof pages.quillmateSearch>;

let resource: QuillmateSearchResource | undefined;

/** The assistant's operations, one client for all who use them. */
export function quillmateSearch(): QuillmateSearchResource {
  resource ??= bindResource(new QuillmateSearchClient(App.apiBaseUrl), pages.quillmateSearch);
  return resource;
}

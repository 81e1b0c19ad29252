/*
 * Holds the shapes of journeys and their steps, and the clients that load and change them over
 * REST. The two reader clients give RestApiBase a path prefix and name endpoints relative to it,
 * while the admin client spells out whole paths. Ids go into a path through segment or fillPath
 * rather than by plain joining. Methods take an optional AbortSignal and pass it on, so that a
 * caller can end a request it no longer needs.
 */
import { ApiHttpError } from '@/api/errors';
import { fillPath, segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { PluginInstallationsApi } from '@/pages/blocks/PluginInstallationsApi';

type Signal = AbortSignal;

/** Steps that reach an employee one after the other. */
export interface JourneyRecord {
  journeyId: string;
  title: string;
  /**
   * The order counts: cards are numbered by it, and the first step not yet received is shown as
   * the next one.
   */
  steps: JourneyStepRecord[];
  /**
   * JourneySteps reports a visit only if present is true and firstUnreadId is set. That id is also
   * the step it scrolls to when the address names none.
   */
  unreadMarker?: { present?: boolean; firstUnreadId?: string } | null;
}

export interface JourneyStepRecord {
  id: string;
  /**
   * May hold HTML entities; useTranslatedStep decodes them before the title is shown.
   */
  title: string;
  content: string;
  /** Null while the step is still to come. */
  receivedAt?: string | null;
  /**
   * A received step without this date counts as new.
   */
  readAt?: string | null;
}

export interface JourneysOverview {
  journeys: JourneyRecord[];
}

/** What introduces the journeys of a branch. */
export interface JourneyNavigatorRecord {
  published?: boolean;
  localization?: Record<string, { title?: string; content?: string | null }>;
}

export interface JourneyPostData {
  postId: string;
  title?: string;
  content?: string;
  /** Absent on a post that has not been delivered yet. */
  receivedAt?: string;
}

export interface JourneyStepTranslation {
  title: string;
  content: string;
}

const VISITED = { type: 'visited' };

/** The journeys of the reader. */
export class JourneysApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/journeys' });
  }

  /**
   * Puts an empty list where steps is missing, because countSteps and JourneySteps call filter on
   * it and would throw otherwise. Each journey is copied, so the reply itself stays unchanged.
   */
  async getJourneysOverview(signal?: Signal): Promise<JourneysOverview> {
    const { journeys } = await this.get<JourneysOverview>({ endpoint: '/overview', signal });
    // One that has just been begun may have none.
    return { journeys: journeys.map((journey) => ({ ...journey, steps: journey.steps ?? [] })) };
  }

  /**
   * Names the journey alone, not single steps, so one call stands for whatever is new in it.
   */
  markJourneyStepsAsRead(journeyId: string, signal?: Signal): Promise<unknown> {
    return this.post({ endpoint: `/${segment(journeyId)}/receipts`, body: VISITED, signal });
  }
}

/** A single step of a journey as a post. */
export class JourneyPostApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/journey' });
  }

  getJourneyPost(postId: string, signal?: Signal): Promise<JourneyPostData> {
    return this.get({ endpoint: `/posts/${segment(postId)}`, signal });
  }

  /**
   * Gives the endpoint without the path prefix. With 'p1' and 'de_DE' the result is
   * /posts/p1/preview?locale=de-DE; without a locale the query is left out.
   */
  getJourneyPostPreviewEndpoint(postId: string, locale?: string | null): string {
    const endpoint = `/posts/${segment(postId)}/preview`;
    return locale ? `${endpoint}?locale=${encodeURIComponent(locale.replaceAll('_', '-'))}` : endpoint;
  }

  getJourneyPostPreview(postId: string, locale?: string | null, signal?: Signal): Promise<JourneyPostData> {
    return this.get({ endpoint: this.getJourneyPostPreviewEndpoint(postId, locale), signal });
  }

  trackPostVisit(postId: string, signal?: Signal): Promise<unknown> {
    return this.post({ endpoint: `/posts/${segment(postId)}/receipts`, body: VISITED, signal });
  }

  /**
   * The texts come back as the server sends them; useJourneyStepTranslation turns the title into
   * plain text and sanitizes the content before either is shown.
   */
  getLocalizedJourneyStepContent(
    postId: string,
    locale: string,
    signal?: Signal,
  ): Promise<JourneyStepTranslation> {
    return this.get({ endpoint: fillPath('/posts/{id}/translations/{locale}', [postId, locale]), signal });
  }
}

/** The journeys of the branch, for those who write them. Readers need the navigator only. */
export class JourneysAdminApi extends PluginInstallationsApi {
  constructor() {
    super('journeys');
  }

  getJourneyRecipients(journeyId: string, signal?: Signal): Promise<unknown> {
    return this.get({ endpoint: fillPath('/api/branch/journeys/{id}/recipients', [journeyId]), signal });
  }

  /**
   * Creating and listing go through the journey's id; reading, changing and deleting a post need
   * only the post's own id.
   */
  createJourneyPost(journeyId: string, body: object, signal?: Signal): Promise<unknown> {
    return this.post({ endpoint: fillPath('/api/branch/journeys/{id}/posts', [journeyId]), body, signal });
  }

  getJourneyPosts(journeyId: string, signal?: Signal): Promise<unknown> {
    return this.get({ endpoint: fillPath('/api/branch/journeys/{id}/posts', [journeyId]), signal });
  }

  getJourneyPost(postId: string, signal?: Signal): Promise<unknown> {
    return this.get({ endpoint: postPath(postId), signal });
  }

  updateJourneyPost(postId: string, body: object, signal?: Signal): Promise<unknown> {
    return this.put({ endpoint: postPath(postId), body, signal });
  }

  deleteJourneyPost(postId: string, signal?: Signal): Promise<unknown> {
    return this.delete({ endpoint: postPath(postId), signal });
  }

  /** Null when the branch has none. */
  async getJourneyNavigator(signal?: Signal): Promise<JourneyNavigatorRecord | null> {
    // The default error handling is switched off so that a 404 can first be told from real
    // failures. The await matters: without it a rejected request would leave the method past the
    // catch.
    try {
      return await this.get({ endpoint: NAVIGATOR, signal, disableDefaultErrorHandling: true });
    } catch (error) {
      if (error instanceof ApiHttpError && error.status === 404) return null;
      // Other errors go to the common handling after all. The callback repeats this whole method,
      // so a 404 on a second try gives null as well.
      const reply = await this.handleError(error, false, () => this.getJourneyNavigator(signal));
      return reply as JourneyNavigatorRecord;
    }
  }

  createJourneyNavigator(body: object, signal?: Signal): Promise<unknown> {
    return this.post({ endpoint: NAVIGATOR, body, signal });
  }

  updateJourneyNavigator(body: object, signal?: Signal): Promise<unknown> {
    return this.put({ endpoint: NAVIGATOR, body, signal });
  }

  deleteJourneyNavigator(signal?: Signal): Promise<unknown> {
    return this.delete({ endpoint: NAVIGATOR, signal });
  }
}

/**
 * Declared below the class, which works because methods read it only when called; a static
 * initializer in the class would run too early.
 */
const NAVIGATOR = '/api/branch/journeys/navigator';
const postPath = (id: string) => fillPath('/api/branch/journey/posts/{id}', [id]);

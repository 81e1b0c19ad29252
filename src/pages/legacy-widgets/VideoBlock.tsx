/*
 * Shows a film in a text: a React player for readers, a still picture with a play sign for an
 * editor. getWidget creates the element once and fills it in one of these two ways, both of which
 * take their addresses from the same getter. For an editor the wrapper carries the same values,
 * and getCode writes changed ones back as markup.
 */
import { nanoid } from 'nanoid';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { register } from '@/core/registry';
import { MediaRenderEnvironment } from '@/core/tracking';
import { mediaAddress } from '@/core/ui/picture-elements';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { getMediaTrackingContext } from '@/media/mediaTrackingContext';
import { PostVideo } from '@/news/media/PostVideo';
import { PostMediaLayout } from '@/news/model/records';
import { commonValues, islandAttributes, option, type WidgetValues, writeWidget } from './options';
import type { LegacyWidget, WidgetConfig, WidgetOptions } from './widget';

const NAME = 'corvantel.content.video.VideoBlock';

/** A film in a text. */
export class VideoBlock implements LegacyWidget {
  readonly wrapperClassName: string;
  /**
   * Made once per instance, so repeated calls for the wrapper's attributes give the same id.
   */
  readonly #id = nanoid();
  #widget?: HTMLElement;

  constructor(readonly config: WidgetConfig = {}) {
    this.wrapperClassName = `video-wrapper${config.isEditor ? ' mceNonEditable' : ''}`;
  }

  async getWidget(): Promise<HTMLElement> {
    if (!this.#widget) {
      // The field is set before the player is awaited. A second call in the meantime gets the same
      // element and starts no second player, though it may return before the player is drawn.
      this.#widget = DomUtil.createEl('div', 'video-block');
      if (this.config.isEditor) this.#drawPlaceholder(this.#widget);
      else await this.#showPlayer(this.#widget);
    }
    return this.#widget;
  }

  getWrapperAttributes(options: WidgetOptions): Record<string, string> {
    if (!this.config.isEditor) return {};
    // The common values are spread last, so they win over the film's where names meet.
    return islandAttributes(NAME, this.#id, { ...this.#film, ...commonValues(options) });
  }

  getCode(values: WidgetValues): string {
    return writeWidget(NAME, values, ['url', 'thumbnail-url']);
  }

  dispose(): void {
    // React has to let go of the element while the field still points to it. Clearing the field
    // afterwards lets a later getWidget build a new one.
    safeUnmount(this.#widget);
    this.#widget?.remove();
    this.#widget = undefined;
  }

  get #film() {
    return {
      url: option.asWritten(this.config.url),
      thumbnailUrl: option.asWritten(this.config['thumbnail-url']),
    };
  }

  #drawPlaceholder(widget: HTMLElement): void {
    const src = mediaAddress(this.#film.thumbnailUrl);
    // Without a thumbnail address only the play sign is drawn.
    if (src) DomUtil.createEl('img', null, null, { src, alt: '' }, widget);
    DomUtil.createEl('span', 'we-icon', ICON_GLYPHS.play, { 'aria-hidden': true }, widget);
  }

  #showPlayer(widget: HTMLElement): Promise<void> {
    // A missing address becomes an empty string for the player, while a missing thumbnail stays
    // undefined.
    const { url = '', thumbnailUrl } = this.#film;
    const { contentId } = getMediaTrackingContext();
    // The promise is handed back so that getWidget can wait for the rendering.
    return renderInto(
      widget,
      <AppProviders>
        <PostVideo
          video={{ url, thumbnail: { url: thumbnailUrl } }}
          styling={PostMediaLayout.DETAIL}
          renderEnvironment={MediaRenderEnvironment.IN_POST}
          videoInsightsMetaData={{ contentId, locale: i18n.getLanguage().locale, mediumUrl: url }}
        />
      </AppProviders>,
    );
  }
}

register(NAME, VideoBlock);

import { isOutage } from '@/api/errors';
import { call } from '@/api/legacy/call';
import { AppApiClient } from '@/api/typed/client';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { defaultOnError } from '@/core/ui/forms';
import { ignoreSecondPress } from '@/core/ui/secondPress';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { Loader } from '@/design/legacy/Loader';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { isEmbeddedVideoHost, isMediaServerVideoUrl, isVideoServiceUrl } from '@/news/media/videoHosts';
import type { VideoValue } from '../values';
import { AddressStep } from './AddressStep';
import { DialogBackground } from './DialogBackground';
import { type EmbedReply, embed } from './embed';
import type { Step, StepPlace } from './step';
import { UploadStep } from './UploadStep';
import { getVideoHtml } from './videoElement';
import './videoDialog.css';

const TEXTS = 'VideoDialog';

interface VideoDialogOptions {
  onDoneCallback: (video: VideoValue) => void;
  /** The dialog was cancelled. */
  onAbortCallback?: () => void;
  /** The film that is edited. */
  data?: VideoValue | null;
}

/** The tap that opened the dialog may reach it, too. */
const GHOST_TIME = 300;
const ANY_FILM = 'video/*';

/** The dialog in which editors add a film, from their device or from another service, or change one. */
export class VideoDialog {
  readonly options: VideoDialogOptions;
  readonly container = DomUtil.createEl('div', 'video-dialog-main');
  data?: VideoValue;
  dialog?: Dialog;
  #step?: Step;
  #isExternal = false;
  /** Changes whenever a film that is being looked up is no longer wanted. */
  #request = 0;

  constructor(options: VideoDialogOptions) {
    if (!options.onDoneCallback) throw new Error('No success callback provided.');
    this.options = options;
    this.data = options.data?.url ? options.data : undefined;
  }

  /** Whether the platform itself has the film. */
  static isInternalVideo(data: Pick<VideoValue, 'url'>): boolean {
    return ImageUtils.imgIsTransformable(data.url);
  }

  async show(): Promise<void> {
    const openedAt = Date.now();
    this.dialog = new Dialog(
      {
        type: 'confirm',
        cssClass: 'video-dialog',
        headline: i18n.get(`${TEXTS}.add`),
        content: this.container,
        okButtonText: i18n.get(`${TEXTS}.ok`),
        cancelButtonText: i18n.get(`${TEXTS}.cancel`),
        nativeUI: false,
        autoHide: false,
        preventFocus: true,
      },
      () => void this.#confirm(),
      () => {
        if (!App.isMobile || Date.now() - openedAt > GHOST_TIME) this.#cancel();
      },
    );
    DialogBackground.hideDialogBackground();
    if (!this.data) this.renderChooseStep();
    else if (VideoDialog.isInternalVideo(this.data)) await this.renderInternalVideoSettings();
    else this.renderExternalVideoSettings();
  }

  renderChooseStep(): void {
    this.#clear();
    const row = DomUtil.createEl('div', 'choose-actions', null, null, this.container);
    const addButton = (name: string, key: string, glyph: string, open: () => unknown) => {
      const classes = `choose-${name} light no-styles`;
      const button = DomUtil.createEl('button', classes, null, { type: 'button' }, row);
      DomUtil.createEl('span', 'we-icon', glyph, { 'aria-hidden': true }, button);
      button.append(i18n.get(`${TEXTS}.chooser.${key}`));
      button.addEventListener('click', () => void this.#goTo(open));
    };
    addButton('external', 'external', ICON_GLYPHS.link, () => this.renderExternalVideoSettings());
    addButton('upload', 'internal', ICON_GLYPHS.upload, () => this.renderInternalVideoSettings());
    this.#refresh();
  }

  async renderInternalVideoSettings(): Promise<void> {
    const request = this.#clear();
    new Loader({ parent: this.container }, { color: '#000' });
    const mimeTypes = await supportedVideoMimeTypes();
    if (request !== this.#request) return;
    this.container.replaceChildren();
    this.#step = new UploadStep(this.#place, mimeTypes, () => {
      this.data = undefined;
      void this.#goTo(() => this.renderInternalVideoSettings());
    });
    this.#refresh();
  }

  renderExternalVideoSettings(): void {
    this.#clear();
    this.#isExternal = true;
    this.#step = new AddressStep(this.#place);
    this.#refresh();
    // Whoever comes here has an address to paste.
    FocusMgr.focusFirstDescendant(this.container);
  }

  /** The film as it stands in the dialog. */
  serializeData(): VideoValue {
    return { url: '', ...this.#step?.getVideoData(), thumbnail: this.#step?.getThumbnail() };
  }

  /** Hands the film over; answers nothing when there is none that could be shown. */
  async onDone(): Promise<VideoValue | undefined> {
    const film = this.serializeData();
    const video = this.#isExternal ? await this.handleIframely(film) : { ...film, html: getVideoHtml(film) };
    if (!video) return undefined;
    this.data = video;
    this.options.onDoneCallback(video);
    return video;
  }

  /** Has the platform find out how a film of another service is shown. */
  async handleIframely(film: VideoValue): Promise<VideoValue | undefined> {
    if (FlagMgr.has('EXTENDED_VIDEO_EMBEDDING') && !isKnownVideoAddress(film.url)) {
      showGrowl(i18n.get(`${TEXTS}.error.failedtoload`));
      return undefined;
    }
    const request = ++this.#request;
    this.dialog?.okButtonLoading(true, i18n.get(`${TEXTS}.ok`), true);
    const { answer, outage } = await lookUp(film.url);
    if (request !== this.#request) return undefined;
    this.dialog?.okButtonLoading(false);
    if (outage) {
      defaultOnError(outage);
      return undefined;
    }
    const embedded = answer && embed(film, answer);
    if (embedded) return { ...embedded.video, html: getVideoHtml(embedded.video, embedded.reply) };
    const isService = /YouTube|Vimeo/.test(answer?.provider_name ?? '');
    showGrowl(i18n.get(`${TEXTS}.error.${isService ? 'sharing-disabled' : 'failedtoload'}`));
    return undefined;
  }

  /** The button that was pressed is gone afterwards: the keys go on to the step. */
  async #goTo(render: () => unknown): Promise<void> {
    ignoreSecondPress();
    await render();
    FocusMgr.focusFirstDescendant(this.container);
  }

  get #place(): StepPlace {
    return {
      container: this.container,
      data: this.data,
      onChange: () => this.#refresh(),
      onEnter: () => this.dialog?.okButton?.click(),
    };
  }

  /** Makes room for another step; what the one before has under way ends. */
  #clear(): number {
    this.#step?.dispose();
    this.#step = undefined;
    this.#isExternal = false;
    this.container.className = 'video-dialog-main';
    this.container.replaceChildren();
    this.dialog?.disableOkButton();
    return ++this.#request;
  }

  #refresh(): void {
    const { dialog } = this;
    if (!dialog) return;
    // A film that is being looked up belongs to what stood there before.
    this.#request++;
    dialog.okButtonLoading(false);
    const isBusy = this.#step?.isBusy() === true;
    if (this.#step?.hasFilm() && !isBusy) dialog.enableOkButton();
    else dialog.disableOkButton();
    // A press beside the dialog must not end an upload.
    dialog.widget?.classList.toggle('stay-open', isBusy);
    dialog.recalcPos();
  }

  async #confirm(): Promise<void> {
    if (await this.onDone()) this.#close();
  }

  #cancel(): void {
    this.options.onAbortCallback?.();
    this.#close();
  }

  #close(): void {
    this.#step?.dispose();
    this.#step = undefined;
    this.#request++;
    this.dialog?.hide();
    DialogBackground.unhideDialogBackground();
  }
}

const isKnownVideoAddress = (url: string): boolean =>
  isEmbeddedVideoHost(url) || isVideoServiceUrl(url) || isMediaServerVideoUrl(url);

/** When the platform itself does not answer, nobody knows whether there is a film. */
async function lookUp(url: string): Promise<{ answer?: EmbedReply; outage?: unknown }> {
  try {
    const parameters = { url, nowrap: 'on', callback: '' };
    return { answer: await call<EmbedReply>('iframely', parameters, { type: 'GET' }) };
  } catch (error) {
    return isOutage(error) ? { outage: error } : {};
  }
}

async function supportedVideoMimeTypes(): Promise<string> {
  try {
    const types = await AppApiClient.media.getSupportedVideoMimeTypes<string[]>();
    return types.join() || ANY_FILM;
  } catch {
    return ANY_FILM;
  }
}

/*
 * Adds the video dialog to the field that holds a film. Both ways in open it with the present
 * value and pass the result to the caller's `onDone`; nothing is stored here.
 */
import type { VideoValue } from '../values';
import { PrimaryValueField, type PrimaryValueFieldOptions } from './PrimaryValueField';

/** The film of a post. */
export class PrimaryVideoField extends PrimaryValueField<VideoValue, PrimaryValueFieldOptions<VideoValue>> {
  /** A dialog that is cancelled leaves everything as it is. */
  async openVideoDialog(onDone: (video: VideoValue) => void): Promise<void> {
    await this.#open(onDone);
  }

  async openExternalVideoDialog(onDone: (video: VideoValue) => void): Promise<void> {
    const dialog = await this.#open(onDone);
    // Needs the dialog that `#open` has already shown, as it switches that one to the external
    // settings.
    dialog.renderExternalVideoSettings();
  }

  async #open(onDoneCallback: (video: VideoValue) => void) {
    const { VideoDialog } = await import('../video/VideoDialog');
    const dialog = new VideoDialog({ data: this.value, onDoneCallback });
    await dialog.show();
    return dialog;
  }
}

import type { Editor } from 'hugerte';
import type { Size } from '@/core/images';
import type { MediaUploadResult } from '@/media/values';

/** What the field asks of plugins. A plugin without an entry offers nothing to others. */
export interface PluginServices {
  attachment: {
    addAttachment(target?: Element): void;
    renderAttachment(
      record: MediaUploadResult,
      title?: string | null,
      returnOnly?: boolean,
      placeholder?: string,
    ): HTMLElement | undefined;
    /** From cards to the stored links, or back. */
    replaceAttachments(html: string, toStored: boolean): string;
  };
  gallery: {
    /** Edits the gallery around an element, or else around the selection; begins a new one where there is none. */
    addGallery(target?: Element): void;
  };
  image: {
    insertImage(image: { src: string } & Size, inMediaBox?: boolean, placeholder?: string): void;
    cropImage(element: Element, isPost: boolean, onDialogClose: () => void): boolean;
  };
  reactwidgets: {
    /** The markup of a widget in the form in which an editor shows it. */
    renderWidgetCode(path: string, values: Record<string, unknown>): Promise<string | undefined>;
  };
  video: {
    showDialog(element?: Element): void;
    showExternalVideoDialog(): void;
  };
}

/** Absent while the plugin has not been started. */
export const pluginOf = <Id extends keyof PluginServices>(
  editor: Editor | null | undefined,
  id: Id,
): Partial<PluginServices[Id]> | undefined => editor?.plugins[id] as Partial<PluginServices[Id]> | undefined;

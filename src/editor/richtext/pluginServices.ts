import type { Editor } from 'hugerte';
import type { PicturePart } from '@/media/fields/cropDialog';

/** What the field asks of plugins. A plugin without an entry offers nothing to others. */
export interface PluginServices {
  attachment: {
    addAttachment(target?: Element): void;
  };
  gallery: {
    /** Edits the gallery around an element, or else around the selection; begins a new one where there is none. */
    addGallery(target?: Element): Promise<void>;
  };
  image: {
    cropImage(element: Element, onDialogClose: () => void, part?: PicturePart): Promise<void> | undefined;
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

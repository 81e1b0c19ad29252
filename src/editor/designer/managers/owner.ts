import { Extension } from '@tiptap/core';
import type { DesignerModal, OpenPanel } from '../storages';

/** Tells every extension how the designer is used. */
export const Configuration = Extension.create<{ isFullscreen: boolean; featureFlags: ReadonlySet<string> }>({
  name: 'configuration',
  addStorage() {
    return { ...this.options, isInUse: false };
  },
  onFocus() {
    this.storage.isInUse = true;
  },
});

interface ModalOptions {
  onOpenModal: (modal: DesignerModal) => void;
  onCloseModal: () => void;
}

/** The way from an extension to the dialog that the designer shows. */
export const ModalManager = Extension.create<ModalOptions>({
  name: 'modalManager',
  addStorage() {
    return { ...this.options };
  },
});

/** The way from the sidebar to the panel that the designer shows. */
export const SidebarManager = Extension.create<{ onOpenPanel: (panel: OpenPanel) => void }>({
  name: 'sidebarManager',
  addStorage() {
    return { ...this.options };
  },
});

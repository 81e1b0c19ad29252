import { getGrowlAdapter, ObservableStore, useObservableStore } from '@/core/adapters';
import { type FileHandle, type RuntimeRequest, WebFileHandle } from './files';
import type { NativeTab, NativeTabOptions } from './native-tab';
import type { VoiceRecorder } from './plugins';

export interface FileRequest {
  /** Absent: any file. */
  type?: 'image' | 'video' | 'media' | 'other' | 'custom';
  /** Camera or gallery, for the native picker. */
  source?: string;
  imageAccept?: string;
  videoAccept?: string;
  customAccept?: string;
  /** The native picker takes one video even when several files may be picked. */
  forceSingleVideoPick?: boolean;
}

export interface Action<Result = unknown> {
  title: string;
  action(): Result | Promise<Result>;
}

export interface ActionSheetRequest<Result = unknown> {
  title: string;
  actions: Action<Result>[];
}

export interface ConfirmOptions {
  title: string;
  message: string;
  confirmButtonTitle: string;
  cancelButtonTitle: string;
}

export interface TabOptions extends NativeTabOptions {
  navbarEnabled?: boolean;
  basicAuthDisabled?: boolean;
}

export type KeyboardEventName =
  'keyboardWillShow' | 'keyboardDidShow' | 'keyboardWillHide' | 'keyboardDidHide';

/** Requests and device actions that differ between a browser and the native shell. */
export interface RuntimeAdapter {
  fetch(request: RuntimeRequest): Promise<Response>;
  /** The callback is not called when the user cancels. */
  requestFile(request: FileRequest, callback: (file: FileHandle) => unknown): void;
  requestFiles(request: FileRequest, callback: (files: FileHandle[]) => unknown): void;
  /** Resolves with the result of the chosen action, or null when the user cancels. */
  showActions<Result>(request: ActionSheetRequest<Result>): Promise<Result | null>;
  isShareAvailable(): boolean;
  /** Resolves with what the device tells of it, such as the app that was chosen. */
  share(data: ShareData): Promise<unknown>;
  /** Lets the user keep or share a file of the platform. */
  saveFile(url: string): Promise<void>;
  toast(text: string): Promise<void>;
  alert(options: { title?: string; message: string }): Promise<void>;
  confirm(options: ConfirmOptions): Promise<boolean>;
  openTab(options: TabOptions): Promise<NativeTab>;
  openLoginTab(options: TabOptions): Promise<NativeTab>;
  closeAllTabs(): Promise<void>;
  openDocument(url: string, useInAppPdfViewer: boolean): void;
  addListener(eventName: KeyboardEventName, callback: (event: { keyboardHeight?: number }) => void): void;
  /** A plugin: do not resolve a promise with it, it would be taken for another promise. */
  getVoiceRecorder(): typeof VoiceRecorder;
  updateStatusBarColor(): Promise<void>;
}

const ACCEPTED = {
  image: 'image/*,.heic',
  video: 'video/*',
  media: 'image/*,.heic,video/*,audio/*',
  other: 'audio/*,application/*,text/*,.pdf,.doc,.docx,.xls,.xlsx,.ppt,.pptx,.ics,.txt,.csv',
};

export class WebRuntime implements RuntimeAdapter {
  #fileInput?: HTMLInputElement;

  fetch = sendRequest;

  requestFile(request: FileRequest, callback: (file: FileHandle) => unknown): void {
    this.#pick(request, false, ([file]) => file && callback(file));
  }

  requestFiles(request: FileRequest, callback: (files: FileHandle[]) => unknown): void {
    this.#pick(request, true, callback);
  }

  async showActions<Result>(request: ActionSheetRequest<Result>): Promise<Result | null> {
    const { showActionSheet } = await import('./browser-dialogs');
    return showActionSheet(request);
  }

  isShareAvailable(): boolean {
    return 'share' in navigator;
  }

  async share(data: ShareData): Promise<void> {
    if (!this.isShareAvailable()) throw new Error('Web Share API not available');
    await navigator.share(data);
  }

  async saveFile(url: string): Promise<void> {
    const { saveFile } = await import('./save-file');
    await saveFile(url);
  }

  async toast(text: string): Promise<void> {
    getGrowlAdapter().show(text, { type: 'success' });
  }

  async alert({ message }: { message: string }): Promise<void> {
    window.alert(message);
  }

  async confirm(options: ConfirmOptions): Promise<boolean> {
    const { showConfirmation } = await import('./browser-dialogs');
    return showConfirmation(options);
  }

  openTab(): Promise<NativeTab> {
    throw new Error('WebRuntime.openTab is not available on Web');
  }

  openLoginTab(): Promise<NativeTab> {
    throw new Error('WebRuntime.openTab is not available on Web');
  }

  async closeAllTabs(): Promise<void> {}

  openDocument(): void {}

  addListener(): void {}

  getVoiceRecorder(): typeof VoiceRecorder {
    throw new Error('Method not implemented.');
  }

  async updateStatusBarColor(): Promise<void> {}

  /** A cancelled picker says nothing, so its input stays until the next request removes it. */
  #pick(request: FileRequest, multiple: boolean, callback: (files: FileHandle[]) => unknown): void {
    this.#fileInput?.remove();
    const input = Object.assign(document.createElement('input'), {
      type: 'file',
      hidden: true,
      multiple,
      accept: acceptedBy(request),
    });
    this.#fileInput = input;
    input.addEventListener('change', async () => {
      const files = [...(input.files ?? [])].map((file) => new WebFileHandle(file, file.name));
      if (files.length === 0) return;
      try {
        await callback(files);
      } catch (error) {
        reportError(error);
      }
      input.remove();
    });
    input.click();
    document.body.append(input);
  }
}

export function sendRequest({ url, ...request }: RuntimeRequest): Promise<Response> {
  return fetch(String(url), WebFileHandle.addToRequest(request));
}

function acceptedBy({ type, imageAccept, videoAccept, customAccept }: FileRequest): string {
  switch (type) {
    case 'image':
      return imageAccept ?? ACCEPTED.image;
    case 'video':
      return videoAccept ?? ACCEPTED.video;
    case 'custom':
      return customAccept ?? '';
    case 'media':
    case 'other':
      return ACCEPTED[type];
    default:
      return [ACCEPTED.image, ACCEPTED.video, ACCEPTED.other].join(',');
  }
}

const current = new ObservableStore<RuntimeAdapter>(new WebRuntime());

export const getRuntimeAdapter = (): RuntimeAdapter => current.get();
/** The native shell puts its own runtime here while the app starts. */
export const setRuntimeAdapter = (adapter: RuntimeAdapter): void => current.set(adapter);
export const useRuntimeAdapter = (): RuntimeAdapter => useObservableStore(current)[0];

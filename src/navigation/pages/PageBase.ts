import type { ReactNode } from 'react';
import { App } from '@/core/app';
import { renderInto, safeUnmount } from '@/core/react/render';
import { NavigationMgr } from '../NavigationMgr';
import type { NavigablePage, NavigationData, OverlayOptions } from '../types';

/** A page object whose content is a component tree. */
export abstract class PageBase implements NavigablePage {
  id: string;
  isOverlay = false;
  widget?: HTMLElement;
  elementToFocus?: HTMLElement | null;
  /** The class that moves the page in when it is an overlay. */
  overlayOpenMode = App.isIOS ? 'slide-right' : 'slide-bottom';
  suppressPageClass: boolean;

  constructor(id: string, suppressPageClass = false) {
    this.id = id;
    this.suppressPageClass = suppressPageClass;
  }

  abstract render(): ReactNode;

  /** Resolves when the page's tree stands in its element. */
  initUI(className?: string): Promise<void> {
    if (!this.widget) {
      this.widget = document.createElement('div');
      this.widget.className = className ?? (this.suppressPageClass ? this.id : `page ${this.id}`);
    }
    if (this.isOverlay) this.widget.classList.add(this.overlayOpenMode);
    return renderInto(this.widget, this.render());
  }

  getWidget(): HTMLElement {
    if (!this.widget) void this.initUI();
    return this.widget as unknown as HTMLElement;
  }

  async show(options: NavigationData = {}): Promise<void> {
    try {
      await this.initUI(options.className);
    } catch (error) {
      reportError(error);
    }
    // A page that a plugin draws natively keeps its element to itself.
    if (!options.config?.hidePage) await NavigationMgr.show(this);
  }

  _onClose(event?: Event | null, options?: OverlayOptions): void {
    if (!this.isOverlay) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation?.();
    NavigationMgr.hideOverlay(this, options);
  }

  dispose(): void {
    safeUnmount(this.widget);
    this.widget?.remove();
    this.widget = undefined;
  }
}

/*
 * Keeps the user's notification settings in one shared instance and tells listeners when they are
 * loaded, changed or fail. Reading loads them until a load has succeeded; a change goes to the API
 * first and is merged into the kept settings afterwards. A failed load is dealt with here, while a
 * failed change is also thrown to the caller.
 */
import { Emitter } from '@/core/emitter';
import { register } from '@/core/registry';
import { defaultOnError } from '@/core/ui/forms';
import { type NotificationSettings, notificationsApi } from '../NotificationsApi';

interface SettingsEvents {
  settingsLoaded: [loaded: { settings: NotificationSettings }];
  settingsUpdated: [change: { type: string; channel: string; enabled: boolean }];
  settingsError: [failure: { error: unknown }];
}

/** Which notifications the user wants, and how they shall come. Loaded once, and kept until the page is left. */
class NotificationSettingsMgr extends Emitter<SettingsEvents> {
  settings: NotificationSettings = { types: {} };
  isLoaded = false;

  async loadSettings(): Promise<void> {
    try {
      // An answer of null leaves the settings as they are, and still counts as loaded.
      this.settings = (await notificationsApi.getSettings()) ?? this.settings;
      this.isLoaded = true;
      this.emit('settingsLoaded', { settings: this.settings });
    } catch (error) {
      this.emit('settingsError', { error });
      defaultOnError(error);
    }
  }

  /**
   * Resolves even after a failed load, with the settings kept so far, so a caller who must know
   * has to look at isLoaded. The next call tries again.
   */
  async getNotificationSettings(): Promise<NotificationSettings> {
    if (!this.isLoaded) await this.loadSettings();
    return this.settings;
  }

  /**
   * A type, channel list or channel that is missing counts as off.
   */
  isEnabled(type: string, channel: string): boolean {
    return this.settings.types?.[type]?.channels?.[channel]?.enabled === true;
  }

  async updateNotificationSettings(type: string, channel: string, enabled: boolean): Promise<void> {
    try {
      await notificationsApi.updateSettings(type, channel, enabled);
    } catch (error) {
      this.emit('settingsError', { error });
      throw error;
    }
    // Read after the await, so that a change to another channel that was saved meanwhile survives
    // the merge.
    const { types } = this.settings;
    const channels = { ...types?.[type]?.channels, [channel]: { enabled } };
    this.settings = { ...this.settings, types: { ...types, [type]: { channels } } };
    this.emit('settingsUpdated', { type, channel, enabled });
  }
}

export const notificationSettingsMgr = register('we.notificationSettingsMgr', new NotificationSettingsMgr());

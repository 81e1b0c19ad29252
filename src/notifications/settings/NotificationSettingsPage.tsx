/*
 * Shows the page for notification settings and registers one instance of it when the module loads.
 * Sections asks the shared manager for the settings through a query, but the data stays in the
 * manager: once that is loaded, the page turns its settings into sections and hands them to the
 * switches.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { PageObject } from '@/frame/PageObject';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { notificationSettingsMgr } from './notificationSettingsMgr';
import { SettingsSections } from './SettingsSections';
import { findSections, type Section } from './sections';

/** Where the user says which notifications are wanted, and how they shall come. */
class NotificationSettings extends PageObject {
  override pageClasses = 'settings user-settings';

  constructor() {
    super('settings-notifications', 'link-lists');
  }

  get title(): string {
    return i18n.get('settings.notifications.title');
  }

  render(): ReactNode {
    return <Sections page={this} />;
  }

  getSections(): Section[] {
    return findSections(notificationSettingsMgr.settings);
  }
}

/** The settings come once; afterwards the page is there at once. */
function Sections({ page }: { page: NotificationSettings }) {
  const { isFetching, refetch } = useQuery({
    queryKey: ['notifications', 'settings'],
    queryFn: async () => {
      await notificationSettingsMgr.getNotificationSettings();
      // The manager catches a failed load itself and returns as usual, so without this check the
      // query would count as a success.
      if (!notificationSettingsMgr.isLoaded) throw new Error('The notification settings did not come');
      // React Query takes undefined for an error, so some value has to come back.
      return true;
    },
  });
  // Asked before isFetching, so that a later refetch leaves the switches in place and shows no
  // loader.
  if (notificationSettingsMgr.isLoaded) return <SettingsSections sections={page.getSections()} />;
  return isFetching ? <LoaderComponent /> : <FeedErrorDetail onReloadClick={() => refetch()} />;
}

export const NotificationSettingsPage = register('we.ui.settings.notifications', new NotificationSettings());

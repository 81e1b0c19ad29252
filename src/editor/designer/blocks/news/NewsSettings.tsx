/*
 * Shares the settings of a news block out to two tabs and puts them together again. Each tab
 * reports only the fields that changed; the panel lays them over a copy of their group, adds the
 * other group as it is, and passes the whole object on.
 */
import { Tabs } from '@/design/system';
import { SettingsPopover } from '../../frames/SettingsPopover';
import { designerText } from '../../texts';
import type { NewsOptions } from './items';
import { NewsContentSettings } from './NewsContentSettings';
import { NewsDesignSettings } from './NewsDesignSettings';
import type { NewsBlockSettings } from './settings';

interface NewsSettingsPanelProps extends Pick<NewsOptions, 'fetchSources'> {
  settings: NewsBlockSettings;
  /**
   * Takes complete settings, which replace the old ones, not just the changed fields.
   */
  updateSettings: (settings: NewsBlockSettings) => void;
}

/** Where the posts of a news block come from, and how they show. Each change counts at once. */
export function NewsSettingsPanel({ settings, updateSettings, fetchSources }: NewsSettingsPanelProps) {
  const { content, design } = settings;
  const tab = (value: string) => designerText(`extensions.news.settings.${value}.tab-label`);
  // Both merges start from the settings of the last render. Fields that change together must
  // therefore come in one call: a second call before the next render would undo the first. The
  // visibility tab is disabled and has no content.
  return (
    <SettingsPopover data-testid="news-settings" className="designer-news-settings">
      <Tabs.Root defaultValue="content">
        <Tabs.List>
          <Tabs.Trigger value="content">{tab('content')}</Tabs.Trigger>
          <Tabs.Trigger value="design">{tab('design')}</Tabs.Trigger>
          <Tabs.Trigger value="visibility" disabled>
            {tab('visibility')}
          </Tabs.Trigger>
        </Tabs.List>
        <Tabs.Content value="content">
          <NewsContentSettings
            settings={settings}
            fetchSources={fetchSources}
            onChange={(fields) => updateSettings({ design, content: { ...content, ...fields } })}
          />
        </Tabs.Content>
        <Tabs.Content value="design">
          <NewsDesignSettings
            design={design}
            onChange={(fields) => updateSettings({ content, design: { ...design, ...fields } })}
          />
        </Tabs.Content>
      </Tabs.Root>
    </SettingsPopover>
  );
}

import { useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { defaultOnError } from '@/core/ui/forms';
import { showGrowl } from '@/design/legacy/Growl';
import { type SwitchHandle, SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import { cx } from '@/design/system';
import { trackSettingChange } from '../trackNotifications';
import { notificationSettingsMgr } from './notificationSettingsMgr';
import type { Section } from './sections';
import '@/people/linkList.css';
import './settings.css';

const TEXTS = 'settings.notifications';

/** The switches of each kind of notification. */
export function SettingsSections({ sections }: { sections: Section[] }) {
  const texts = useTexts();
  if (sections.length === 0) return <div className="blank-slate">{texts.get(`${TEXTS}.blankslate`)}</div>;
  return sections.map(({ id, type, switches }) => (
    <div key={id} className={`ma-list notifications-${id}`} data-section-id={id}>
      <h2>{texts.get(`${TEXTS}.${id}.title`)}</h2>
      <div className="ma-list-wrap">
        {switches.map(({ channel, enabled }, position) => (
          <ChannelSwitch
            key={channel}
            {...{ id, type, channel, enabled }}
            className={cx(position === 0 && 'first', position === switches.length - 1 && 'last')}
          />
        ))}
      </div>
      <p className="ma-list-descr">{texts.get(`${TEXTS}.${id}.description`)}</p>
    </div>
  ));
}

interface ChannelSwitchProps extends Pick<Section, 'id' | 'type'> {
  channel: string;
  enabled: boolean;
  className: string;
}

function ChannelSwitch({ id, type, channel, enabled, className }: ChannelSwitchProps) {
  const texts = useTexts();
  const handle = useRef<SwitchHandle>(null);
  const latest = useRef(enabled);
  /** The platform may know channels that the client has no words for. */
  const textOr = (key: string, fallback: string) => {
    const text = texts.get(key);
    return text === key ? fallback : text;
  };
  const name = textOr(`${TEXTS}.toggle.${channel}`, channel);
  const label = textOr(`${TEXTS}.label.${id}.${channel}`, name);

  const change = async (status: boolean) => {
    latest.current = status;
    void trackSettingChange({
      notificationContent: id,
      notificationType: channel,
      notificationSettingStatus: status ? 'enabled' : 'disabled',
    });
    try {
      await notificationSettingsMgr.updateNotificationSettings(type, channel, status);
      const state = status ? texts.get(`${TEXTS}.change.on`) : texts.get(`${TEXTS}.change.off`);
      showGrowl(texts.get(`${TEXTS}.change.message`, label, state), { type: 'success' });
    } catch (error) {
      defaultOnError(error);
      // The switch says what is in force, unless a later order is still on its way.
      if (latest.current === status) {
        handle.current?.toggle(notificationSettingsMgr.isEnabled(type, channel), true);
      }
    }
  };
  return (
    <div
      className={cx(`item with-switch toggle-${channel}`, App.isTouchDevice && 'clickable', className)}
      data-toggle-type={channel}
    >
      {name}
      <SwitchToggle ref={handle} label={label} status={enabled} touchActiveState onToggle={change} />
    </div>
  );
}

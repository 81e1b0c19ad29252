/*
 * Draws each section with one switch per channel, or a blank slate when there are no sections. A
 * change runs through save: it is reported to tracking, sent by the settings manager and, once
 * that has succeeded, shown in the switch's own state and in a growl.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { cx } from '@/design/system';
import { SwitchRow } from '@/people/settings/SwitchRow';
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
  // A lone switch is at position 0 and at the end too, so it gets both 'first' and 'last'.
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
  // The prop gives the starting value alone. From then on the switch keeps its own state, which
  // moves after a successful save.
  const [status, setStatus] = useState(enabled);
  /** The platform may know channels that the client has no words for. */
  const textOr = (key: string, fallback: string) => {
    const text = texts.get(key);
    // A key that comes back unchanged counts as having no text. A channel 'sms' without one is
    // thus called 'sms', and not by its long key.
    return text === key ? fallback : text;
  };
  const name = textOr(`${TEXTS}.toggle.${channel}`, channel);
  // Falls back in two steps: the text for this section and channel, then the name, which may
  // itself be the bare channel.
  const label = textOr(`${TEXTS}.label.${id}.${channel}`, name);

  const save = async (isOn: boolean) => {
    // Not awaited, so tracking cannot hold up the save. It is told of the attempt, even if the
    // change is refused afterwards.
    void trackSettingChange({
      notificationContent: id,
      notificationType: channel,
      notificationSettingStatus: isOn ? 'enabled' : 'disabled',
    });
    // Throws when the change is refused: the steps below are then skipped, status stays as it was,
    // and the error goes on to the caller of save.
    await notificationSettingsMgr.updateNotificationSettings(type, channel, isOn);
    setStatus(isOn);
    const state = isOn ? texts.get(`${TEXTS}.change.on`) : texts.get(`${TEXTS}.change.off`);
    showGrowl(texts.get(`${TEXTS}.change.message`, label, state), { type: 'success' });
  };
  return <SwitchRow title={name} kind={channel} {...{ label, status, save, className }} />;
}

import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { showGrowl } from '@/design/legacy/Growl';
import { AppProviders } from '@/design/shared/AppProviders';
import type { PostSettings } from '../records';
import {
  applyDefaults,
  canNotify,
  INTERNAL_SHARING,
  isOn,
  NOTIFICATION_CHANNELS,
  notificationChannelsOf,
  OLDER_SHARING,
  OPTIONS,
  type PostOption,
  type Settings,
  SOCIAL_SHARING,
} from './options';
import { SettingsBoxes } from './SettingsBoxes';
import { lacksAddress, sharingResult, startSharing, storedAddress } from './sharing';

/** What a save says about the settings of a post. */
export type ChangedSettings = Record<string, boolean | string>;

interface SettingsSummary extends Partial<Record<PostOption['field'], boolean>> {
  /** The ways in which readers are told. */
  push: string;
  sharingURL?: string;
}

/** The settings of a post. Until `update` there are none, and nothing has changed. */
export class EditorToolbar {
  readonly widget = DomUtil.createEl('div', 'editor-toolbar', null, { 'data-testid': 'editor-toolbar' });
  /** The post, completed with what its channel says. */
  installation?: PostSettings;
  settings: Settings = {};
  #drawings = 0;

  getWidget(): HTMLElement {
    return this.widget;
  }

  update(post: PostSettings): void {
    const installation = applyDefaults(post, post.channel);
    this.installation = installation;
    const options = hasNewsSharing() ? [...OPTIONS, INTERNAL_SHARING] : OPTIONS;
    const offered = options.filter(({ allowed }) => installation[allowed]);
    this.settings = Object.fromEntries(
      offered.map((option) => [option.key, { enabled: isOn(installation, option) }]),
    );
    const sharing = sharingOption();
    if (installation[sharing.allowed]) {
      this.settings[sharing.key] = startSharing(installation, isOn(installation, sharing));
    }
    const channels = notificationChannelsOf(installation);
    if (canNotify(installation) && channels.length > 0) {
      const byDefault = installation.channel?.notificationChannelsDefault ?? [];
      this.settings.notifications = Object.fromEntries(
        channels.map((name) => [name, byDefault.includes(name)]),
      );
    }
    if (channels.length === 0 && Object.keys(this.settings).length === 0) {
      this.widget.remove();
      return;
    }
    this.#drawings += 1;
    void renderInto(
      this.widget,
      <AppProviders>
        {/* The boxes keep what somebody has chosen: another record needs others. */}
        <SettingsBoxes key={this.#drawings} post={installation} settings={this.settings} />
      </AppProviders>,
    );
  }

  dispose(): void {
    safeUnmount(this.widget);
    this.widget.remove();
  }

  /** The ways in which readers are told, such as "push, email". */
  getPushSettings(): string {
    const { notifications = {} } = this.settings;
    return NOTIFICATION_CHANNELS.filter((name) => notifications[name]).join(', ');
  }

  /** What somebody has chosen, and for a new post everything that can be; also what `sent` names. */
  getSettings(sent: object = {}): SettingsSummary {
    const { installation: post, settings } = this;
    const summary: SettingsSummary = { push: this.getPushSettings() };
    if (!post) return summary;
    for (const option of [...OPTIONS, INTERNAL_SHARING]) {
      const enabled = settings[option.key]?.enabled;
      const counts = !post.updated || option.field in sent || enabled !== isOn(post, option);
      if (enabled !== undefined && counts) summary[option.field] = enabled;
    }
    const { field, key } = sharingOption();
    const isSent = field in sent || 'sharingURLs' in sent;
    const asStored = isSent && settings[key] && { enabled: settings[key].enabled, url: storedAddress(post) };
    const result = this.#sharingResult ?? asStored;
    if (result) Object.assign(summary, { [field]: result.enabled, sharingURL: result.url });
    return summary;
  }

  /** `sent`: what an unanswered save has said, which may be stored by now. */
  getUpdatedSettings(sent: object = {}): ChangedSettings {
    const { installation: post, settings } = this;
    if (!post) return {};
    const { push, sharingURL, ...switches } = this.getSettings(sent);
    const changes = Object.entries(switches).filter(
      ([field, enabled]) => field in sent || enabled !== Boolean(post[field as keyof PostSettings]),
    );
    const isNewAddress =
      'sharingURLs' in sent ||
      settings[sharingOption().key]?.type === 'direct' ||
      sharingURL !== storedAddress(post);
    return {
      ...Object.fromEntries(changes),
      // A text, as the platform wants it.
      ...(sharingURL !== undefined &&
        isNewAddress && { sharingURLs: JSON.stringify({ default: sharingURL }) }),
      ...(push && { push }),
    };
  }

  /** Tells the user what is missing. */
  checkRequiredInputs(): boolean {
    const sharing = this.settings[sharingOption().key];
    if (!sharing || !this.#sharingResult || !lacksAddress(sharing)) return true;
    showGrowl(i18n.get('editor.toolbar.sharing.error'));
    this.widget.closest('details')?.setAttribute('open', '');
    const input = this.widget.querySelector<HTMLElement>('input.share-url');
    if (input) highlight(input);
    // The form can be used again by then.
    setTimeout(() => input?.focus());
    return false;
  }

  get #sharingResult() {
    const { installation: post, settings } = this;
    const option = sharingOption();
    const sharing = settings[option.key];
    return post && sharing && sharingResult(sharing, isOn(post, option), post);
  }

  /** Notifications and the newer ways of sharing do not count. */
  hasChanged(): boolean {
    const { installation: post, settings } = this;
    if (!post) return false;
    const hasOther = OPTIONS.some((option) => {
      const enabled = settings[option.key]?.enabled;
      return enabled !== undefined && enabled !== isOn(post, option);
    });
    const { sharing } = settings;
    if (hasOther || !sharing) return hasOther;
    const hasNewAddress = sharing.url !== '' && sharing.url !== (post.sharingURLs?.default ?? '');
    return sharing.enabled !== isOn(post, OLDER_SHARING) || (sharing.enabled && hasNewAddress);
  }
}

const hasNewsSharing = (): boolean => FlagMgr.has('NEWS_SHARING');
const sharingOption = () => (hasNewsSharing() ? SOCIAL_SHARING : OLDER_SHARING);

/*
 * Draws the switches for one post in up to three boxes and writes each choice straight into the
 * `settings` object it was given. EditorToolbar creates that object, passes it in and reads it
 * back on saving, so no callback leads upward. A box or row without an offered setting draws
 * nothing. React state here serves the display and takes its start value once, on mounting;
 * another record therefore needs a fresh mount, which the changing key in EditorToolbar brings
 * about.
 */
import { type ReactNode, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { highlight } from '@/core/ui/forms';
import { getShareURL } from '@/core/ui/links';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import { cx, InfoIcon } from '@/design/system';
import type { PostSettings } from '../records';
import {
  canNotify,
  INTERNAL_SHARING,
  notificationChannelsOf,
  OLDER_SHARING,
  OPTIONS,
  type PostOption,
  type Settings,
  type SharingKey,
  SOCIAL_SHARING,
} from './options';
import { chooseKind, isShareAddress, sharingKindsOf } from './sharing';

interface BoxProps {
  post: PostSettings;
  /** The boxes write into it. */
  settings: Settings;
}

const TEXTS = 'editor.toolbar';

/** Who is told of a post, and what readers can do with it. */
export function SettingsBoxes(props: BoxProps) {
  return (
    <>
      <PublicationBox {...props} />
      <OptionsBox {...props} />
      <SharingBox {...props} />
    </>
  );
}

/**
 * Needs a post that is neither published nor updated, and a channel that allows push or email;
 * otherwise nothing is drawn.
 */
function PublicationBox({ post, settings }: BoxProps) {
  const texts = useTexts();
  const channels = notificationChannelsOf(post);
  // EditorToolbar fills `notifications` under the same two conditions that are checked below, so
  // whenever rows appear this is the shared object that getPushSettings reads. The empty default
  // only keeps the destructuring valid when nothing is drawn.
  const { notifications = {} } = settings;
  if (channels.length === 0 || !canNotify(post)) return null;
  const isPublic = Boolean(post.channel?.published);
  return (
    <Box name="publication" title={texts.get(`${TEXTS}.notifications.title`)}>
      {!isPublic && (
        <p className="hint">
          {texts.get(`editor.notification.unpublished.${post.channel?.type || 'articles'}`)}
        </p>
      )}
      <div className="notifications ma-list">
        {channels.map((name) => (
          <SwitchRow
            key={name}
            label={texts.get(`${TEXTS}.notifications.${name}`)}
            description={texts.get(`${TEXTS}.notifications.${name}.tooltip`)}
            status={notifications[name] === true}
            disabled={!isPublic}
            onToggle={(status) => {
              // Changes the shared object without a new rendering of this box; SwitchRow keeps the
              // visible state itself.
              notifications[name] = status;
            }}
          />
        ))}
      </div>
    </Box>
  );
}

function OptionsBox({ post, settings }: BoxProps) {
  const texts = useTexts();
  if (![...OPTIONS, OLDER_SHARING].some(({ allowed }) => post[allowed])) return null;
  // Each option yields an element, even if its row then draws nothing. That keeps the positions
  // fixed, so `pop` takes highlighting because it is the last entry of OPTIONS; a new option
  // appended there would be moved below sharing instead.
  const rows = OPTIONS.map((option) => <OptionRow key={option.key} option={option} settings={settings} />);
  // Highlighting stands last.
  const highlighting = rows.pop();
  return (
    <Box name="options" title={texts.get(`${TEXTS}.options.title`)}>
      {rows}
      <SharingRows option={OLDER_SHARING} post={post} settings={settings} />
      {highlighting}
    </Box>
  );
}

function SharingBox({ post, settings }: BoxProps) {
  const texts = useTexts();
  // Both entries are created only while the NEWS_SHARING flag is set, so without it this box stays
  // away and sharing appears among the options.
  if (!settings.internalSharing && !settings.externalSharing) return null;
  return (
    <Box name="sharing" title={texts.get(`${TEXTS}.sharing`)}>
      <OptionRow option={INTERNAL_SHARING} settings={settings} />
      <SharingRows option={SOCIAL_SHARING} post={post} settings={settings} />
    </Box>
  );
}

function Box({ name, title, children }: { name: string; title: string; children: ReactNode }) {
  return (
    <div className={cx('toolbar-widget active', name, name !== 'publication' && 'ma-list')}>
      <h3>{title}</h3>
      <div className="widget-body">{children}</div>
    </div>
  );
}

/**
 * The keys whose entries hold nothing but `enabled`. The two sharing keys are left out, as their
 * entries also carry an address and a kind and belong to SharingRows.
 */
type SwitchKey = (typeof OPTIONS | [typeof INTERNAL_SHARING])[number]['key'];

function OptionRow({ option, settings }: { option: PostOption<SwitchKey>; settings: Settings }) {
  const texts = useTexts();
  const entry = settings[option.key];
  // An entry exists only if the channel allows the option, so a missing one means no switch, not a
  // switch that is off.
  if (!entry) return null;
  return (
    <SwitchRow
      className={option.key}
      label={texts.get(option.label)}
      description={texts.get(option.description)}
      status={entry.enabled}
      onToggle={(status) => {
        entry.enabled = status;
      }}
    />
  );
}

interface SwitchRowProps {
  className?: string;
  label: string;
  /** For those who do not see the label. */
  description: string;
  status: boolean;
  disabled?: boolean;
  onToggle: (status: boolean) => void;
}

function SwitchRow({ className, label, description, status, disabled, onToggle }: SwitchRowProps) {
  // Drives the look of the label. Later changes of `status` do not reach it; only a toggle does.
  const [isActive, setIsActive] = useState(status);
  return (
    <div className={cx('option-wrapper item with-switch', className, disabled && 'disabled')}>
      <div className="switch-container">
        <SwitchToggle
          label={description}
          status={status}
          disabled={disabled}
          touchActiveState
          onToggle={(next) => {
            setIsActive(next);
            onToggle(next);
          }}
        />
      </div>
      <span className={cx('label', isActive && 'active')}>{label}</span>
    </div>
  );
}

interface SharingRowsProps extends BoxProps {
  option: PostOption<SharingKey>;
}

/** Whether a post can be shared outside the company, and where it then leads. */
function SharingRows({ option, post, settings }: SharingRowsProps) {
  const texts = useTexts();
  const [sharing, setSharing] = useState(settings[option.key]);
  if (!sharing) return null;
  // Replaces the entry instead of altering it, so that React sees a new object. Both writes are
  // needed: the first is what saving reads, the second redraws the rows.
  const change = (next: typeof sharing) => {
    settings[option.key] = next;
    setSharing(next);
  };
  // One mouse click can arrive here through the radio button and again through the surrounding
  // div, hence the check for a kind already chosen. From "url" with address A to "direct",
  // chooseKind moves A to `oldURL` and puts the post's own address in `url`; choosing "url" again
  // brings A back.
  const choose = (kind: Parameters<typeof chooseKind>[1]) => {
    if (kind !== sharing.type) change(chooseKind(sharing, kind, getShareURL(post)));
  };
  const isNewer = FlagMgr.has('NEWS_SHARING');
  return (
    <>
      <SwitchRow
        className="sharing"
        label={texts.get(option.label)}
        description={texts.get(option.description)}
        status={sharing.enabled}
        onToggle={(enabled) => change({ ...sharing, enabled })}
      />
      {sharing.enabled && (
        <div className={isNewer ? 'additional-optinos visible' : 'additional item visible'}>
          {sharingKindsOf(post).kinds.map((kind) => (
            // biome-ignore lint/a11y/noStaticElementInteractions: a larger place for the mouse
            // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has the radio button
            <div
              key={kind}
              className={`${isNewer ? 'new-sharing-option' : 'share-option'} type-${kind}`}
              onClick={() => choose(kind)}
            >
              <label>
                <input
                  type="radio"
                  name="sharing-radio"
                  className={isNewer ? 'additional-input' : undefined}
                  data-type={kind}
                  checked={sharing.type === kind}
                  onChange={() => choose(kind)}
                />
                {texts.get(`${TEXTS}.${option.key}.${kind}`)}
              </label>
              {kind === 'url' && (
                <ShareAddress
                  start={sharing.type === 'url' ? sharing.url : sharing.oldURL}
                  isExplained={isNewer}
                  onChange={(url) => change({ ...chooseKind(sharing, 'url'), url })}
                />
              )}
            </div>
          ))}
        </div>
      )}
    </>
  );
}

interface ShareAddressProps {
  /**
   * Read once, on mounting. The field keeps its text while another kind is chosen.
   */
  start: string;
  isExplained: boolean;
  /**
   * Receives the trimmed address, or an empty text as long as the input is not a whole address.
   * With sharing on, checkRequiredInputs can then hold back the save.
   */
  onChange: (address: string) => void;
}

/** What is no whole address does not count, but stays to be corrected. */
function ShareAddress({ start, isExplained, onChange }: ShareAddressProps) {
  const texts = useTexts();
  const [text, setText] = useState(start);
  const address = text.trim();
  return (
    <>
      <input
        className="light share-url"
        type="url"
        dir="ltr"
        aria-label={texts.get(`${TEXTS}.sharing.url.placeholder`)}
        placeholder={texts.get(`${TEXTS}.sharing.url.placeholder`)}
        value={text}
        onChange={({ target }) => {
          // Keeps the text exactly as typed, spaces included; only the reported address is
          // trimmed.
          setText(target.value);
          const typed = target.value.trim();
          onChange(isShareAddress(typed) ? typed : '');
        }}
        onBlur={({ target }) => {
          // An empty field is not marked on leaving it.
          if (address && !isShareAddress(address)) highlight(target);
        }}
      />
      {isExplained && (
        <div className="share-url-hint">
          <InfoIcon />
          <p>{texts.get(`${TEXTS}.social-sharing-url-description`)}</p>
        </div>
      )}
    </>
  );
}

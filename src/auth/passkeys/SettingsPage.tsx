/*
 * Lists the passkeys of the signed-in person and lets them add or delete some. The page reads the
 * list through `usePasskeyList`; creating and deleting do not edit that data but make the query
 * fetch it again, and the new list flows down to the items. Each item owns the open state of its
 * confirmation, a sheet on phones and a modal elsewhere. The list section watches the number of
 * passkeys to put the keyboard focus back after a change.
 */
import { format, isValid, parseISO } from 'date-fns';
import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { AppStorage, StorageKey } from '@/core/storage';
import { decodeHTML } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import {
  Button,
  Card,
  CloseIcon,
  designTokens,
  IconButton,
  ModalDialog,
  PlusIcon,
  WarningIcon,
} from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { PASSKEY_HELP } from '../addresses';
import { getBranch } from '../session/record';
import { getIllustrationColor } from './AfterSignIn';
import { PasskeyDeviceIcon } from './DeviceIcon';
import { PasskeyIllustration } from './drawings';
import { createPasskey, type Passkey, useDeletePasskey, usePasskeyList } from './queries';

const TEXTS = 'passkeys.settings.page';

/** The passkeys of the signed-in person. */
export function PasskeySettingsPage() {
  // `isLoadingError` is true only if the first fetch failed. When a later refetch fails, the list
  // that is already there stays on the page instead of giving way to the error.
  const { data, isLoading, isLoadingError, refetch } = usePasskeyList();
  const { identify } = usePageContext();
  const texts = useTexts();
  useEffect(() => identify({ properties: { id: 'passkeys-settings' } }), [identify]);

  const handleCreatePasskey = async () => {
    try {
      await createPasskey();
    } catch {
      showGrowl(texts.get(`${TEXTS}.create.error`));
      return;
    }
    // `createPasskey` waits for the list to be fetched again, so the new passkey is normally
    // visible by the time this message appears.
    showGrowl(texts.get(`${TEXTS}.create.success`), { type: 'success' });
    // Whoever made a passkey here needs no offer after the next sign-in; it is the same flag that
    // the prompt writes.
    AppStorage.setItem(StorageKey.SkipPasskeyPrompt, true);
  };

  // True for the first fetch only. Refetches after a creation or deletion keep the page mounted,
  // which the focus handling in `PasskeyListSection` relies on.
  if (isLoading) return <PageLoading />;
  return (
    <>
      <PageHeader title={texts.get(`${TEXTS}.title`)} />
      <PageContent>
        <StyledColumn>
          {App.isWeb && <h2>{texts.get(`${TEXTS}.title`)}</h2>}
          <PasskeyIllustration color={getIllustrationColor()} width={91} height={94} />
          <h3>{texts.get(`${TEXTS}.subtitle`)}</h3>
          <p>{texts.get(`${TEXTS}.content`, decodeHTML(getBranch()?.name))}</p>
          <HelpLink text={texts.get(`${TEXTS}.link`)} />
          {isLoadingError ? (
            <FeedErrorDetail onReloadClick={() => refetch()} />
          ) : (
            <PasskeyListSection data={data} handleCreatePasskey={handleCreatePasskey} />
          )}
        </StyledColumn>
      </PageContent>
    </>
  );
}

interface ListSectionProps {
  data?: Passkey[];
  handleCreatePasskey: () => void;
}

export function PasskeyListSection({ data, handleCreatePasskey }: ListSectionProps) {
  const texts = useTexts();
  const createButton = useRef<HTMLButtonElement>(null);
  const count = data?.length;
  // Starts with the count at mount, so showing the section for the first time does not pull the
  // focus to the button.
  const knownCount = useRef(count);
  // When the focused element leaves the document, browsers fall back to the body. Going from two
  // passkeys to one removes the pressed delete button, and the create button takes the focus. If
  // anything else holds the focus, it is left there.
  useEffect(() => {
    // The pressed button has gone with its passkey, or stands elsewhere now.
    if (count !== knownCount.current && document.activeElement === document.body)
      createButton.current?.focus();
    knownCount.current = count;
  }, [count]);
  // One element for both layouts. Between no passkeys and the first one it moves into or out of
  // the card and is mounted anew; the ref then points to the new button before the effect runs.
  const button = (
    <Button ref={createButton} type="button" icon={<PlusIcon />} onClick={handleCreatePasskey}>
      {texts.get(`${TEXTS}.button.create`)}
    </Button>
  );
  // Only a list known to be empty drops the card. Undefined data does not count as empty and goes
  // on to `PasskeyList`, which takes it as no items.
  if (data?.length === 0) return button;
  return (
    <Card>
      <PasskeyList data={data} />
      {button}
    </Card>
  );
}

/**
 * Numbers follow the position, not the passkey: after the first of three is deleted, the former #2
 * is shown as #1. The key is the id, so an open confirmation stays with its passkey when the
 * numbers shift.
 */
export const PasskeyList = ({ data = [] }: { data?: Passkey[] }) => (
  <div className="passkey-list">
    {data.map((passkey, position) => (
      <PasskeyItem key={passkey.id} id={passkey.id} index={position + 1} passkey={passkey} />
    ))}
  </div>
);

export function PasskeyItem({ id, index, passkey }: { id: string; index: number; passkey: Passkey }) {
  const [isOpen, setOpen] = useState(false);
  const { mutateAsync: remove, isPending } = useDeletePasskey();
  const texts = useTexts();
  const { device, createdAt, lastUsed } = passkey;
  const passkeyName = `Passkey #${index}`;
  // Either part may be missing: `formatted` gives an empty string for a missing date, and the
  // filter at the output drops it together with its comma. Both present read like "March 5, 2:07
  // PM, Chrome"; the browser alone reads "Chrome".
  const lastUse = [formatted(lastUsed, 'MMMM d, h:mm a'), device?.browser && browserName(device.browser)];
  // Both components take the same props, so the item need not know which one it renders. They are
  // defined at module level; a component created here would be mounted anew at each render.
  const Confirmation = App.isMobile ? PasskeyDeleteSheet : PasskeyDeleteModal;

  const onConfirm = async () => {
    // The confirmation stays open while the deletion runs, so a second press is possible and must
    // not send another request.
    if (isPending) return;
    try {
      // Resolves only after the list has been fetched again, when this item may already be gone.
      // The messages use the name captured at the press, so they show the number the person chose,
      // even if another passkey bears it now.
      await remove(id);
      showGrowl(texts.get(`${TEXTS}.delete.success`, passkeyName), { type: 'success' });
    } catch {
      showGrowl(texts.get(`${TEXTS}.delete.error`, passkeyName));
    }
    setOpen(false);
  };

  return (
    <div className="passkey-item">
      <PasskeyDeviceIcon device={device} />
      <div className="details">
        <strong>{passkeyName}</strong>
        <div>
          {texts.get(`${TEXTS}.list.created.prefix`)}: {formatted(createdAt, 'MMMM d, yyyy')}
        </div>
        <div>
          {texts.get(`${TEXTS}.list.last-used.prefix`)}: {lastUse.filter(Boolean).join(', ')}
        </div>
      </div>
      <IconButton
        type="button"
        variant="critical"
        icon={<CloseIcon />}
        title={texts.get(`${TEXTS}.list.button.delete`)}
        onClick={() => setOpen(true)}
      />
      <Confirmation
        isOpen={isOpen}
        passkeyName={passkeyName}
        onClose={() => setOpen(false)}
        onConfirm={onConfirm}
      />
    </div>
  );
}

interface ConfirmationProps {
  isOpen: boolean;
  passkeyName: string;
  onClose: () => void;
  onConfirm: () => void;
}

/**
 * The three pieces of the description become one string here, the last as plain text;
 * `PasskeyDeleteSheet` renders that piece as a link.
 */
export function PasskeyDeleteModal({ isOpen, passkeyName, onClose, onConfirm }: ConfirmationProps) {
  const texts = useTexts();
  return (
    <ModalDialog
      className="passkeys-delete-modal"
      isOpen={isOpen}
      icon={<WarningIcon />}
      title={texts.get(`${TEXTS}.delete.title`, passkeyName)}
      text={[
        texts.get(`${TEXTS}.delete.description.1`),
        texts.get(`${TEXTS}.delete.description.2`),
        texts.get(`${TEXTS}.delete.description.link`),
      ].join(' ')}
      confirmButtonVariant="critical"
      confirmButtonText={texts.get(`${TEXTS}.delete.confirm`)}
      onConfirm={onConfirm}
      cancelButtonText={texts.get(`${TEXTS}.delete.cancel`)}
      onCancel={onClose}
    />
  );
}

export function PasskeyDeleteSheet({ isOpen, passkeyName, onClose, onConfirm }: ConfirmationProps) {
  const texts = useTexts();
  return (
    <ModalBottomSheet isOpen={isOpen} onClose={onClose}>
      <StyledSheet>
        <h2>{texts.get(`${TEXTS}.delete.title`, passkeyName)}</h2>
        <p>{texts.get(`${TEXTS}.delete.description.1`)}</p>
        <p>{texts.get(`${TEXTS}.delete.description.2`)}</p>
        <HelpLink text={texts.get(`${TEXTS}.delete.description.link`)} />
        <Button type="button" variant="critical" onClick={onConfirm}>
          {texts.get(`${TEXTS}.delete.confirm`)}
        </Button>
        <Button type="button" variant="secondary" onClick={onClose}>
          {texts.get(`${TEXTS}.delete.cancel`)}
        </Button>
      </StyledSheet>
    </ModalBottomSheet>
  );
}

const HelpLink = ({ text }: { text: string }) => (
  <a href={PASSKEY_HELP} target="_blank" rel="noopener noreferrer">
    {text}
  </a>
);

function formatted(date: string | undefined, pattern: string): string {
  // A missing date becomes an empty string, which parses to an invalid date. The check is needed
  // because `format` throws on those.
  const parsed = parseISO(date ?? '');
  return isValid(parsed) ? format(parsed, pattern) : '';
}

/** Without the version: the words that hold letters only. */
export function browserName(browser: string): string {
  // "Mobile Safari 17.4" becomes "Mobile Safari", as "17.4" holds more than letters. If no word is
  // left, the input is returned unchanged rather than an empty name.
  const words = browser.split(/\s+/).filter((word) => /^\p{L}+$/u.test(word));
  return words.join(' ') || browser;
}

const { color, space } = designTokens;

const StyledColumn = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: ${space[12]};
  max-width: 480px;
  margin: 0 auto;
  padding: ${space[24]} ${space[16]};
  text-align: center;

  h2,
  h3,
  p {
    margin: 0;
  }

  .ds-card {
    box-sizing: border-box;
    width: 100%;
    padding: ${space[16]};
  }

  .ds-card > button,
  & > button {
    width: 100%;
  }

  .passkey-item {
    display: flex;
    align-items: flex-start;
    gap: ${space[12]};
    padding-bottom: ${space[16]};
    text-align: start;
  }

  /* The names stand below each other, however wide the marks are. */
  .passkey-item > svg {
    flex: none;
    min-width: 22px;
  }

  .details {
    flex: 1;
    color: ${color.neutralTextMedium};
    font-size: 14px;
    line-height: 22px;
  }

  .details strong {
    color: ${color.neutralTextStrong};
    font-size: 16px;
  }
`;

const StyledSheet = styled.div`
  display: flex;
  flex-direction: column;
  gap: ${space[12]};
  padding: ${space[16]};

  h2,
  p {
    margin: 0;
  }
`;

import { format, isValid, parseISO } from 'date-fns';
import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { AppStorage } from '@/core/storage';
import { showGrowl } from '@/design/legacy/Growl';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { Button, Card, CloseIcon, IconButton, ModalDialog, PlusIcon, WarningIcon } from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { PageLoadingContent } from '@/navigation/pages/PageLoadingContent';
import { PASSKEY_HELP } from '../addresses';
import { getBranch } from '../session/record';
import { getIllustrationColor } from './AfterSignIn';
import { SKIP_PROMPT } from './availability';
import { PasskeyDeviceIcon } from './DeviceIcon';
import { PasskeyIllustration } from './drawings';
import { type Passkey, useDeletePasskey, usePasskeyList, usePasskeyRegistration } from './queries';

/** The passkeys of the signed-in person. */
export function PasskeySettingsPage() {
  const { data, isLoading } = usePasskeyList();
  const register = usePasskeyRegistration();
  const { setPageProperty } = usePageContext();
  const texts = useTexts();
  const text = (key: string, ...values: unknown[]) => texts.get(`passkeys.settings.page.${key}`, ...values);
  useEffect(() => setPageProperty('id', 'passkeys-settings'), [setPageProperty]);

  const handleCreatePasskey = async () => {
    try {
      await register();
    } catch {
      showGrowl(text('create.error'));
      return;
    }
    showGrowl(text('create.success'), { type: 'success' });
    AppStorage.setItem(SKIP_PROMPT, true);
  };

  if (isLoading) return <PageLoadingContent />;
  return (
    <>
      <PageHeader title={text('title')} />
      <PageContent>
        <StyledColumn>
          {App.isWeb && <h2>{text('title')}</h2>}
          <PasskeyIllustration color={getIllustrationColor()} width={91} height={94} />
          <h3>{text('subtitle')}</h3>
          <p>{text('content', getBranch()?.name ?? '')}</p>
          <HelpLink text={text('link')} />
          <PasskeyListSection data={data} handleCreatePasskey={handleCreatePasskey} />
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
  const button = (
    <Button type="button" icon={<PlusIcon />} onClick={handleCreatePasskey}>
      {texts.get('passkeys.settings.page.button.create')}
    </Button>
  );
  if (data?.length === 0) return button;
  return (
    <Card>
      <PasskeyList data={data} />
      {button}
    </Card>
  );
}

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
  const lastUse = [formatted(lastUsed, 'MMMM d, h:mm a'), device?.browser && browserName(device.browser)];
  const Confirmation = App.isMobile ? PasskeyDeleteSheet : PasskeyDeleteModal;

  const onConfirm = async () => {
    if (isPending) return;
    try {
      await remove(id);
      showGrowl(texts.get('passkeys.settings.page.delete.success', passkeyName), { type: 'success' });
    } catch {
      showGrowl(texts.get('passkeys.settings.page.delete.error', passkeyName));
    }
    setOpen(false);
  };

  return (
    <div className="passkey-item">
      <PasskeyDeviceIcon device={device} />
      <div className="details">
        <strong>{passkeyName}</strong>
        <div>
          {texts.get('passkeys.settings.page.list.created.prefix')}: {formatted(createdAt, 'MMMM d, yyyy')}
        </div>
        <div>
          {texts.get('passkeys.settings.page.list.last-used.prefix')}: {lastUse.filter(Boolean).join(', ')}
        </div>
      </div>
      <IconButton
        type="button"
        variant="critical"
        icon={<CloseIcon />}
        title={texts.get('passkeys.settings.page.list.button.delete')}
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

export function PasskeyDeleteModal({ isOpen, passkeyName, onClose, onConfirm }: ConfirmationProps) {
  const text = useDeletionTexts();
  return (
    <ModalDialog
      className="passkeys-delete-modal"
      isOpen={isOpen}
      icon={<WarningIcon />}
      title={text('title', passkeyName)}
      text={[text('description.1'), text('description.2'), text('description.link')].join(' ')}
      confirmButtonVariant="critical"
      confirmButtonText={text('confirm')}
      onConfirm={onConfirm}
      cancelButtonText={text('cancel')}
      onCancel={onClose}
    />
  );
}

export function PasskeyDeleteSheet({ isOpen, passkeyName, onClose, onConfirm }: ConfirmationProps) {
  const text = useDeletionTexts();
  return (
    <ModalBottomSheet isOpen={isOpen} onClose={onClose}>
      <StyledSheet>
        <h2>{text('title', passkeyName)}</h2>
        <p>{text('description.1')}</p>
        <p>{text('description.2')}</p>
        <HelpLink text={text('description.link')} />
        <Button type="button" variant="critical" onClick={onConfirm}>
          {text('confirm')}
        </Button>
        <Button type="button" variant="secondary" onClick={onClose}>
          {text('cancel')}
        </Button>
      </StyledSheet>
    </ModalBottomSheet>
  );
}

function useDeletionTexts() {
  const texts = useTexts();
  return (key: string, ...values: unknown[]) => texts.get(`passkeys.settings.page.delete.${key}`, ...values);
}

const HelpLink = ({ text }: { text: string }) => (
  <a href={PASSKEY_HELP} target="_blank" rel="noopener noreferrer">
    {text}
  </a>
);

function formatted(date: string | undefined, pattern: string): string {
  const parsed = parseISO(date ?? '');
  return isValid(parsed) ? format(parsed, pattern) : '';
}

/** Without the version: the words that hold letters only. */
export function browserName(browser: string): string {
  const words = browser.split(/\s+/).filter((word) => /^\p{L}+$/u.test(word));
  return words.join(' ') || browser;
}

const StyledColumn = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: ${({ theme }) => theme.space[12]};
  max-width: 480px;
  margin: 0 auto;
  padding: ${({ theme }) => theme.space[24]} ${({ theme }) => theme.space[16]};
  text-align: center;

  h2,
  h3,
  p {
    margin: 0;
  }

  .ds-card {
    box-sizing: border-box;
    width: 100%;
    padding: ${({ theme }) => theme.space[16]};
  }

  .ds-card > button,
  & > button {
    width: 100%;
  }

  .passkey-item {
    display: flex;
    align-items: flex-start;
    gap: ${({ theme }) => theme.space[12]};
    padding-bottom: ${({ theme }) => theme.space[16]};
    text-align: start;
  }

  .details {
    flex: 1;
    color: ${({ theme }) => theme.color.neutralTextMedium};
    font-size: 14px;
    line-height: 22px;
  }

  .details strong {
    color: ${({ theme }) => theme.color.neutralTextStrong};
    font-size: 16px;
  }
`;

const StyledSheet = styled.div`
  display: flex;
  flex-direction: column;
  gap: ${({ theme }) => theme.space[12]};
  padding: ${({ theme }) => theme.space[16]};

  h2,
  p {
    margin: 0;
  }
`;

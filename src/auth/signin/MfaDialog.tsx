/*
 * Asks for a six-digit code and has the platform check it. The cells turn typed, pasted or
 * filled-in text into digits and report the joined code to the form, which sends it by itself once
 * the last digit is in, or when the button is pressed. An accepted code closes the dialog and lets
 * the caller go on; a refused one marks the cells and leads back to the first. Declining signs out
 * and reloads. The form needs a query provider above it, which the dialog supplies.
 */
import { useMutation } from '@tanstack/react-query';
import { type ClipboardEvent, type FormEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { HTTPError } from '@/api/errors';
import { AppQueryProvider } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import { useTexts } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { Button, designTokens, WarningIcon } from '@/design/system';
import { SIGNIN_HELP } from '../addresses';
import { LOGOUT_REASON } from '../session/types';
import { signOutAndReload } from '../signOut';
import { openStepDialog } from './stepDialog';

/**
 * Sets the number of cells, the length at which a code may be sent and the limit for pasted text.
 */
const LENGTH = 6;

/** Asks for the code that the platform has sent; `goOn` runs once, after an accepted code. */
export async function showMfaDialog(goOn: () => void): Promise<void> {
  // Lives outside the drawn component, so it holds for one opening of the dialog however often
  // that is rendered.
  let isAccepted = false;
  const draw = (close: () => void) => {
    const onClose = () => {
      // Two checks of the same code may both succeed.
      if (isAccepted) return;
      isAccepted = true;
      close();
      goOn();
    };
    return (
      <AppQueryProvider>
        <MfaCodeForm onClose={onClose} />
      </AppQueryProvider>
    );
  };
  await openStepDialog(draw, { cssClass: 'wide mfa-confirmation' });
}

export function MfaCodeForm({ onClose }: { onClose: () => void }) {
  const texts = useTexts();
  const [code, setCode] = useState('');
  const { mutate, error, reset } = useMutation({
    mutationKey: ['sessions', 'otp', 'validate'],
    mutationFn: (otp: string) => AppApiClient.sessions.validateOtp({ otp }),
    onSuccess: onClose,
  });
  const errorStatus = error instanceof HTTPError ? error.response.status : undefined;

  // The message about the last code goes with the first change to it. `reset` has to come before
  // `mutate`: afterwards it would detach the form from the check just started, and a refusal would
  // not show.
  const onChange = (next: string, isEntered: boolean) => {
    setCode(next);
    reset();
    if (isEntered) mutate(next);
  };
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    // Sends the same code once more, for instance after a server error; the cells report a code as
    // entered only when one of them changes. Gaps make the code shorter: cells 1, empty, 3 join to
    // `13`, which is not sent.
    if (code.length === LENGTH) mutate(code);
  };
  const decline = () => signOutAndReload(LOGOUT_REASON.DECLINED_MFA_VERIFICATION).catch(defaultOnError);

  return (
    <StyledForm data-testid="mfa-confirmation-modal-root" onSubmit={onSubmit}>
      <h2>{texts.get('mfa.headline')}</h2>
      <p>{texts.get('mfa.code-header')}</p>
      <CodeInput hasError={Boolean(error)} onChange={onChange} />
      <MfaErrorLine error={Boolean(error)} errorStatus={errorStatus} />
      <p className="help">
        {texts.get('mfa.email-help-text')}{' '}
        <a href={SIGNIN_HELP} target="_blank" rel="noopener noreferrer">
          {texts.get('mfa.support-link')}
        </a>
      </p>
      <Button type="submit" disabled={code.length < LENGTH}>
        {texts.get('mfa.button.submit')}
      </Button>
      <Button type="button" variant="secondary" onClick={decline}>
        {texts.get('mfa.button.cancel')}
      </Button>
    </StyledForm>
  );
}

/**
 * Below 500 the message is about the code, from 500 on about the server: 422 gives the first, 503
 * the second. The alert element stays in place while it is empty, because screen readers announce
 * reliably only what changes inside a live region they already know.
 */
export function MfaErrorLine({ error, errorStatus = 400 }: { error: boolean; errorStatus?: number }) {
  const texts = useTexts();
  return (
    <div className="error" role="alert">
      {error && (
        <>
          <WarningIcon />
          {texts.get(errorStatus < 500 ? 'mfa.validation.error' : 'mfa.server.error')}
        </>
      )}
    </div>
  );
}

interface CodeInputProps {
  hasError: boolean;
  /** `isEntered` with the last digit. */
  onChange: (code: string, isEntered: boolean) => void;
}

/** Six cells of one digit each. A pasted or filled-in code spreads over them. */
function CodeInput({ hasError, onChange }: CodeInputProps) {
  const [digits, setDigits] = useState<string[]>(() => Array(LENGTH).fill(''));
  const cells = useRef<Array<HTMLInputElement | null>>([]);
  // The next code is typed over the refused one.
  useEffect(() => {
    // Runs when `hasError` changes, not at each refusal. A second refusal still counts, since the
    // error is gone while the next check runs.
    if (hasError) cells.current[0]?.focus();
  }, [hasError]);

  // Writes digits into the cells from `from` on and leaves the others alone. With 9 and 8 in the
  // first two cells, `12` written at index 2 gives 9, 8, 1, 2 and two empty cells, and the focus
  // goes to index 4. Empty text clears the cell at `from` and does not move the focus.
  const write = (text: string, from: number) => {
    // The conversion has to come first, as `\D` would throw Arabic digits away. `12-34 56` becomes
    // `123456` at the first cell; from index 4 only `12` fits.
    const entered = toLatinDigits(text)
      .replace(/\D/g, '')
      .slice(0, LENGTH - from);
    const next = digits.map((digit, index) => entered[index - from] ?? (index === from ? '' : digit));
    setDigits(next);
    // Each digit on the way to the end would send a code that nobody has meant, and may lock the account.
    const isLast = from + entered.length >= LENGTH || digits.includes('');
    // `digits` is still the state before this change. Typing 9 over the first digit of a full
    // 123456 gives 923456, which is complete but waits until the last cell is written. Filling the
    // only gap sends at once.
    onChange(next.join(''), isLast && !next.includes(''));
    if (entered) cells.current[Math.min(from + entered.length, LENGTH - 1)]?.focus();
  };
  const onPaste = (event: ClipboardEvent, index: number) => {
    // Otherwise the browser would insert the text as well, and a cell would take it for typed
    // input.
    event.preventDefault();
    write(event.clipboardData.getData('text'), index);
  };
  const onKeyDown = (event: KeyboardEvent, index: number) => {
    // Backspace in a full cell gives 0 and is left to the browser, whose change event then clears
    // the cell. In an empty cell it steps back and clears the one before. For keys not listed the
    // step is undefined, and they work as usual.
    const step = { ArrowLeft: -1, ArrowRight: 1, Backspace: digits[index] ? 0 : -1 }[event.key];
    if (!step) return;
    event.preventDefault();
    cells.current[index + step]?.focus();
    if (event.key === 'Backspace' && index > 0) write('', index - 1);
  };

  return (
    <fieldset className="code" aria-label="Code">
      {digits.map((digit, index) => (
        <input
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its position
          key={index}
          ref={(cell) => {
            cells.current[index] = cell;
          }}
          value={digit}
          inputMode="numeric"
          autoComplete={index === 0 ? 'one-time-code' : 'off'}
          aria-label={`Code ${index + 1}/${LENGTH}`}
          aria-invalid={hasError}
          onChange={(event) => write(typedInto(event.target.value, digit, index), index)}
          onPaste={(event) => onPaste(event, index)}
          onKeyDown={(event) => onKeyDown(event, index)}
        />
      ))}
    </fieldset>
  );
}

/** Arabic and Persian keyboards write digits of their own, whose codes end with the value. */
const toLatinDigits = (text: string): string =>
  text.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) % 16));

/** A digit typed into a full cell takes the place of the old one; only a whole code is longer. */
function typedInto(text: string, digit: string, index: number): string {
  // Typing 7 into a cell with 3 yields `37` or `73`, and both end as `7`. A code filled into the
  // first cell behind an old 9 arrives as `9123456`, of which the last six digits count.
  return index === 0 && text.length >= LENGTH ? text.slice(-LENGTH) : text.replace(digit, '').slice(-1);
}

const { color, radius, space, type } = designTokens;

/**
 * The cells run from left to right in every language, as the code is written that way. The error
 * line keeps its height while empty, so that a one-line message does not push the buttons down.
 */
const StyledForm = styled.form`
  display: flex;
  flex-direction: column;
  gap: ${space[12]};
  max-width: 400px;
  margin: 0 auto;
  padding: ${space[24]} ${space[16]};
  color: ${color.neutralTextStrong};
  font: ${type.content.desktop.p};

  h2 {
    margin: 0;
    text-align: center;
    text-wrap: balance;
    font: ${type.content.desktop.h2};
  }

  p {
    margin: 0;
    text-align: center;
  }

  .code {
    display: flex;
    justify-content: center;
    gap: 4px;
    min-width: 0;
    /* The narrowest phones have just enough room from edge to edge. */
    margin: ${space[12]} -${space[16]} 0;
    padding: 0;
    border: 0;
    direction: ltr;
  }

  .code input {
    box-sizing: border-box;
    width: 40px;
    min-width: 0;
    height: 40px;
    padding: 0;
    border: 1px solid ${color.neutralBorderMedium};
    border-radius: ${radius[6]};
    text-align: center;
    font: inherit;
    font-size: 20px;
  }

  .code input:focus {
    outline: none;
    box-shadow: 0 0 0 2px #fff, 0 0 0 4px #2883ff;
  }

  .code input[aria-invalid='true'] {
    border-color: ${color.criticalBorder};
  }

  .error {
    display: flex;
    align-items: center;
    justify-content: center;
    gap: ${space[8]};
    min-height: 24px;
    color: ${color.criticalTextVivid};
  }

  .help {
    color: ${color.neutralTextMedium};
    font-size: 14px;
    line-height: 22px;
  }

  button {
    width: 100%;
    height: 44px;
  }

  @media (min-width: 640px) {
    .code {
      gap: 10px;
    }

    .code input {
      width: 50px;
      height: 50px;
    }
  }
`;

import { useEffect, useRef, useState } from 'react';
import { styled } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { focusQuietly } from '@/core/ui/focusQuietly';
import type { Action, ActionSheetRequest } from './runtime';

const FADE_TIME = 100;

interface BrowserActionSheetProps<Result> {
  request: ActionSheetRequest<Result>;
  /** Called with what the chosen action answers, or null. */
  onSettled(result: Promise<Result> | null): void;
  /** Called when the sheet has faded out. */
  onClosed(): void;
}

export function BrowserActionSheet<Result>({
  request,
  onSettled,
  onClosed,
}: BrowserActionSheetProps<Result>) {
  const texts = useTexts();
  const dialog = useRef<HTMLDialogElement>(null);
  const [isClosing, setClosing] = useState(false);

  useEffect(() => {
    dialog.current?.showModal();
    focusQuietly(document.activeElement);
  }, []);

  const settle = (result: Promise<Result> | null) => {
    if (isClosing) return;
    setClosing(true);
    setTimeout(onClosed, FADE_TIME);
    onSettled(result);
  };
  const run = async ({ action }: Action<Result>) => action();

  return (
    <Layer
      ref={dialog}
      $isClosing={isClosing}
      aria-label={request.title}
      onCancel={(event) => {
        event.preventDefault();
        settle(null);
      }}
    >
      <Backdrop data-testid="actionsheet-backdrop" onClick={() => settle(null)} />
      <Sheet>
        {request.actions.map((action) => (
          <Choice key={action.title} type="button" onClick={() => settle(run(action))}>
            {action.title}
          </Choice>
        ))}
        <Choice type="button" onClick={() => settle(null)}>
          {texts.get('cancel')}
        </Choice>
      </Sheet>
    </Layer>
  );
}

const Layer = styled.dialog<{ $isClosing: boolean }>`
  position: fixed;
  inset: 0;
  width: 100%;
  max-width: none;
  height: 100%;
  max-height: none;
  margin: 0;
  padding: 0;
  border: 0;
  background: none;
  opacity: ${({ $isClosing }) => ($isClosing ? 0 : 1)};
  transition: opacity ${FADE_TIME}ms;

  &::backdrop {
    background: none;
  }

  @starting-style {
    opacity: 0;
  }
`;

const Backdrop = styled.div`
  position: absolute;
  inset: 0;
  background: rgb(0 0 0 / 30%);
`;

const Sheet = styled.div`
  position: absolute;
  inset: auto 0 0;
  max-height: 100%;
  overflow: auto;
  padding-bottom: env(safe-area-inset-bottom, 0px);
  background: #fff;
`;

const Choice = styled.button`
  display: block;
  width: 100%;
  min-height: 48px;
  padding: 12px 16px;
  border: 0;
  background: none;
  color: #171719;
  font: inherit;
  font-size: 16px;
  text-align: center;
  cursor: pointer;

  &:hover {
    background: #f3f3f4;
  }

  &:focus-visible {
    outline: 2px solid currentColor;
    outline-offset: -2px;
  }

  & + & {
    border-top: 1px solid #e2e2e4;
  }
`;

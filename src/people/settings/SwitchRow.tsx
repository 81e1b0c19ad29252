import { type ReactNode, useState } from 'react';
import { App } from '@/core/app';
import { defaultOnError } from '@/core/ui/forms';
import { Spinner } from '@/design/shared/controls/Spinner';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import { cx } from '@/design/system';

interface Props {
  title: string;
  /** What is saved; unknown while it is loading. */
  status?: boolean;
  save: (status: boolean) => Promise<unknown>;
  className?: string;
  children?: ReactNode;
}

/**
 * A setting that is on or off. Each change is saved at once; until then the switch waits, and after a failure it
 * stands as before.
 */
export function SwitchRow({ title, status, save, className, children }: Props) {
  const [wanted, setWanted] = useState<boolean>();
  const change = async (isOn: boolean) => {
    setWanted(isOn);
    try {
      await save(isOn);
    } catch (error) {
      defaultOnError(error);
    } finally {
      setWanted(undefined);
    }
  };
  return (
    <div
      className={cx('item with-switch toggle-push', App.isTouchDevice && 'clickable', className)}
      data-toggle-type="push"
    >
      <span className="item-title">{title}</span>
      {status === undefined ? (
        <Spinner />
      ) : (
        <SwitchToggle
          label={title}
          status={wanted ?? status}
          disabled={wanted !== undefined}
          touchActiveState
          updateViaProps
          onToggle={(isOn) => void change(isOn)}
        />
      )}
      {children}
    </div>
  );
}

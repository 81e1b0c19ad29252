import { type ReactNode, useState } from 'react';
import { App } from '@/core/app';
import { defaultOnError } from '@/core/ui/forms';
import { Spinner } from '@/design/shared/controls/Spinner';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import { cx } from '@/design/system';

interface Props {
  title: string;
  /** To those who only hear it, where the title says less. */
  label?: string;
  /** By this name style sheets know the row. */
  kind?: string;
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
export function SwitchRow(props: Props) {
  const { title, label = title, kind = 'push', status, save, className, children } = props;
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
      className={cx(`item with-switch toggle-${kind}`, App.isTouchDevice && 'clickable', className)}
      data-toggle-type={kind}
    >
      <span className="item-title">{title}</span>
      {status === undefined ? (
        <Spinner />
      ) : (
        <SwitchToggle
          label={label}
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

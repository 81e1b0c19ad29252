import {
  createContext,
  type FormEvent,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import {
  type DefaultValues,
  type FieldValues,
  FormProvider,
  type UseFormReturn,
  useForm,
} from 'react-hook-form';
import type { DefaultTheme } from 'styled-components';
import { useTexts } from '@/core/adapters';
import type { EnhancedTheme } from '@/core/ui/theme';
import { useModalTitleId } from '@/design/shared/controls/ModalContainer';
import { AppThemeScope, useCurrentAppTheme } from '@/design/shared/theme';
import {
  BaseActionButton,
  BaseConfigFooter,
  BaseConfigSection,
  BaseConfigTitle,
  BaseConfigWrapper,
  BaseSectionTitle,
} from './frame';
import { type FieldRules, resolverOf } from './rules';

/** The state of a form. A field complains once it was left, and every field after the form was sent. */
export function useConfigForm<Values extends FieldValues>(values: Values, rules: FieldRules<Values>) {
  const form = useForm<Values>({
    defaultValues: values as DefaultValues<Values>,
    resolver: resolverOf(rules),
    mode: 'onTouched',
    shouldFocusError: false,
  });
  const { isSubmitted } = form.formState;
  const { trigger, subscribe } = form;
  // One field may decide whether another one is needed.
  useEffect(
    () =>
      isSubmitted ? subscribe({ formState: { values: true }, callback: () => void trigger() }) : undefined,
    [isSubmitted, subscribe, trigger],
  );
  return form;
}

export interface ConfigFormProps<Values extends FieldValues> {
  title: string;
  /** Of the widget; the classes of the form begin with it. */
  name?: string;
  width?: number;
  form: UseFormReturn<Values>;
  /** Checks fields whose values stand outside the form's own. */
  validate?: () => boolean;
  /**
   * Called once: the dialog around the form closes, and takes a second press meanwhile. Who changes something and
   * takes it back has filled in the form all the same.
   */
  onSubmit: (values: Values, former: Values, isFilledIn: boolean) => void;
  onCancel: () => void;
  /** Sections. */
  children?: ReactNode;
}

/** The frame of every form that configures a widget. */
export function ConfigForm<Values extends FieldValues>(props: ConfigFormProps<Values>) {
  const { title, name, width, form, validate, onSubmit, onCancel, children } = props;
  const { submitCount, isSubmitting, defaultValues } = form.formState;
  const element = useRef<HTMLFormElement>(null);
  const titleId = useModalTitleId();
  /** The values were handed over, or are not wanted. */
  const isOver = useRef(false);
  const [work] = useState(() => new Set<Promise<unknown>>());
  const [isWaiting, setWaiting] = useState(false);
  const rootClass = name ? `ui-commons__${name}-widget-config` : '';
  const { subscribe, getValues } = form;
  const markFilledIn = useCallback(() => {
    if (element.current) element.current.dataset.filledIn = '';
  }, []);
  // Lists, pictures and colours change without a word from the browser.
  useEffect(() => {
    const start = filledIn(getValues());
    const callback = () => {
      if (filledIn(getValues()) !== start) markFilledIn();
    };
    return subscribe({ formState: { values: true }, callback });
  }, [subscribe, getValues, markFilledIn]);
  useEffect(() => {
    if (submitCount === 0) return;
    const fault =
      element.current?.querySelector<HTMLElement>('[aria-invalid="true"]') ??
      // Some fields have several parts, and only their message tells. Fields for files stand hidden behind a button.
      element.current?.querySelector<HTMLElement>(
        ':has(> [role="alert"]) :is(input:not([type="file"]), button):enabled',
      );
    if (fault) fault.focus();
    // Some messages stand where there is nothing to type.
    else element.current?.querySelector('[role="alert"]')?.scrollIntoView({ block: 'center' });
  }, [submitCount]);

  const send = form.handleSubmit((values) => {
    if (isOver.current || validate?.() === false) return;
    isOver.current = true;
    onSubmit(values, defaultValues as Values, element.current?.dataset.filledIn !== undefined);
  });
  const cancel = () => {
    isOver.current = true;
    onCancel();
  };
  const submit = async (event: FormEvent) => {
    event.preventDefault();
    // Forms in the dialogs of this one report here, too.
    if (event.target !== event.currentTarget || isWaiting) return;
    setWaiting(true);
    const hasArrived = await endOf(work);
    setWaiting(false);
    // Its dialog may have been closed meanwhile.
    if (hasArrived && element.current && !element.current.closest('[inert]')) await send();
  };
  return (
    <FormProvider {...form}>
      <FormSurroundings value={{ rootClass, work, markFilledIn }}>
        <BaseConfigWrapper className={rootClass && `${rootClass} ${rootClass}__wrapper`} style={{ width }}>
          <BaseConfigTitle id={titleId} className={rootClass && `${rootClass}__config-title`}>
            {title}
          </BaseConfigTitle>
          <form ref={element} noValidate onInput={markFilledIn} onSubmit={(event) => void submit(event)}>
            {children}
            <ConfigFormFooter onCancel={cancel} isSubmitting={isSubmitting || isWaiting} />
          </form>
        </BaseConfigWrapper>
      </FormSurroundings>
    </FormProvider>
  );
}

/** What a form says. A field that shows turns a value that was not there into an empty one. */
export const filledIn = (values: object): string =>
  JSON.stringify(values, (_name, value) => (value === '' || value === false ? undefined : value));

/** Whether all of it has come to something; what has failed says so itself. */
async function endOf(work: Set<Promise<unknown>>): Promise<boolean> {
  let hasArrived = true;
  while (work.size > 0) {
    const ends = await Promise.allSettled(work);
    hasArrived &&= ends.every(({ status }) => status === 'fulfilled');
  }
  return hasArrived;
}

const FormSurroundings = createContext({
  rootClass: '',
  work: new Set<Promise<unknown>>(),
  markFilledIn: () => {},
});

/** Has the form wait with its values until something has ended, such as an upload; it stays when that fails. */
export function useFormWork(): (work: Promise<unknown>) => void {
  const { work, markFilledIn } = useContext(FormSurroundings);
  return (added) => {
    markFilledIn();
    const end = () => work.delete(added);
    work.add(added);
    added.then(end, end);
  };
}

interface ConfigSectionProps {
  title: ReactNode;
  children: ReactNode;
}

/** Rows under a heading. */
export function ConfigSection({ title, children }: ConfigSectionProps) {
  const { rootClass } = useContext(FormSurroundings);
  const titleId = useId();
  return (
    <BaseConfigSection role="group" aria-labelledby={titleId}>
      <BaseSectionTitle id={titleId} className={rootClass && `${rootClass}__section-title`}>
        {title}
      </BaseSectionTitle>
      {children}
    </BaseConfigSection>
  );
}

interface ConfigFormFooterProps {
  onCancel: () => void;
  isSubmitting: boolean;
}

function ConfigFormFooter({ onCancel, isSubmitting }: ConfigFormFooterProps) {
  const texts = useTexts();
  return (
    <BaseConfigFooter>
      {/* Who leaves the form needs no complaint from the field that is left. */}
      <BaseActionButton type="button" onMouseDown={(event) => event.preventDefault()} onClick={onCancel}>
        {texts.get('widgets.config.common.cancel-button')}
      </BaseActionButton>
      {/* It keeps the focus: Escape would find nobody else. */}
      <BaseActionButton type="submit" $primary aria-disabled={isSubmitting} aria-busy={isSubmitting}>
        {texts.get('widgets.config.common.ok-button')}
      </BaseActionButton>
    </BaseConfigFooter>
  );
}

/** Lays the colours of the edited place over the page's theme. */
export function ConfigThemeProvider({ theme, children }: { theme: EnhancedTheme; children: ReactNode }) {
  return (
    <AppThemeScope theme={{ ...useCurrentAppTheme(), ...theme } as DefaultTheme}>{children}</AppThemeScope>
  );
}

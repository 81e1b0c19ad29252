import { type ReactNode, useEffect, useRef } from 'react';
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
import { AppThemeScope, useCurrentAppTheme } from '@/design/shared/theme';
import { BaseActionButton, BaseConfigFooter, BaseConfigTitle, BaseConfigWrapper } from './frame';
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

interface ConfigFormProps<Values extends FieldValues> {
  title: string;
  form: UseFormReturn<Values>;
  onSubmit: (values: Values) => void;
  onCancel: () => void;
  /** Sections. */
  children: ReactNode;
}

/** The frame of every form that configures a widget. */
export function ConfigForm<Values extends FieldValues>(props: ConfigFormProps<Values>) {
  const { title, form, onSubmit, onCancel, children } = props;
  const { submitCount, isSubmitting } = form.formState;
  const element = useRef<HTMLFormElement>(null);
  useEffect(() => {
    if (submitCount > 0) element.current?.querySelector<HTMLElement>('[aria-invalid="true"]')?.focus();
  }, [submitCount]);
  return (
    <FormProvider {...form}>
      <BaseConfigWrapper>
        <BaseConfigTitle>{title}</BaseConfigTitle>
        <form ref={element} noValidate onSubmit={form.handleSubmit(onSubmit)}>
          {children}
          <ConfigFormFooter onCancel={onCancel} isSubmitting={isSubmitting} />
        </form>
      </BaseConfigWrapper>
    </FormProvider>
  );
}

interface ConfigFormFooterProps {
  onCancel: () => void;
  isSubmitting?: boolean;
}

function ConfigFormFooter({ onCancel, isSubmitting }: ConfigFormFooterProps) {
  const texts = useTexts();
  return (
    <BaseConfigFooter>
      <BaseActionButton type="button" onClick={onCancel}>
        {texts.get('widgets.config.common.cancel-button')}
      </BaseActionButton>
      <BaseActionButton type="submit" $primary disabled={isSubmitting}>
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

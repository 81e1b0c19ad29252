/*
 * Lets somebody choose a plugin type, then one installation of it, and then set the room it gets.
 * The whole form is watched, and its values decide which rows exist: the installation row needs a
 * type, and the size and behaviour rows need a type that has a frame. The rules repeat these
 * conditions for validation. Both selects keep whole option objects in the form, so labels and
 * conditions can be read from the chosen type without looking it up again.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useController, useFormContext } from 'react-hook-form';
import Select, { type StylesConfig } from 'react-select';
import { useTexts } from '@/core/adapters';
import { PagedSelect } from '@/design/shared/controls/PagedSelect';
import {
  renderOptionLabel,
  selectComponentOverrides,
  tallSelectStyles,
} from '@/design/shared/controls/selectStyles';
import { selectTexts } from '@/design/shared/controls/selectTexts';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { CheckboxField, FormErrorMessage, UnitInputField, useSelectAttributes } from '../fields';
import { FieldComponentWrapper } from '../frame';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';
import {
  type InstallationOption,
  installationLoader,
  type PluginSource,
  type PluginTypeOption,
  pluginTypesQuery,
} from './pluginSource';

export interface PluginForm extends CommonConfig, PluginSource {
  /** In pixels, as on phones. */
  height: number;
  heightMobile: number;
  enableInteraction: boolean;
  enableScrolling: boolean;
}

const TEXTS = 'widgets.config.plugin';
/**
 * Both selections start as null, not undefined, because the rule for the installation compares the
 * type with null strictly.
 */
const DEFAULTS = {
  pluginType: null,
  installationId: null,
  height: 400,
  heightMobile: 400,
  enableInteraction: true,
  enableScrolling: true,
};

/** Surveys are as high as they need to be. */
const hasFrame = ({ pluginType }: PluginSource): boolean => pluginType?.value !== 'surveys';

/**
 * The conditions mirror those in the markup below. If one side changes, the other has to follow,
 * or a rule would apply to a field that is not on the screen.
 */
const RULES: FieldRules<PluginForm> = {
  pluginType: { label: `${TEXTS}.plugin.label` },
  installationId: {
    // Names the field after the chosen type. Before there is one the label is empty, but then the
    // rule does not apply either.
    label: ({ pluginType }) => pluginType?.singularLabel ?? '',
    applies: ({ pluginType }) => pluginType !== null,
  },
  height: {
    label: `${TEXTS}.height.label`,
    // Needs both the web visibility and a frame: for the type 'surveys' this is false whatever the
    // visibility. With no type chosen yet hasFrame is true, so the height already counts.
    applies: (values) => values.webVisibility && hasFrame(values),
  },
  heightMobile: {
    label: `${TEXTS}.height-mobile.label`,
    applies: (values) => values.mobileVisibility && hasFrame(values),
  },
};

/** Configures a plugin inside a text: which one, and how much room it has. */
export function PluginWidgetConfig(props: WidgetConfigProps<PluginForm>) {
  const texts = useTexts();
  const form = useWidgetForm<PluginForm>({ ...DEFAULTS, ...props.initialValues }, RULES);
  // Watches all values, as the type, both visibilities and the interaction checkbox each decide
  // what is drawn.
  const values = form.watch();
  const { pluginType, enableInteraction } = values;
  const { setValue } = form;
  // Disabling the checkbox alone would leave true in the form, so the value itself is switched
  // off. The effect also runs after the first render, which corrects stored values that have
  // scrolling without interaction. Switching interaction on again does not bring scrolling back.
  useEffect(() => {
    if (!enableInteraction) setValue('enableScrolling', false);
  }, [enableInteraction, setValue]);
  const hint = (name: string) => ({
    content: texts.get(`${TEXTS}.${name}.hint`),
    ariaLabel: texts.get(`${TEXTS}.${name}.hint.aria-label`),
  });
  const label = (name: string) => texts.get(`${TEXTS}.${name}.label`);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="plugin" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.settings-heading`)}>
        <ConfigInputOption label={label('plugin')}>
          <PluginTypeField />
        </ConfigInputOption>
        {pluginType && (
          <ConfigInputOption label={pluginType.singularLabel || label('installation')}>
            <InstallationField key={pluginType.value} pluginType={pluginType} />
          </ConfigInputOption>
        )}
        {hasFrame(values) && (
          <>
            {values.webVisibility && (
              <ConfigInputOption label={label('height')}>
                <UnitInputField name="height" unitName="px" min={0} placeholder={label('height')} />
              </ConfigInputOption>
            )}
            {values.mobileVisibility && (
              <ConfigInputOption label={label('height-mobile')}>
                <UnitInputField
                  name="heightMobile"
                  unitName="px"
                  min={0}
                  placeholder={label('height-mobile')}
                />
              </ConfigInputOption>
            )}
            <ConfigInputOption label={label('enable-interaction')} hint={hint('enable-interaction')}>
              <CheckboxField name="enableInteraction" />
            </ConfigInputOption>
            <ConfigInputOption
              label={label('enable-scrolling')}
              hint={hint('enable-scrolling')}
              disabled={!enableInteraction}
            >
              <CheckboxField name="enableScrolling" disabled={!enableInteraction} />
            </ConfigInputOption>
          </>
        )}
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * Loads the types through the shared query. After a failure, opening the menu starts another
 * attempt, and the empty menu says that loading failed instead of that there are no plugins.
 */
function PluginTypeField() {
  const texts = useTexts();
  const { setValue, clearErrors } = useFormContext<PluginForm>();
  const { field } = useController<PluginForm, 'pluginType'>({ name: 'pluginType' });
  const { data, isFetching, isError, refetch } = useQuery(pluginTypesQuery);
  return (
    <FieldComponentWrapper>
      <Select<PluginTypeOption>
        {...selectTexts(texts)}
        {...useSelectAttributes('pluginType')}
        options={data}
        isLoading={isFetching}
        value={field.value}
        onChange={(option) => {
          // An installation belongs to one type, so a different type drops it along with its error
          // message. Picking the current type again leaves it alone: 'surveys' after 'surveys'
          // compares equal. The optional chaining covers null on both sides, for a first choice
          // and for a cleared one.
          if (option?.value !== field.value?.value) {
            setValue('installationId', null);
            clearErrors('installationId');
          }
          field.onChange(option);
        }}
        onBlur={field.onBlur}
        onMenuOpen={() => isError && void refetch()}
        noOptionsMessage={() => texts.get(`${TEXTS}.${isError ? 'not-loaded' : 'no-plugins'}`)}
        placeholder={texts.get(`${TEXTS}.select-plugin.placeholder`)}
        components={selectComponentOverrides as object}
        styles={TYPE_STYLES as unknown as StylesConfig<PluginTypeOption, false>}
      />
      <FormErrorMessage name="pluginType" />
    </FieldComponentWrapper>
  );
}

/**
 * The parent passes the type's value as the key, so another type mounts a new field, and options
 * loaded for the previous type are not carried over. The loader is bound to that same value.
 */
function InstallationField({ pluginType }: { pluginType: PluginTypeOption }) {
  const texts = useTexts();
  const { field } = useController<PluginForm, 'installationId'>({ name: 'installationId' });
  return (
    <FieldComponentWrapper>
      <PagedSelect<InstallationOption, false, { offset: number }>
        {...useSelectAttributes('installationId')}
        loadOptions={installationLoader(pluginType.value)}
        value={field.value}
        onChange={field.onChange}
        onBlur={field.onBlur}
        placeholder={texts.get(`${TEXTS}.select-value.placeholder`, pluginType.singularLabel)}
        formatOptionLabel={renderOptionLabel}
        styles={tallSelectStyles as unknown as StylesConfig<InstallationOption, false>}
      />
      <FormErrorMessage name="installationId" />
    </FieldComponentWrapper>
  );
}

/** What went wrong takes more than a line. */
const TYPE_STYLES = {
  ...tallSelectStyles,
  // Stands after the spread, so it wins over an entry of the same name in the shared styles. The
  // constant may follow the components that use it, because they read it only when they render.
  noOptionsMessage: (base) => ({ ...base, whiteSpace: 'normal' }),
} satisfies StylesConfig;

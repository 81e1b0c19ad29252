/*
 * Renders the settings that widgets have in common (title, devices, groups) and supplies their
 * defaults. The fields read and write the surrounding react-hook-form form, while uiSchema decides
 * which rows appear and how they are worded. Group visibility consists of a list and a type that
 * must agree: withCommonConfigDefaults derives the type from the list, and GroupVisibilityFields
 * empties the list once the type is ALL.
 */
import type { UiSchema } from '@rjsf/utils';
import { useEffect } from 'react';
import { useFormContext, useFormState, useWatch } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { colors } from '@/design/shared/theme';
import { DesktopIcon, MobileIcon, TabletIcon } from '@/design/system';
import { GroupVisibilityType } from '@/editor/audience/visibilityConfigUtils';
import { ConfigSection } from './ConfigForm';
import { type ConfigHintProps, ConfigInputOption, FieldGroup } from './ConfigInputOption';
import { RadioField, TextInputField, ToggleSwitch } from './fields';
import { focusRing } from './frame';
import { GroupSelectField } from './GroupSelectField';
import type { CommonConfig, GroupChoice } from './WidgetForm';

const TEXTS = 'widgets.config.common';
const { ALL, SELECTED } = GroupVisibilityType;

/**
 * A key that is present beats its default, even if it holds undefined, so groupVisibility has to
 * be an array or be left out. The type is computed last and replaces one that was passed in: an
 * empty list gives ALL, a list of one group gives SELECTED.
 */
export function withCommonConfigDefaults<Values extends Partial<CommonConfig>>(values: Values) {
  const all = { webVisibility: true, mobileVisibility: true, groupVisibility: [], ...values };
  return { ...all, groupVisibilityType: all.groupVisibility.length > 0 ? SELECTED : ALL };
}

interface GeneralConfigSectionProps extends GroupChoice {
  /** Widgets of tenants may hide, name or explain the fields, by attribute. */
  uiSchema?: UiSchema;
}

/** The first section of every form. */
export function GeneralConfigSection({ isAdmin, loadGroups, uiSchema = {} }: GeneralConfigSectionProps) {
  const texts = useTexts();
  // Changes only the icons and the text of the first toggle; the field behind it is webVisibility
  // either way.
  const hasTablets = FlagMgr.has('NATIVE_EXPAND_DESKTOP_VISIBILITY_TO_TABLET');
  const groupHint = texts.get(`${TEXTS}.search.tooltip`);
  // An attribute without an entry is shown. Hiding leaves out the row and does not touch the value
  // in the form.
  const isShown = (attribute: string) => uiSchema[attribute]?.['ui:widget'] !== 'hidden';
  // The two fallbacks differ on empty strings. An empty 'ui:title' is kept, and ConfigInputOption
  // then renders neither label nor hint; an empty 'ui:help' gives way to the default hint.
  const row = (attribute: string, label: string, hint?: ConfigHintProps) => {
    const { 'ui:title': title, 'ui:help': help } = uiSchema[attribute] ?? {};
    return { label: title ?? label, hint: help ? { content: help, ariaLabel: help } : hint };
  };
  return (
    <ConfigSection title={texts.get(`${TEXTS}.general`)}>
      {isShown('widget-title') && (
        <ConfigInputOption {...row('widget-title', texts.get(`${TEXTS}.title`))}>
          <TextInputField name="widgetTitle" autoComplete="off" />
        </ConfigInputOption>
      )}
      {isShown('device-visibility') && (
        <ConfigInputOption
          {...row('device-visibility', texts.get(`${TEXTS}.device-visibility`), {
            content: texts.get(`${TEXTS}.device-visibility.label`),
            ariaLabel: texts.get(`${TEXTS}.device-visibility.aria-label`),
          })}
        >
          <FieldGroup>
            <DeviceCheckboxWrapper>
              {/* Some companies have the app alone. */}
              {!FlagMgr.has('TOLVANE_APP_ONLY_PACKAGING') && (
                <DeviceCheckboxField
                  name="webVisibility"
                  device={hasTablets ? 'desktopAndTablet' : 'desktop'}
                />
              )}
              <DeviceCheckboxField name="mobileVisibility" device="mobile" />
            </DeviceCheckboxWrapper>
          </FieldGroup>
        </ConfigInputOption>
      )}
      {isAdmin && isShown('group-visibility-type') && (
        <ConfigInputOption
          {...row('group-visibility-type', texts.get(`${TEXTS}.group-visibility`), {
            content: groupHint,
            ariaLabel: groupHint,
          })}
        >
          <GroupVisibilityFields loadGroups={loadGroups} />
        </ConfigInputOption>
      )}
    </ConfigSection>
  );
}

/**
 * The keys also end the text key in DeviceCheckboxField: "mobile" reads
 * widgets.config.common.device-visibility.mobile.
 */
const DEVICE_ICONS = {
  desktop: <DesktopIcon />,
  desktopAndTablet: (
    <>
      <DesktopIcon />
      <TabletIcon />
    </>
  ),
  mobile: <MobileIcon />,
};

/**
 * The toggle shows icons alone, so its text serves twice: as the title on hover and as the
 * accessible name of the input.
 */
function DeviceCheckboxField({ name, device }: { name: string; device: keyof typeof DEVICE_ICONS }) {
  const { register } = useFormContext();
  const text = useTexts().get(`${TEXTS}.device-visibility.${device}`);
  return (
    <DeviceToggle title={text}>
      <ToggleSwitch aria-label={text} {...register(name)} />
      {DEVICE_ICONS[device]}
    </DeviceToggle>
  );
}

function GroupVisibilityFields({ loadGroups }: Pick<GroupChoice, 'loadGroups'>) {
  const texts = useTexts();
  const { setValue } = useFormContext<CommonConfig>();
  // The check below uses the values the form started with, not the current ones, so edits cannot
  // make the notice come or go.
  const { defaultValues } = useFormState<CommonConfig>();
  const type = useWatch<CommonConfig, 'groupVisibilityType'>({ name: 'groupVisibilityType' });
  // Clears groups chosen earlier, so that no restriction stays behind when the type says ALL.
  // Going from SELECTED to ALL and back therefore starts with an empty list. The effect stands
  // before the early return because hooks must run in the same order on each render.
  useEffect(() => {
    if (type === ALL) setValue('groupVisibility', []);
  }, [type, setValue]);

  // Who cannot see a group must not lift the restriction to it unknowingly.
  const unknown = defaultValues?.groupVisibility?.filter((group) => group?.notAccessible) ?? [];
  // One such group is enough: with three groups of which one is not accessible, the notice
  // replaces the radio buttons and the select, and the list stays as it is. If at least one of
  // them is marked isNotLoaded, the notice speaks of loading rather than of rights.
  if (unknown.length > 0) {
    return (
      <FixedGroups>
        {unknown.some((group) => group?.isNotLoaded)
          ? texts.get(`${TEXTS}.group-visibility.not-loaded`)
          : texts.get(`${TEXTS}.group-visibility.insufficient-rights`)}
      </FixedGroups>
    );
  }
  return (
    <FieldGroup>
      {[ALL, SELECTED].map((value) => (
        <RadioField
          key={value}
          name="groupVisibilityType"
          value={value}
          label={texts.get(`${TEXTS}.group-visibility.type.${value}`)}
        />
      ))}
      {type === SELECTED && <GroupSelectField name="groupVisibility" loadOptions={loadGroups} />}
    </FieldGroup>
  );
}

const DeviceCheckboxWrapper = styled.div`
  display: flex;
  gap: 8px;
  margin-top: -2px;
`;

/**
 * The checkbox is stretched over the whole box and made transparent instead of being removed, so
 * it still takes clicks and keyboard focus. The :has() rules carry its state to the box, and
 * position: relative keeps it within this box. Empty theme colours fall back to the shared
 * palette.
 */
const DeviceToggle = styled.label`
  position: relative;
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  box-sizing: border-box;
  min-width: 40px;
  height: 40px;
  padding-inline: 8px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 4px;
  color: ${colors.textSecondary};
  font-size: 22px;
  cursor: pointer;

  &:has(:checked) {
    border-color: ${({ theme }) => theme.bgColorDarkened2 || colors.blue};
    background: ${({ theme }) => theme.bgColor || colors.blue};
    color: ${({ theme }) => theme.textColor || colors.textLight};
  }

  &:has(:focus-visible) {
    ${focusRing}
  }

  input {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
    opacity: 0;
  }
`;

const FixedGroups = styled.p`
  margin: 14px 0 0;
  font-size: 14px;
  line-height: 140%;
`;

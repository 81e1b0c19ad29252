/*
 * Edits where a new post goes, the prompt that invites it, and how the widget sits on a phone. The
 * source fields and their rules are shared with other news widgets and are spread into this form.
 * Visibility on phones governs the position twice, once for showing the tiles and once for
 * checking the answer. The tiles are real radio inputs, hidden from sight, whose state is drawn by
 * the styles at the end.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { CheckCircleAltIcon } from '@/design/system';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption, FieldGroup } from '../ConfigInputOption';
import { FormErrorMessage, RadioField, TextInputField } from '../fields';
import { accent, focusRing } from '../frame';
import { NewsSourceField } from '../NewsSourceField';
import { type NewsSource, NO_SOURCE, type SourceLoaders, sourceRules } from '../newsSource';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

/** On phones it stands where it was put, or floats over the page as a button. */
export type CreatePostWidgetType = 'field' | 'fab';

export interface CreatePostForm extends CommonConfig, NewsSource {
  type?: CreatePostWidgetType;
  promptText?: string;
}

const TEXTS = 'widgets.config.create-post';
const POSITION = 'widgets.config.create-post.position-on-mobile';
/**
 * The position is checked under the same condition that shows its tiles. Were it checked while
 * they are hidden, its message would have no place to appear and saving could fail without a
 * visible reason.
 */
const RULES: FieldRules<CreatePostForm> = {
  ...sourceRules,
  type: { label: `${POSITION}.label`, applies: ({ mobileVisibility }) => mobileVisibility },
};

/** Configures the place from which somebody begins a post. */
export function CreatePostWidgetConfig(props: WidgetConfigProps<CreatePostForm> & SourceLoaders) {
  const texts = useTexts();
  const form = useWidgetForm<CreatePostForm>({ ...NO_SOURCE, ...props.initialValues }, RULES);
  // Builds the label and the hint of a row from one name: 'post-to' reads post-to.label,
  // post-to.tooltip and post-to.tooltip-aria under TEXTS. A row added through it needs all three
  // texts.
  const row = (name: string) => ({
    label: texts.get(`${TEXTS}.${name}.label`),
    hint: {
      content: texts.get(`${TEXTS}.${name}.tooltip`),
      ariaLabel: texts.get(`${TEXTS}.${name}.tooltip-aria`),
    },
  });
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="create-post" width={640} form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.settings`)}>
        <ConfigInputOption {...row('post-to')}>
          <NewsSourceField {...props} />
        </ConfigInputOption>
        {form.watch('mobileVisibility') && (
          <ConfigInputOption wrapContent {...row('position-on-mobile')}>
            <FieldGroup>
              <Tiles>
                <RadioButtonTile
                  name="type"
                  value="field"
                  title={texts.get(`${POSITION}.anchored`)}
                  icon={<path d="M24 34h32v10H24z" />}
                />
                <RadioButtonTile
                  name="type"
                  value="fab"
                  title={texts.get(`${POSITION}.overlay`)}
                  icon={<circle cx="52" cy="58" r="6" />}
                />
              </Tiles>
              <FormErrorMessage name="type" />
            </FieldGroup>
          </ConfigInputOption>
        )}
        <ConfigInputOption {...row('prompt-text')}>
          <TextInputField name="promptText" type="text" />
        </ConfigInputOption>
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * The icon is drawn inside a filled group of an SVG, so it must be SVG shapes and not HTML. The
 * phone's outline runs from 18 to 62 across; the floating button, a circle at 52 with radius 6,
 * covers 46 to 58 and so stays within it.
 */
interface RadioButtonTileProps {
  name: string;
  value: string;
  title: string;
  /** What lies on the page of a phone, 80 units wide and high. */
  icon: ReactNode;
}

/**
 * The check mark has to remain the last element of the label, because the styles of Tile find it
 * by that position to place it and to hide it.
 */
const RadioButtonTile = ({ name, value, title, icon }: RadioButtonTileProps) => (
  <Tile>
    <RadioField
      name={name}
      value={value}
      label={
        <>
          <svg
            aria-hidden="true"
            width="80"
            height="80"
            viewBox="0 0 80 80"
            fill="none"
            stroke="currentColor"
          >
            <path d="M18 76V10a6 6 0 0 1 6-6h32a6 6 0 0 1 6 6v66M24 16h20M24 22h32M24 28h26" />
            <g fill="currentColor">{icon}</g>
          </svg>
          {title}
          <CheckCircleAltIcon />
        </>
      }
    />
  </Tile>
);

const Tiles = styled.div`
  display: flex;
  gap: 12px;
`;

/**
 * The input is made transparent rather than removed with display: none, which would take it out of
 * the tab order. Its checked and focused states are therefore shown on the surrounding label
 * through :has, and the mark in the corner is hidden while its input is not checked.
 */
const Tile = styled.div`
  flex: 1;

  label {
    position: relative;
    flex-direction: column;
    justify-content: center;
    height: 100%;
    box-sizing: border-box;
    padding: 12px;
    border: 1px solid ${colors.borderSolid};
    border-radius: 6px;
    text-align: center;
  }

  label:has(:checked) {
    border-color: ${accent};
    box-shadow: 0 0 0 1px ${accent};
  }

  label:has(:focus-visible) {
    ${focusRing}
  }

  input {
    position: absolute;
    opacity: 0;
  }

  label > :last-child {
    position: absolute;
    inset-block-start: 8px;
    inset-inline-end: 8px;
    color: ${accent};
    font-size: 18px;
  }

  input:not(:checked) ~ :last-child {
    display: none;
  }
`;

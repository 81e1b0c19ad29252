import { createContext, type HTMLAttributes, type ReactNode, useContext, useId } from 'react';
import styled from 'styled-components';
import { colors } from '@/design/shared/theme';
import { HelpIcon, Tooltip } from '@/design/system';
import { focusRing } from './frame';

interface ConfigInputOptionProps {
  /** Without one the content takes the whole row. */
  label?: string;
  hint?: ConfigHintProps;
  /** Puts the content below the label. */
  wrapContent?: boolean;
  disabled?: boolean;
  /** The id of a field that has one already. */
  fieldId?: string;
  children: ReactNode;
}

const OptionIds = createContext({ labelId: '', fieldId: '' });

/** The id by which the row's label finds its field. */
export const useOptionFieldId = () => useContext(OptionIds).fieldId;

/** One labelled row of a form. */
export function ConfigInputOption(props: ConfigInputOptionProps) {
  const { label, hint, wrapContent, disabled, children } = props;
  const labelId = useId();
  const ownId = useId();
  const fieldId = props.fieldId ?? ownId;
  return (
    <OptionRow className="ui-commons__config-input__row" $wraps={wrapContent}>
      {label && (
        <OptionLabel className="ui-commons__config-input__label" $isDisabled={disabled}>
          <label id={labelId} htmlFor={fieldId}>
            {label}
          </label>
          {label.trim() && ':'}
          {hint && <ConfigHint {...hint} />}
        </OptionLabel>
      )}
      <OptionContent className="ui-commons__config-input__content" $wraps={wrapContent}>
        <OptionIds value={{ labelId, fieldId }}>{children}</OptionIds>
      </OptionContent>
    </OptionRow>
  );
}

export interface ConfigHintProps {
  content: string;
  ariaLabel: string;
}

/** A sign behind a name, which explains it. */
export const ConfigHint = ({ content, ariaLabel }: ConfigHintProps) => (
  <Tooltip content={content} className="ui-commons-tooltip">
    <HintButton type="button" className="ui-commons__config-input__hint" aria-label={ariaLabel}>
      <HelpIcon />
    </HintButton>
  </Tooltip>
);

/** Several fields of one row, which its label names together. */
export function FieldGroup(attributes: HTMLAttributes<HTMLDivElement>) {
  return <GroupBox role="group" aria-labelledby={useContext(OptionIds).labelId} {...attributes} />;
}

const OptionRow = styled.div<{ $wraps?: boolean }>`
  display: flex;
  flex-wrap: ${({ $wraps }) => ($wraps ? 'wrap' : 'nowrap')};
  min-height: 40px;
  margin-bottom: 20px;

  @media (max-width: 600px) {
    flex-wrap: wrap;
  }
`;

const OptionLabel = styled.div<{ $isDisabled?: boolean }>`
  flex: 0 0 190px;
  box-sizing: border-box;
  color: ${({ $isDisabled }) => ($isDisabled ? colors.textTertiary : 'inherit')};
  padding-block: 14px;
  padding-inline-end: 12px;

  @media (max-width: 600px) {
    flex-basis: 100%;
    padding-block: 0 8px;
  }
`;

const HintButton = styled.button`
  margin-inline-start: 6px;
  padding: 0;
  border: 0;
  border-radius: 50%;
  background: none;
  color: ${colors.textTertiary};
  font-size: 16px;
  line-height: 0;
  vertical-align: -2px;
  cursor: help;

  &:focus-visible {
    ${focusRing}
  }
`;

const OptionContent = styled.div<{ $wraps?: boolean }>`
  flex: 1 1 ${({ $wraps }) => ($wraps ? '100%' : '260px')};
  min-width: 0;
  min-height: 48px;
`;

const GroupBox = styled.div`
  padding-top: 6px;
`;

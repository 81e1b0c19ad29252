/*
 * Shows the dialog in which the id and the text of an anchor are written, together with the link
 * that results. One form object holds both values, and each change sends them through `findFault`,
 * whose faults appear at the fields and switch off the copy button. The link is not a value of the
 * form but is built from the watched id on each render. Which ids are taken comes in through the
 * props; the form looks up nothing in the page itself.
 */
import { useLayoutEffect, useRef } from 'react';
import { useForm } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { CopyIcon, IconGhostButton, LinkIcon } from '@/design/system';
import { ConfigForm } from '@/editor/widget-config/ConfigForm';
import { ConfigInputOption } from '@/editor/widget-config/ConfigInputOption';
import { FormErrorMessage, TextInputField, useFieldAttributes } from '@/editor/widget-config/fields';
import { BaseInput, FieldComponentWrapper } from '@/editor/widget-config/frame';
import { copyToClipboard } from './copyLink';

const TEXTS = 'editor.field.rich-text.plugin.anchor';

export interface AnchorValues {
  id: string;
  text: string;
}

interface AnchorFormProps {
  isEdit: boolean;
  values: AnchorValues;
  /** Ids of other anchors. */
  usedIds: string[];
  /** Ids of the page itself. */
  reservedIds: string[];
  /** What stands before the id in a link. */
  linkPrefix: string;
  onSubmit: (values: AnchorValues) => void;
  onCancel: () => void;
}

/** Names a place in a text, so that links can lead there. */
export function AnchorForm(props: AnchorFormProps) {
  const { isEdit, values, usedIds, reservedIds, linkPrefix, onSubmit, onCancel } = props;
  const texts = useTexts();
  // Gives the end of a text key for each field at fault, and something falsy for a field that is
  // fine. The first rule that fails decides: an empty id already fails the pattern, so it gets the
  // message about spaces.
  const findFault = ({ id, text }: AnchorValues) => ({
    id: !/^\S+$/.test(id)
      ? 'id.error.spaces'
      : usedIds.includes(id)
        ? 'id.error.used'
        : reservedIds.includes(id) && 'id.error.reserved',
    text: !text.trim() && 'text.error.required',
  });
  const form = useForm<AnchorValues>({
    defaultValues: values,
    mode: 'onChange',
    // The form library expects either values or errors, so with a single fault the values are left
    // empty.
    resolver: (written) => {
      const faults = Object.entries(findFault(written)).filter(([, fault]) => fault);
      const errors = Object.fromEntries(
        faults.map(([name, fault]) => [name, { type: 'rule', message: texts.get(`${TEXTS}.${fault}`) }]),
      );
      return faults.length > 0 ? { values: {}, errors } : { values: written, errors: {} };
    },
  });
  // Watching renders the form anew with each letter. The id `intro` gives the prefix and `#intro`;
  // while the id is empty the link is the prefix alone, without a `#`.
  const id = form.watch('id');
  const link = `${linkPrefix}${id && `#${id}`}`;
  return (
    <ConfigForm
      title={texts.get(`${TEXTS}.title.${isEdit ? 'edit' : 'add'}`)}
      form={form}
      onSubmit={onSubmit}
      onCancel={onCancel}
    >
      <ConfigInputOption label={texts.get(`${TEXTS}.id.label`)}>
        <IdField
          hint={texts.get(`${TEXTS}.id.hint`)}
          {...form.register('id', {
            // Typing `Intro` leaves `intro` in the field. `setValue` does not validate by itself,
            // so without `shouldValidate` the check would not be asked about the changed value.
            onChange: ({ target }) =>
              form.setValue('id', target.value.toLowerCase(), { shouldValidate: true, shouldTouch: true }),
          })}
        />
      </ConfigInputOption>
      <ConfigInputOption label={texts.get(`${TEXTS}.text.label`)}>
        <TextInputField name="text" />
      </ConfigInputOption>
      <ConfigInputOption label={texts.get(`${TEXTS}.link.label`)}>
        <LinkRow>
          <LinkField value={link} />
          <IconGhostButton
            type="button"
            variant="secondary"
            icon={<CopyIcon />}
            title={texts.get(`${TEXTS}.copy`)}
            disabled={!id || Boolean(form.formState.errors.id)}
            onClick={() => void copyToClipboard(link)}
          />
        </LinkRow>
        <LinkHint />
      </ConfigInputOption>
    </ConfigForm>
  );
}

/**
 * Order matters in the input: what `useFieldAttributes` returns wins over the registered
 * attributes of the same name.
 */
function IdField({ hint, ...attributes }: { hint: string } & React.ComponentPropsWithRef<'input'>) {
  return (
    <FieldComponentWrapper>
      <BaseInput {...attributes} {...useFieldAttributes('id')} autoCapitalize="none" />
      <Hint>
        <strong>{hint}</strong>
      </Hint>
      <FormErrorMessage name="id" />
    </FieldComponentWrapper>
  );
}

/** The end of a long address says more than its beginning. */
function LinkField({ value }: { value: string }) {
  const texts = useTexts();
  const field = useRef<HTMLInputElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it decides how long the text is
  useLayoutEffect(() => {
    // The browser limits `scrollLeft` to the largest possible value, so the full width leads to
    // the very end. As a layout effect it runs before painting, and the beginning is never seen
    // first.
    if (field.current) field.current.scrollLeft = field.current.scrollWidth;
  }, [value]);
  return <BaseInput ref={field} readOnly value={value} aria-label={texts.get(`${TEXTS}.link.label`)} />;
}

/** The text shows the sign of the link button, and one part of it in bold. */
function LinkHint() {
  // The group in the pattern makes `split` keep the separators: `Press {0} or
  // <strong>copy</strong>.` becomes `Press `, `{0}`, ` or `, `<strong>copy</strong>` and `.`. It
  // needs a literal `{0}` in the text, which is handed in as its own value.
  const parts = useTexts()
    .get(`${TEXTS}.link.hint`, '{0}')
    .split(/(\{0\}|<strong>.*?<\/strong>)/);
  return (
    <Hint>
      {parts.map((part) => {
        if (part === '{0}') return <HyperlinkIconStyled key={part} />;
        // Only the inner text is taken and rendered by React, so no markup of the text is inserted
        // as HTML.
        const bold = /^<strong>(.*)<\/strong>$/.exec(part)?.[1];
        return bold ? <strong key={part}>{bold}</strong> : part;
      })}
    </Hint>
  );
}

const Hint = styled.p`
  margin: 4px 0 0;
  color: #55555a;
  font-size: 13px;
  line-height: 18px;
`;

const LinkRow = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
`;

const HyperlinkIconStyled = styled(LinkIcon)`
  width: 14px;
  height: 14px;
  padding: 2px;
  border-radius: 2px;
  background: #e2e2e4;
  vertical-align: -3px;
`;

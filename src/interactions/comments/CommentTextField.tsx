import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import type { HypermediaLink } from '@/api/links';
import { useTexts } from '@/core/adapters';
import type { RichComment } from '@/editor/richtext/RichComment';
import { isRichCommentMode } from './CommentModel';
import { readComment } from './storedComment';

export interface CommentField {
  /** Markup in rich comment mode, else plain text. */
  readonly value: string;
  focus(): void;
}

interface CommentTextFieldProps {
  /** A newer one is shown as long as nobody has written. */
  defaultValue?: string;
  /** In pixels; the field grows with its text. */
  defaultHeight: number;
  autoFocus?: boolean;
  placeholder?: string;
  readOnly?: boolean;
  /** Finds the colleagues that can be mentioned. */
  accessorLink?: HypermediaLink | null;
  onFocus: () => void;
  onInput: () => void;
  ref: Ref<CommentField>;
}

/** Where a comment is written. In rich comment mode the editor comes when somebody begins. */
export function CommentTextField(props: CommentTextFieldProps) {
  const {
    defaultValue = '',
    defaultHeight,
    autoFocus,
    accessorLink,
    onFocus,
    onInput,
    ref,
    ...attributes
  } = props;
  const { readOnly = false } = attributes;
  const texts = useTexts();
  const area = useRef<HTMLTextAreaElement>(null);
  const place = useRef<HTMLDivElement>(null);
  const rich = useRef<RichComment>(null);
  const isComposing = useRef(false);
  const isRich = isRichCommentMode();
  const [stored] = useState(() => readComment(defaultValue));
  const isUntouched = useRef(true);
  const write = () => {
    // An editor tells of a change also while it leaves with its page.
    if (!area.current) return;
    isUntouched.current = false;
    onInput();
  };
  const grow = () => {
    const { scrollHeight = 0, style } = area.current ?? {};
    if (style && scrollHeight > Number.parseInt(style.height, 10)) style.height = `${scrollHeight}px`;
  };
  const getMarkup = () => stored.toMarkup(area.current?.value ?? '');
  const begin = async () => {
    onFocus();
    if (!isRich || rich.current) return;
    // Without the editor one writes on in the plain area.
    const code = await import('@/editor/richtext/RichComment').catch(() => null);
    if (!code || !area.current || !place.current || rich.current) return;
    const label = texts.get('rendering.comments.compose.label');
    const accessor = accessorLink ?? undefined;
    rich.current = new code.RichComment(area.current, place.current, {
      label,
      accessor,
      getMarkup,
      onInput: write,
      isComposing: () => isComposing.current,
    });
  };

  useImperativeHandle(ref, () => ({
    get value() {
      return rich.current?.value ?? (isRich ? getMarkup() : (area.current?.value ?? ''));
    },
    focus() {
      if (rich.current?.value === undefined) goOnIn(area.current);
      else rich.current.focus();
    },
  }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another comment is a reason
  useLayoutEffect(() => {
    if (isUntouched.current && area.current) {
      Object.assign(stored, readComment(defaultValue));
      if (area.current.value !== stored.text) area.current.value = stored.text;
      rich.current?.renew();
    }
    grow();
  }, [defaultValue]);
  useEffect(() => {
    if (autoFocus) goOnIn(area.current);
  }, [autoFocus]);
  useEffect(() => rich.current?.setReadonly(readOnly), [readOnly]);
  useEffect(() => () => rich.current?.dispose(), []);

  return (
    <>
      <textarea
        {...attributes}
        ref={area}
        className="comment-textarea"
        dir="auto"
        aria-label={texts.get('rendering.comments.compose.label')}
        defaultValue={stored.text}
        style={{ height: defaultHeight }}
        onFocus={() => void begin()}
        onCompositionStart={() => {
          isComposing.current = true;
        }}
        onCompositionEnd={() => {
          isComposing.current = false;
        }}
        onInput={() => {
          grow();
          write();
        }}
      />
      {isRich && <div ref={place} className="comment-editor" />}
    </>
  );
}

/** One goes on where the text ends. */
function goOnIn(area: HTMLTextAreaElement | null): void {
  area?.focus();
  area?.setSelectionRange(area.textLength, area.textLength);
}

import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { parseURLs } from '@/core/text/addresses';
import { parseInert } from '@/core/util/dom';
import { isRichCommentMode } from './CommentModel';

export interface CommentField {
  /** Markup in rich comment mode, else plain text. */
  readonly value: string;
  focus(): void;
}

interface CommentTextFieldProps {
  defaultValue?: string;
  /** In pixels; the field grows with its text. */
  defaultHeight: number;
  autoFocus?: boolean;
  placeholder?: string;
  readOnly?: boolean;
  onFocus: () => void;
  onInput: () => void;
  ref: Ref<CommentField>;
}

/** Where a comment is written. */
export function CommentTextField(props: CommentTextFieldProps) {
  const { defaultValue = '', defaultHeight, autoFocus, onInput, ref, ...attributes } = props;
  const texts = useTexts();
  const area = useRef<HTMLTextAreaElement>(null);
  const isRich = isRichCommentMode();
  const grow = () => {
    const { scrollHeight = 0, style } = area.current ?? {};
    if (style && scrollHeight > Number.parseInt(style.height, 10)) style.height = `${scrollHeight}px`;
  };

  useImperativeHandle(ref, () => ({
    get value() {
      const text = area.current?.value ?? '';
      return isRich && text ? toMarkup(text) : text;
    },
    focus: () => goOnIn(area.current),
  }));
  useLayoutEffect(grow, []);
  useEffect(() => {
    if (autoFocus) goOnIn(area.current);
  }, [autoFocus]);

  return (
    <textarea
      {...attributes}
      ref={area}
      className="comment-textarea"
      dir="auto"
      aria-label={texts.get('rendering.comments.compose.label')}
      defaultValue={isRich ? toPlainText(defaultValue) : defaultValue}
      style={{ height: defaultHeight }}
      onInput={() => {
        grow();
        onInput();
      }}
    />
  );
}

/** One goes on where the text ends. */
function goOnIn(area: HTMLTextAreaElement | null): void {
  area?.focus();
  area?.setSelectionRange(area.textLength, area.textLength);
}

/** A paragraph for each line. */
function toMarkup(text: string): string {
  const { ownerDocument } = parseInert('');
  const lines = text.split('\n').map((line) => {
    const paragraph = ownerDocument.createElement('p');
    paragraph.textContent = line;
    paragraph.innerHTML = parseURLs(paragraph.innerHTML) || '<br>';
    return paragraph.outerHTML;
  });
  return lines.join('');
}

function toPlainText(markup: string): string {
  const body = parseInert(markup);
  for (const lineBreak of body.querySelectorAll('br')) {
    const isEmptyLine = lineBreak.parentElement?.localName === 'p' && !lineBreak.parentElement.textContent;
    lineBreak.replaceWith(isEmptyLine ? '' : '\n');
  }
  for (const paragraph of body.querySelectorAll('p')) if (paragraph.nextSibling) paragraph.append('\n');
  return body.textContent ?? '';
}

/*
 * Lays a textarea and an invisible copy of its value into the same grid cell, so that the height
 * of the copy stretches the field. The value reaches the copy through the data-text attribute,
 * which the ::after of the frame prints. Both share padding, border, font and wrapping, so their
 * lines break at the same places; past the greatest height the field scrolls.
 */
import type { ComponentPropsWithRef } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { themeColor } from '../theme';

interface GrowingTextareaProps extends ComponentPropsWithRef<'textarea'> {
  /**
   * Required, because the copy is measured from it: without a value the field would stay at one
   * row.
   */
  value: string;
}

/** A field that grows with its text, up to five rows. */
export const GrowingTextarea = (props: GrowingTextareaProps) => (
  <Frame data-text={props.value}>
    <TextareaStyled rows={1} dir={props.value ? 'auto' : undefined} {...props} />
  </Frame>
);

/**
 * Times the line height of 1.5 this makes 7.5em; the 18px added to it are twice 8px of padding and
 * 1px of border.
 */
const MOST_ROWS = 5;
const LINE_HEIGHT = 1.5;

/** A hidden copy of the text gives the height. */
const Frame = styled.div`
  display: grid;
  flex: 1;
  min-width: 0;
  /* Phones zoom in on smaller ones. */
  font-size: ${() => (App.isMobile ? 16 : 14)}px;
  line-height: ${LINE_HEIGHT};

  > textarea,
  &::after {
    grid-area: 1 / 1;
    box-sizing: border-box;
    width: 100%;
    min-width: 0;
    max-height: calc(${MOST_ROWS * LINE_HEIGHT}em + 18px);
    padding: 8px 12px;
    border: 1px solid #e5e5e5;
    border-radius: 3px;
    font: inherit;
    white-space: pre-wrap;
    overflow-wrap: anywhere;
  }

  &::after {
    overflow: hidden;
    visibility: hidden;
    content: attr(data-text) ' ';
  }
`;

const TextareaStyled = styled.textarea`
  margin: 0;
  overflow-y: auto;
  outline-offset: 0;
  background: #fff;
  color: ${themeColor('textPrimary')};
  resize: none;

  /* An empty field begins where the interface does; Firefox would push the placeholder out of it. */
  &:placeholder-shown,
  &:placeholder-shown::placeholder {
    unicode-bidi: normal;
  }

  &::placeholder {
    color: ${themeColor('textTertiary')};
  }

  &:disabled {
    background: #f5f5f5;
    cursor: not-allowed;
  }
`;

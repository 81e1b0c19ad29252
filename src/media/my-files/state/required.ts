import { type Context, useContext } from 'react';

/** Reads a context that makes no sense without its provider: whoever asks elsewhere hears `message`. */
export function useRequiredContext<Value extends object>(
  context: Context<Value | undefined>,
  message: string,
): Value {
  const value = useContext(context);
  if (!value) throw new Error(message);
  return value;
}

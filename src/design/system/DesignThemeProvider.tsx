/*
 * Hands the design tokens to styled-components as its theme. A named preset is the base, the
 * caller's partial theme is laid over it, and `useDesignTheme` reads the result back below the
 * provider.
 */
import { type ReactNode, useMemo } from 'react';
import { type DefaultTheme, ThemeProvider, useTheme } from 'styled-components';
import { type DesignTokens, designTokens } from './tokens';

declare module 'styled-components' {
  export interface DefaultTheme extends DesignTokens {}
}

export const designThemePresets = {
  tolvaneDefault: /* @__PURE__ */ structuredClone(designTokens),
  tolvaneTheme: /* @__PURE__ */ structuredClone(designTokens),
  brandTheme: /* @__PURE__ */ structuredClone(designTokens),
};

type Partially<Value> = { [Key in keyof Value]?: Partially<Value[Key]> };

interface DesignThemeProviderProps {
  presetName?: keyof typeof designThemePresets;
  theme?: Partially<DesignTokens>;
  children?: ReactNode;
}

/** Gives the tokens to styled components below it; members of an outer theme stay visible beside them. */
export function DesignThemeProvider({
  presetName = 'tolvaneDefault',
  theme,
  children,
}: DesignThemeProviderProps) {
  // Memoised by identity: a `theme` literal written inline is a new object on each render and
  // causes a new merge.
  const merged = useMemo(() => merge(designThemePresets[presetName], theme), [presetName, theme]);
  return <ThemeProvider theme={merged as DefaultTheme}>{children}</ThemeProvider>;
}

export const useDesignTheme = (): DesignTokens => useTheme();

/**
 * Copies each level it changes, so the shared presets stay untouched. `{ a: { b: 1, c: 2 } }` with
 * the change `{ a: { b: 5 } }` becomes `{ a: { b: 5, c: 2 } }`.
 */
function merge<Value extends object>(base: Value, changes: Partially<Value> = {}): Value {
  const result = { ...base } as Record<string, unknown>;
  for (const [key, change] of Object.entries(changes)) {
    const old = result[key];
    result[key] = typeof old === 'object' && old ? merge(old, change as object) : change;
  }
  return result as Value;
}

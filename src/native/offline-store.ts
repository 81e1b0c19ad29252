export async function getOfflineFlags(): Promise<string[] | undefined> {
  return undefined;
}
export async function persistFlagsOnNative(_flags: string[], _kind: string): Promise<void> {}

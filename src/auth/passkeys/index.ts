export * from './availability';

/** Offers to make a passkey for this device. On phones this is a page, which knows itself how to go on. */
export async function showAfterSignInPrompt(goOn: () => void): Promise<void> {
  const prompt = await import('./AfterSignIn');
  await prompt.showAfterSignInPrompt(goOn);
}

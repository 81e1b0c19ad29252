/** The browser's own passkeys, with the operations of the native plugin. */
export async function startRegistration(
  options: PublicKeyCredentialCreationOptionsJSON,
): Promise<RegistrationResponseJSON> {
  // The JSON form carries binary values such as the challenge as base64url text, while the browser
  // wants buffers; parsing converts them.
  const publicKey = PublicKeyCredential.parseCreationOptionsFromJSON(options);
  return toRecord(await navigator.credentials.create({ publicKey })) as RegistrationResponseJSON;
}

export async function startAuthentication(
  options: PublicKeyCredentialRequestOptionsJSON,
): Promise<AuthenticationResponseJSON> {
  const publicKey = PublicKeyCredential.parseRequestOptionsFromJSON(options);
  return toRecord(await navigator.credentials.get({ publicKey })) as AuthenticationResponseJSON;
}

/**
 * Serves both operations: toJSON turns the buffers back into text that can be sent, and a null
 * credential becomes an error.
 */
function toRecord(credential: Credential | null): unknown {
  if (!credential) throw new Error('The browser gave no credential.');
  return (credential as PublicKeyCredential).toJSON();
}

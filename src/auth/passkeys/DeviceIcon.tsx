/*
 * Picks one of three marks from the device data of a passkey. The checks run from the specific to
 * the general, and the last mark is the fallback, so a passkey without device data still gets an
 * icon.
 */
import type { Passkey } from './queries';

/**
 * Compared as whole words with their case: "iPhone" matches, "iphone" does not.
 */
const APPLE_DEVICES = ['Mac', 'iPhone', 'iPad'];

/** The mark of the credential manager that most likely keeps the passkey. */
export function PasskeyDeviceIcon({ device }: { device: Passkey['device'] }) {
  if (APPLE_DEVICES.includes(device?.device ?? '')) {
    return (
      <svg data-testid="apple-icon" aria-hidden="true" width={16} height={20} viewBox="0 0 16 20">
        <path d="M11.1.3c.1 1-.3 2-.9 2.8-.7.8-1.7 1.4-2.7 1.3-.1-1 .4-2 .9-2.7.7-.8 1.8-1.3 2.7-1.4ZM14 17c-.8 1.2-1.6 2.4-2.9 2.4s-1.7-.8-3.1-.8-1.9.8-3.1.8S2.8 18.2 2 17C.4 14.6-.8 10.3.9 7.5c.8-1.4 2.2-2.3 3.8-2.3 1.2 0 2.4.8 3.1.8s2.2-1 3.7-.9c.6 0 2.4.3 3.5 1.9-3 1.7-2.5 6 .8 7.3-.4 1-1 1.9-1.8 2.7Z" />
      </svg>
    );
  }
  // Both parts must hold: "Other" with "Windows 11" gets this mark, while "Other" with "Linux"
  // falls through to the last one.
  if (device?.device === 'Other' && device.os?.startsWith('Windows')) {
    return (
      <svg data-testid="microsoft-hello-icon" aria-hidden="true" width={16} height={16} viewBox="0 0 16 16">
        <path d="M0 0h7.5v7.5H0ZM8.5 0H16v7.5H8.5ZM0 8.5h7.5V16H0ZM8.5 8.5H16V16H8.5Z" />
      </svg>
    );
  }
  return (
    <svg data-testid="google-password-icon" aria-hidden="true" width={22} height={11} viewBox="0 0 22 11">
      <path
        fillRule="evenodd"
        d="M5.5 0a5.5 5.5 0 0 1 5.2 3.7H22v3.6h-2.2V11h-3.6V7.3h-5.5A5.5 5.5 0 1 1 5.5 0Zm0 3.6a1.9 1.9 0 1 0 0 3.8 1.9 1.9 0 0 0 0-3.8Z"
      />
    </svg>
  );
}

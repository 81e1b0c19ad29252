/** What a swipe will do: a bell with a check mark reads the entry, one with a dot makes it new again. */
export const ReadPicture = ({ isUnread, label }: { isUnread: boolean; label: string }) => (
  <svg
    width="24"
    height="24"
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.75"
    strokeLinecap="round"
    strokeLinejoin="round"
    role="img"
    aria-label={label}
  >
    <path d="M12.5 3.6A6 6 0 0 0 6 9.5c0 4-1.2 5.6-2.2 6.7h16.4a8 8 0 0 1-1.4-2.4M9.8 19.5a2.4 2.4 0 0 0 4.4 0" />
    {isUnread ? (
      <path d="m14.5 6.5 2.3 2.3 4.4-4.6" />
    ) : (
      <circle cx="17.5" cy="6.5" r="3" fill="currentColor" />
    )}
  </svg>
);

import { onClickPublicAreaLoginHint } from '@/core/ui/public-sign-in';

interface LoginHintButtonProps {
  text: string;
  buttonClass?: string;
}

/** Leads visitors of the public area to the sign-in page, which gives the focus back when it closes. */
export function LoginHintButton({ text, buttonClass = 'positive' }: LoginHintButtonProps) {
  return (
    <button
      type="button"
      className={buttonClass}
      onClick={({ nativeEvent, currentTarget }) =>
        void onClickPublicAreaLoginHint(nativeEvent, currentTarget)
      }
    >
      {text}
    </button>
  );
}

import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { validLocale } from '../../FormattedDate';

interface FormattedAmountProps {
  amount?: number | null;
  currency?: string | null;
}

/** An amount as people write it. Without a currency that is one, it is a plain number. */
export function FormattedAmount({ amount, currency }: FormattedAmountProps) {
  const texts = useTexts();
  if (!Number.isFinite(amount)) return texts.get('widgets.user-payslips.invalid-amount');
  const format: Intl.NumberFormatOptions =
    currency && /^[a-z]{3}$/i.test(currency)
      ? { style: 'currency', currency }
      : { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  const locale = validLocale(i18n.getClientLocaleForCorvantel());
  return new Intl.NumberFormat(locale, format).format(amount as number);
}

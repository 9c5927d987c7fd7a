import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { EmptyState } from '@/components/states/EmptyState';
import { useT } from '@/i18n/useLanguage';

interface SwitchedOffProps {
  /** What the server says about it. */
  message: string | undefined;
  testID: string;
}

/** Stands in for customer insights that the business hasn't switched on. */
export function SwitchedOff({ message, testID }: SwitchedOffProps) {
  const t = useT();
  return (
    <ScreenContainer testID={testID}>
      <EmptyState
        icon="shield-lock-outline"
        tone="neutral"
        title={t('insights.customers.disabledTitle')}
        body={message || t('insights.customers.disabledBody')}
      />
    </ScreenContainer>
  );
}

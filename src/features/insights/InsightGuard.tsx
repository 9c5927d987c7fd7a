import type { ReactElement } from 'react';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { EmptyState } from '@/components/states/EmptyState';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { canForecast, canSeeCustomerInsights } from './access';

interface InsightGuardProps {
  area: 'forecast' | 'reorder' | 'customers';
  /** The test identifier of the screen. */
  testID: string;
  children: ReactElement;
}

/** Lets in who may see these insights at the selected branch; for others nothing is asked for. */
export function InsightGuard({ area, testID, children }: InsightGuardProps) {
  const t = useT();
  const auth = useAuth();
  if (area === 'customers' ? canSeeCustomerInsights(auth) : canForecast(auth)) return children;
  return (
    <LockedScreen
      title={t(`insights.${area}.noAccessTitle`)}
      body={t(`insights.${area}.noAccessBody`)}
      testID={testID}
    />
  );
}

interface SwitchedOffProps {
  /** What the server says about it. */
  message: string | undefined;
  testID: string;
}

/** Says that the business hasn't switched customer insights on. */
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

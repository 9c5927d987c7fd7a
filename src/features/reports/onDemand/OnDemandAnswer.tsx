import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';

import type { ReportOnDemand } from './useReportOnDemand';

interface OnDemandAnswerProps<T> {
  report: ReportOnDemand<T>;
  /** What the button that asks for the report says. */
  title: string;
  icon: string;
  children: (data: T) => ReactNode;
  testID?: string;
}

/** What a report on demand has found; until then, and while another choice loads, the button that asks for it. */
export function OnDemandAnswer<T>({ report, title, icon, children, testID }: OnDemandAnswerProps<T>) {
  const { data, error, busy, load } = report;
  return (
    <>
      {data === undefined ? (
        <AppButton
          variant="tonal"
          icon={icon}
          title={title}
          loading={busy}
          onPress={load}
          style={styles.button}
          testID={testID}
        />
      ) : (
        children(data)
      )}
      <FormError message={formMessage(error)} />
    </>
  );
}

const styles = StyleSheet.create({ button: { alignSelf: 'flex-start' } });

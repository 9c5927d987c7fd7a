import { useEffect, useRef, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { sameInputs } from '@/data/keepUnchanged';
import { useLoad } from '@/data/useLoad';

interface ReportOnDemand<T> {
  /** What was found for the choice that stands now, never for an earlier one. */
  data: T | undefined;
  error: Error | null;
  busy: boolean;
  /** Loads what is chosen, also again after a change; from the first time on each new choice loads at once. */
  load: () => Promise<unknown>;
}

/**
 * Loads a report only when it is asked for, since it costs the server too much. `inputs` are all that the
 * user can choose: period, view and the like. The latest choice wins, however late the answer to an earlier
 * one comes.
 */
export function useReportOnDemand<T>(
  loader: () => Promise<T>,
  inputs: readonly unknown[],
): ReportOnDemand<T> {
  const report = useLoad(loader, inputs);
  const askedFor = useRef<readonly unknown[] | null>(null);

  const load = () => {
    askedFor.current = inputs;
    return report.load('refresh');
  };

  useEffect(() => {
    if (askedFor.current && !sameInputs(askedFor.current, inputs)) void load();
  });

  return {
    data: report.isOutdated ? undefined : report.data,
    error: report.error,
    busy: report.refreshing,
    load,
  };
}

interface OnDemandAnswerProps<T> {
  report: ReportOnDemand<T>;
  /** What the button that asks for the report says. */
  title: string;
  icon: string;
  children: (data: T) => ReactNode;
  testID?: string;
}

/**
 * Shows a report on demand; until it is there, and while another choice loads, the button that asks for it.
 */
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

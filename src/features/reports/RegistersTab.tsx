/*
 * Shows two cards, one for the month's sales and one for its purchases, each of which shares a CSV
 * register of one branch. The tab turns the month into a from/to pair and builds a path for each
 * register. The tile gives that path to useReportFile and gets back the share call, a busy flag
 * and an error. Each tile calls the hook for itself and draws its own spinner and error line.
 */
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppCard } from '@/components/cards/AppCard';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Spinner } from '@/components/display/Spinner';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';
import type { BranchAccess } from '@/session/access';
import { spacing } from '@/theme/tokens';

import { useReportFile } from './onDemand/useReportFile';
import { monthLabel } from './periods/periodTexts';
import { monthRange } from './periods/reportPeriod';

interface RegistersTabProps {
  branch: BranchAccess;
  /** "2025-03" */
  month: string;
}

const NARROWEST_TILE = 260;

/** The month's bills and purchases, each with its GST, as files for the accountant. */
export function RegistersTab({ branch, month }: RegistersTabProps) {
  const t = useT();
  const { from, to } = monthRange(month);
  // The argument is the server's name of the register, not the translated title: "sales-register"
  // gives /api/v1/reports/sales-register.csv with the branch and both ends of the month in the
  // query.
  const pathOf = (register: string) =>
    `/api/v1/reports/${register}.csv?branchId=${branch.branchId}&from=${from}&to=${to}`;
  return (
    <>
      <SectionHeader
        title={t('reports.registers.title', { branch: branch.name })}
        subtitle={t('reports.registers.subtitle', { month: monthLabel(month) })}
      />
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={2}>
        <RegisterTile
          title={t('reports.registers.sales')}
          month={month}
          path={pathOf('sales-register')}
          fileName={`Sales register ${month}`}
          testID="sales-register"
        />
        <RegisterTile
          title={t('reports.registers.purchases')}
          month={month}
          path={pathOf('purchase-register')}
          fileName={`Purchase register ${month}`}
          testID="purchase-register"
        />
      </ResponsiveGrid>
      <InfoNote>{t('reports.registers.note')}</InfoNote>
    </>
  );
}

interface RegisterTileProps {
  title: string;
  month: string;
  path: string;
  /**
   * Goes to share as the file's name. It is built from fixed English words and the month, so it
   * doesn't follow the language of the app as the title does.
   */
  fileName: string;
  testID: string;
}

function RegisterTile({ title, month, path, fileName, testID }: RegisterTileProps) {
  const t = useT();
  // While sharing is true the card has no onPress, so a second tap can't start the same share
  // again. The promise of share is dropped on press, and a failure reaches the user through error,
  // below the card.
  const { share, sharing, error } = useReportFile(path);
  return (
    <View style={styles.tile}>
      <AppCard
        icon="file-delimited-outline"
        title={title}
        subtitle={t('reports.registers.tileSubtitle', { month: monthLabel(month) })}
        accessibilityHint={t('reports.registers.shareHint')}
        onPress={sharing ? undefined : () => void share(path, fileName)}
        right={
          sharing ? (
            <View accessible role="progressbar" aria-label={t('common.actions.inProgress', { label: title })}>
              <Spinner />
            </View>
          ) : (
            <SilentIcon icon="share-variant-outline" />
          )
        }
        testID={testID}
      />
      <FormError message={formMessage(error)} />
    </View>
  );
}

const styles = StyleSheet.create({ tile: { gap: spacing.sm } });

import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { Fab } from '@/components/layout/Fab';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AddNumberingDialog } from './AddNumberingDialog';
import { firstInvoiceNumber } from './documentNumber';
import { DOCUMENT_TYPE_ICONS, DOCUMENT_TYPES, STANDARD_TYPES } from './documentTypes';
import {
  addStandardNumbering,
  fetchNumbering,
  groupByBranch,
  retireNumbering,
  type BranchNumbering,
  type NumberingSeries,
} from './numberingSeries';
import { fetchBranches } from '../branches/branch';

/** How each branch numbers its documents; without a number nothing can be issued. */
export function DocumentNumberingScreen() {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  const numbering = useScreenData(async () => {
    const [series, branches] = await Promise.all([fetchNumbering(api), fetchBranches(api)]);
    return { series, branches };
  });
  const [isAdding, setIsAdding] = useState(false);
  const canManage = canOrgWide('settings.manage');

  const finish = (message: string, tone: 'success' | 'neutral' = 'success') => {
    show(message, { tone });
    void numbering.reload();
  };
  const retire = useRecordAction({
    send: (series: NumberingSeries) => retireNumbering(api, series),
    onDone: () => finish(t('setup.numbering.retiredSnack'), 'neutral'),
    onRefused: numbering.reload,
    outcome: ({ id }) => numbering.data?.series.find((series) => series.id === id && !series.isActive),
  });
  const numberAll = useRecordAction({
    send: ({ branchId }: BranchNumbering, { idempotencyKey }) =>
      addStandardNumbering(api, branchId, idempotencyKey),
    onDone: ({ length: count }, { code }) => finish(t('setup.numbering.standardAdded', { count, code })),
    onRefused: numbering.reload,
  });
  const { code = '', missing } = numberAll.asked ?? {};

  return (
    <DataScreen
      testID="numbering-screen"
      query={numbering}
      refreshable
      maxWidth="list"
      fab={
        canManage && (
          <Fab
            icon="plus"
            label={t('setup.numbering.add')}
            onPress={() => setIsAdding(true)}
            testID="numbering-add"
          />
        )
      }
    >
      {({ series, branches }) => {
        const groups = groupByBranch(branches, series);
        return (
          <>
            {groups.length === 0 && (
              <EmptyState
                icon="numeric"
                title={t('setup.numbering.emptyTitle')}
                body={t(canManage ? 'setup.numbering.emptyBodyAdmin' : 'setup.numbering.emptyBody')}
              />
            )}
            {groups.map((group) => (
              <BranchGroup
                key={group.branchId}
                group={group}
                onNumberAll={canManage ? numberAll.ask : undefined}
                onRetire={canManage ? retire.ask : undefined}
              />
            ))}
            <AddNumberingDialog
              visible={isAdding}
              branches={branches}
              onAdded={() => {
                setIsAdding(false);
                finish(t('setup.numbering.added'));
              }}
              onDismiss={() => setIsAdding(false)}
            />
            <ConfirmDialog
              {...retire.dialog}
              destructive
              title={t('setup.numbering.retireTitle')}
              message={t('setup.numbering.retireBody')}
              confirmLabel={t('setup.numbering.retire')}
            />
            <ConfirmDialog
              {...numberAll.dialog}
              title={t('setup.numbering.standardTitle', { code })}
              message={t('setup.numbering.addsFor', {
                types: missing?.map((type) => DOCUMENT_TYPES[type]).join(', '),
              })}
              confirmLabel={t('setup.numbering.confirmAdd')}
            >
              <InfoNote>{t('setup.numbering.standardNote', { example: firstInvoiceNumber(code) })}</InfoNote>
            </ConfirmDialog>
          </>
        );
      }}
    </DataScreen>
  );
}

interface BranchGroupProps {
  group: BranchNumbering;
  /** Without these one may only look. */
  onNumberAll?: (group: BranchNumbering) => void;
  onRetire?: (series: NumberingSeries) => void;
}

function BranchGroup({ group, onNumberAll, onRetire }: BranchGroupProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { code, name, series, missing } = group;
  const title = name === null ? t('setup.numbering.branch', { code }) : `${name} (${code})`;
  const total = STANDARD_TYPES.length;
  const numbered = total - (missing?.length ?? 0);
  const busiest = Math.max(0, ...series.map(({ issuedThisYear }) => issuedThisYear ?? 0));

  return (
    <View style={styles.group}>
      <SectionHeader title={title} />
      {missing && (
        <ProgressBar
          value={numbered / total}
          tone={numbered < total ? 'primary' : 'success'}
          animate={false}
          label={t('setup.numbering.numbered', { numbered, total })}
          accessibilityLabel={t('setup.numbering.numberedA11y', { title, numbered, total })}
        />
      )}
      {missing && missing.length > 0 && onNumberAll && (
        <AppButton
          variant="tonal"
          icon="auto-fix"
          title={t('setup.numbering.numberAll', { code })}
          onPress={() => onNumberAll(group)}
          testID={`numbering-standard-${code}`}
        />
      )}
      {series.length > 0 ? (
        <ListGroup>
          {series.map((one) => (
            <NumberRow key={one.id} series={one} busiest={busiest} onRetire={onRetire} />
          ))}
        </ListGroup>
      ) : (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('setup.numbering.noFormats')}
        </Text>
      )}
    </View>
  );
}

interface NumberRowProps {
  series: NumberingSeries;
  /** The most that any series of the branch has issued this year. */
  busiest: number;
  onRetire?: (series: NumberingSeries) => void;
}

function NumberRow({ series, busiest, onRetire }: NumberRowProps) {
  const t = useT();
  const { documentType, branchCode, isActive, prefixTemplate, padWidth } = series;
  const issued = series.issuedThisYear ?? 0;
  const name = DOCUMENT_TYPES[documentType] ?? documentType;
  return (
    <ListRow
      title={name}
      leading={{ icon: DOCUMENT_TYPE_ICONS[documentType] ?? 'file-document-outline', tone: 'blue' }}
      description={t('setup.numbering.format', { prefix: prefixTemplate, digits: padWidth, issued })}
      descriptionLines={4}
      below={
        <View style={styles.below}>
          {isActive ? (
            <NextNumber value={series.nextNumberThisYear} />
          ) : (
            <StatusChip size="sm" variant="outline" label={t('setup.numbering.retired')} />
          )}
          {busiest > 0 && (
            <ProgressBar
              value={issued / busiest}
              height={4}
              animate={false}
              accessibilityLabel={t('setup.numbering.issuedA11y', { issued })}
            />
          )}
        </View>
      }
      trailing={
        isActive &&
        onRetire && (
          <AppIconButton
            icon="archive-outline"
            accessibilityLabel={t('setup.numbering.retireA11y', { name })}
            onPress={() => onRetire(series)}
          />
        )
      }
      testID={`numbering-${branchCode}-${documentType}`}
    />
  );
}

/** Like the ticket that one draws from a machine. */
function NextNumber({ value }: { value: string }) {
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <View
      accessible
      role="img"
      aria-label={t('setup.numbering.nextA11y', { value })}
      style={[styles.ticket, { borderColor: colors.outline }]}
    >
      <SilentIcon icon="ticket-confirmation-outline" size={16} />
      <Text variant="labelLarge" style={styles.figures}>
        {value}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  below: { flex: 1, gap: spacing.sm, alignItems: 'stretch' },
  ticket: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.sm,
  },
  figures: { fontVariant: ['tabular-nums'] },
});

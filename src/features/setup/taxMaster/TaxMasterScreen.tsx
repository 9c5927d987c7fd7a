/*
 * Lists the HSN codes of the business with today's rate, and lets the user search them, open one
 * or add one. The typed search is trimmed and debounced into a term, and each new term loads the
 * first page of matches from the server. Rows show the code's own rule for today, or a warning if
 * it has none. Adding goes through a dialog and ends on the new code's own screen. The buttons for
 * import and adding appear only with the organisation-wide right to manage settings.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { SilentIcon } from '@/components/display/SilentIcon';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SearchInput } from '@/components/fields/SearchInput';
import { Fab } from '@/components/layout/Fab';
import { useCrowded } from '@/components/layout/useCrowded';
import { useShownChoice } from '@/components/lists/FilterChips';
import { ListFootnote } from '@/components/lists/ListFootnote';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { Collapsible } from '@/components/motion/Collapsible';
import { HIDDEN } from '@/components/motion/hidden';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { EmptyState } from '@/components/states/EmptyState';
import { useDebouncedValue } from '@/data/useDebouncedValue';
import { useScreenData } from '@/data/useScreenData';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { GstRateRule } from './gstRateRule';
import { addHsnCode, fetchHsnCodes, type HsnCode } from './hsnCode';
import { describeRate } from './rateTexts';

/** The business's own HSN codes, each with its rate for today. */
export function TaxMasterScreen({ navigation }: ScreenProps<'TaxMaster'>) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  const [search, setSearch] = useState('');
  // Trimming comes before the delay, so a space typed at either end gives the same text and starts
  // no new request.
  const settled = useDebouncedValue(search.trim());
  // Who clears the search sees all codes at once.
  const term = search.trim() && settled;
  // While 8471 is being typed, the term keeps its earlier value until the text has settled. When
  // the field is emptied, the left side of && is already empty, so the full list is asked for
  // without waiting for the delay.
  const codes = useScreenData(() => fetchHsnCodes(api, term), [term]);
  // Until the first answer arrives, the list counts as empty with a total of 0, so the code below
  // needs no check for missing data.
  const { items = [], totalCount = 0 } = codes.data ?? {};
  // The section title and the empty state go by this value and not by term, which can already
  // belong to the next request.
  const searched = useShownChoice(codes.switching, term);
  const [isAboutOpen, setIsAboutOpen] = useState(false);
  const [isAdding, setIsAdding] = useState(false);
  // Hides the controls and chooses the text for an empty list. The dialog needs no check of its
  // own, because only the add button opens it.
  const canManage = canOrgWide('settings.manage');
  const open = (id: string) => navigation.navigate('HsnDetail', { id });

  // Runs when the dialog is confirmed, with the dialog's values by field key; a missing value
  // counts as an empty text. If the request fails, the error goes back to the dialog and none of
  // the later steps run, so the dialog is not closed here. On success it closes first, and then
  // the new code opens by the id that the server gave it.
  const add = async ({ code = '', description = '' }: Record<string, string>, idempotencyKey: string) => {
    const added = await addHsnCode(
      api,
      { code: code.trim(), description: description.trim() },
      idempotencyKey,
    );
    setIsAdding(false);
    show(t('setup.taxMaster.added', { code: added.code }), { tone: 'success' });
    open(added.id);
  };

  // Tells a search without matches from a tax master without codes. The first offers to clear the
  // search, which also brings back the full list at once. The second has no button, and its text
  // depends on whether the user may add codes.
  const empty = searched ? (
    <EmptyState
      icon="magnify"
      title={t('setup.taxMaster.noMatchTitle')}
      body={t('setup.taxMaster.noMatchBody')}
      actionLabel={t('common.search.clear')}
      onAction={() => setSearch('')}
      actionTestID="tax-master-empty-action"
    />
  ) : (
    <EmptyState
      icon="percent-outline"
      title={t('setup.taxMaster.emptyTitle')}
      body={t(canManage ? 'setup.taxMaster.emptyBodyAdmin' : 'setup.taxMaster.emptyBody')}
    />
  );

  // The subtitle counts all matches on the server, while the rows are only the first page of them.
  // With 20 rows out of 135 the footnote says so; when the two numbers are equal there is none.
  return (
    <>
      <RecordList
        testID="tax-master-screen"
        query={codes}
        filters={
          <>
            <View style={styles.search}>
              <View style={styles.field}>
                <SearchInput
                  value={search}
                  onChangeText={setSearch}
                  placeholder={t('setup.taxMaster.search')}
                  loading={codes.switching}
                  testID="hsn-search"
                />
              </View>
              <AppIconButton
                icon="information-outline"
                accessibilityLabel={t('setup.taxMaster.about')}
                selected={isAboutOpen}
                onPress={() => setIsAboutOpen(!isAboutOpen)}
                testID="hsn-about"
              />
            </View>
            {canManage && (
              <AppButton
                size="sm"
                variant="text"
                ownLine
                icon="file-upload-outline"
                title={t('setup.taxMaster.import')}
                onPress={() => navigation.navigate('HsnImport')}
                testID="hsn-import"
              />
            )}
            <Collapsible expanded={isAboutOpen}>
              <InfoNote compact>{t('setup.taxMaster.aboutNote')}</InfoNote>
            </Collapsible>
          </>
        }
        fab={
          canManage && (
            <Fab
              icon="plus"
              label={t('setup.taxMaster.add')}
              onPress={() => setIsAdding(true)}
              testID="hsn-add"
            />
          )
        }
        sections={[
          {
            key: 'codes',
            title: t(searched ? 'setup.taxMaster.matching' : 'setup.taxMaster.codes'),
            subtitle: t('setup.taxMaster.count', { count: totalCount }),
            items,
          },
        ]}
        keyOf={({ id }) => id}
        renderRow={(code) => <HsnRow code={code} onOpen={open} />}
        empty={empty}
        footer={
          totalCount > items.length ? (
            <ListFootnote>
              {t('setup.taxMaster.showing', { shown: items.length, total: formatQuantity(totalCount) })}
            </ListFootnote>
          ) : undefined
        }
      />
      <FieldsDialog
        visible={isAdding}
        title={t('setup.taxMaster.add')}
        fields={[
          {
            key: 'code',
            label: t('setup.taxMaster.code'),
            helper: t('setup.taxMaster.codeHint'),
            keyboardType: 'number-pad',
            codeLength: 8,
          },
          { key: 'description', label: t('setup.taxMaster.description'), multiline: true },
        ]}
        confirmLabel={t('setup.taxMaster.confirmAdd')}
        maybeSaved={t('setup.common.maybeSaved')}
        onConfirm={add}
        onDismiss={() => setIsAdding(false)}
        testID="hsn"
      />
    </>
  );
}

/**
 * A code without a rule of its own for today gets a coloured rail at its starting edge, besides
 * the warning badge. Only currentRule counts here: a code that takes its rate from a heading has
 * that in effectiveRate, which the row does not read.
 */
const HsnRow = memo(function HsnRow({ code, onOpen }: { code: HsnCode; onOpen: (id: string) => void }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { id, currentRule, description } = code;
  return (
    <View>
      <ListRow
        title={`${code.code} · ${describeRate(currentRule)}`}
        description={description}
        leading={<RateBadge rule={currentRule} />}
        chevron
        onPress={() => onOpen(id)}
        accessibilityHint={t('setup.taxMaster.rowHint')}
        testID={`hsn-${code.code}`}
      />
      {!currentRule && <View {...HIDDEN} style={[styles.rail, { backgroundColor: colors.warning }]} />}
    </View>
  );
});

/** What isn't taxed has no percentage to show. */
const UNTAXED: Record<string, string | undefined> = { Exempt: 'Ex', NilRated: 'Nil', NonGst: 'N/A' };

/**
 * A taxable rule of 18 shows 18%, an exempt one Ex, and a treatment missing from UNTAXED a dash;
 * no rule at all gives the warning icon. The early return for a crowded layout must stay below
 * both hooks, since React needs them called in the same order on every render.
 */
function RateBadge({ rule }: { rule: GstRateRule | null }) {
  const { colors, app } = useAppTheme();
  const { container, onContainer } = app.tones.plum;
  if (useCrowded()) return null;
  return (
    <View {...HIDDEN} style={[styles.badge, { backgroundColor: rule ? container : colors.warningContainer }]}>
      {rule ? (
        <Text variant="labelLarge" numberOfLines={1} style={[styles.figures, { color: onContainer }]}>
          {rule.treatment === 'Taxable' ? `${rule.ratePercent}%` : (UNTAXED[rule.treatment] ?? '—')}
        </Text>
      ) : (
        <SilentIcon icon="alert-outline" size={20} color={colors.onWarningContainer} />
      )}
    </View>
  );
}

/**
 * The rail is positioned absolutely within the View around its row, so it takes no room and rows
 * with and without it line up. The badge has a fixed width, so titles start at the same place
 * whatever the rate.
 */
const styles = StyleSheet.create({
  search: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  field: { flex: 1 },
  rail: { position: 'absolute', start: 0, top: 10, bottom: 10, width: 4, borderRadius: radius.xs },
  badge: {
    width: 44,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.control,
  },
  figures: { fontVariant: ['tabular-nums'] },
});

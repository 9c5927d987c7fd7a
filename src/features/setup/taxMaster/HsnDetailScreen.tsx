/*
 * Shows one HSN code with today's rate, its rates over time and the source of each, and lets those
 * with the permission add or edit a rate. The code is fetched by the id in the route; its rules
 * are then sorted and today's is picked in a single step, whose result feeds the hero, the
 * timeline and the rows, so that they agree. Adding and editing lead to the same form, which gets
 * the loaded code and, for an edit, the rule.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Timeline } from '@/components/cards/Timeline';
import { RecordName } from '@/components/display/Heading';
import { SilentIcon } from '@/components/display/SilentIcon';
import { StatusChip } from '@/components/display/StatusChip';
import { Text, Words } from '@/components/display/Text';
import { TurningChevron } from '@/components/display/TurningChevron';
import { Fab } from '@/components/layout/Fab';
import { ListGroup } from '@/components/lists/ListGroup';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { rateHistory, type GstRateRule } from './gstRateRule';
import { fetchHsnCode, type HsnCode } from './hsnCode';
import { describeRate, rulePeriod } from './rateTexts';

/** One HSN code with its past, present and future rates, and their sources. */
export function HsnDetailScreen({ navigation, route }: ScreenProps<'HsnDetail'>) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { id } = route.params;
  const hsn = useScreenData(() => fetchHsnCode(api, id), [id]);
  // Worked out again at each render, so the rate in force is judged by the day that useNow gives
  // then and not by one kept from the opening of the screen.
  const today = todayIst(useNow());
  // Decides on the add button, the pencils and the wording of the empty state. Without it the
  // screen can still be read.
  const canManage = canOrgWide('settings.manage');
  // The code isn't known before the data has arrived, so until then there is no title to pass on.
  useHeaderTitle(navigation, hsn.data && t('setup.hsnDetail.title', { code: hsn.data.code }));

  // The form takes the whole loaded code, so nothing opens before there is one. A missing rule
  // means that a rate is added. Buttons must call this inside a function of their own, as the add
  // button does, or the press event would arrive as the rule.
  const openRule = (rule?: GstRateRule) =>
    hsn.data && navigation.navigate('RateRuleForm', { hsn: hsn.data, rule });

  return (
    <DataScreen
      testID="hsn-detail-screen"
      query={hsn}
      skeleton="detail"
      refreshable
      maxWidth="list"
      fab={
        canManage &&
        hsn.data && (
          <Fab
            icon="plus"
            label={t('setup.hsnDetail.addRate')}
            onPress={() => openRule()}
            testID="rule-add"
          />
        )
      }
    >
      {(loaded) => {
        // Below, the rule in force is recognized by identity (`rule === inForce`), so it has to be
        // one of the objects in latestFirst; a copy would leave every row unmarked. It is
        // undefined when no rule covers today.
        const { latestFirst, inForce } = rateHistory(loaded.rules, today);
        // The empty state depends on there being no rules at all, not on today's rate. A code
        // whose only rate starts next month shows its history, while the hero warns that there is
        // no rate today.
        return (
          <>
            <HsnHero hsn={loaded} inForce={inForce} />
            {latestFirst.length === 0 ? (
              <EmptyState
                icon="percent-outline"
                title={t('setup.hsnDetail.emptyTitle')}
                body={t(canManage ? 'setup.hsnDetail.emptyBodyAdmin' : 'setup.hsnDetail.emptyBody')}
              />
            ) : (
              <>
                <View style={styles.section}>
                  <SectionHeader title={t('setup.hsnDetail.history')} />
                  <AppCard>
                    <Timeline
                      items={latestFirst.map((rule) => ({
                        key: rule.id,
                        title: describeRate(rule),
                        meta: rulePeriod(rule),
                        current: rule === inForce,
                        tone: rule === inForce ? 'success' : 'neutral',
                        icon: rule === inForce ? 'check-circle-outline' : 'history',
                      }))}
                    />
                  </AppCard>
                </View>
                <ListGroup title={t('setup.hsnDetail.rates')} subtitle={t('setup.hsnDetail.ratesHint')}>
                  {latestFirst.map((rule) => (
                    <RuleRow
                      key={rule.id}
                      rule={rule}
                      isInForce={rule === inForce}
                      onEdit={canManage ? openRule : undefined}
                    />
                  ))}
                </ListGroup>
              </>
            )}
          </>
        );
      }}
    </DataScreen>
  );
}

/**
 * Takes the rule in force from the screen instead of looking for it, so it can't contradict the
 * rows. Without one, a warning stands in place of the figure.
 */
function HsnHero({ hsn, inForce }: { hsn: HsnCode; inForce: GstRateRule | undefined }) {
  const t = useT();
  const { colors, app } = useAppTheme();
  // Taken as a pair from one tone, so that the text stays readable on its background.
  const { container, onContainer } = app.tones.plum;
  // Runs even when there is no rule, so describeRate has to accept undefined. The result is used
  // only where a rule exists.
  const rate = describeRate(inForce);
  // The caption and the figure form a single accessible element with one label, so a screen reader
  // says them as one sentence and not as two fragments. The row wraps, which lets the rate drop
  // below a long description on a narrow screen.
  return (
    <AppCard testID="hsn-hero">
      <View style={styles.hero}>
        <Words style={styles.texts}>
          <RecordName>{t('setup.hsnDetail.title', { code: hsn.code })}</RecordName>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {hsn.description}
          </Text>
        </Words>
        {inForce ? (
          <View
            accessible
            role="img"
            aria-label={t('setup.hsnDetail.todayA11y', { rate })}
            style={[styles.today, { backgroundColor: container }]}
          >
            <Text variant="labelMedium" style={{ color: onContainer }}>
              {t('setup.hsnDetail.today')}
            </Text>
            <Text variant="titleLarge" style={[styles.figures, { color: onContainer }]}>
              {rate}
            </Text>
          </View>
        ) : (
          <StatusChip tone="warning" icon="alert-outline" label={t('setup.hsnDetail.noRateToday')} />
        )}
      </View>
    </AppCard>
  );
}

interface RuleRowProps {
  rule: GstRateRule;
  /**
   * Passed in because a row knows only its own rule and not which one applies today.
   */
  isInForce: boolean;
  /** Without it one may only look. */
  onEdit?: (rule: GstRateRule) => void;
}

function RuleRow({ rule, isInForce, onEdit }: RuleRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // The rate and the period are shown and also go into the label of the pencil, so that a screen
  // reader can tell the edit buttons of several rows apart.
  const rate = describeRate(rule);
  const period = rulePeriod(rule);
  const date = formatBusinessDate(rule.verifiedOn);
  // The pencil is drawn only if onEdit is given, which is how the screen withholds editing. The
  // source has a component of its own, so opening one reference leaves those of the other rows
  // closed.
  return (
    <View style={styles.rule} testID={`rule-${rule.id}`}>
      <View style={styles.head}>
        <View style={styles.texts}>
          <View style={styles.line}>
            <Text variant="titleMedium">{rate}</Text>
            {isInForce && <StatusChip size="sm" tone="success" label={t('setup.hsnDetail.inForce')} />}
          </View>
          <Text variant="bodyMedium">{period}</Text>
        </View>
        {onEdit && (
          <AppIconButton
            icon="pencil-outline"
            accessibilityLabel={t('setup.hsnDetail.editA11y', { rate, period })}
            onPress={() => onEdit(rule)}
          />
        )}
      </View>
      <View style={styles.line}>
        <SilentIcon icon="check-decagram-outline" size={16} color={colors.success} />
        <Text variant="bodyMedium" style={[styles.verified, { color: colors.onSurfaceVariant }]}>
          {t('setup.hsnDetail.verified', { name: rule.verifiedBy, date })}
        </Text>
      </View>
      <SourceChip source={rule.sourceReference} />
      {rule.notes && <Text variant="bodyMedium">{rule.notes}</Text>}
    </View>
  );
}

/** One line of a long reference, until it is pressed. */
function SourceChip({ source }: { source: string }) {
  const t = useT();
  const { colors } = useAppTheme();
  // Belongs to this chip alone. The rows are keyed by the rule's id, so an open reference stays
  // with its rule when the list is loaded again in another order.
  const [isOpen, setIsOpen] = useState(false);
  // The label contains the whole source even while one line is visible, so nobody has to open it
  // to hear it. An undefined numberOfLines lifts the limit. The fragment is needed because
  // TouchableRipple accepts a single child.
  return (
    <TouchableRipple
      borderless
      role="button"
      aria-label={t('setup.hsnDetail.sourceA11y', { source })}
      aria-expanded={isOpen}
      accessibilityHint={t(isOpen ? 'setup.hsnDetail.oneLine' : 'setup.hsnDetail.wholeSource')}
      rippleColor={colors.pressedOverlay}
      onPress={() => setIsOpen(!isOpen)}
      style={[styles.source, { backgroundColor: colors.surfaceContainerHigh }]}
    >
      <>
        <SilentIcon icon="file-document-outline" size={16} />
        <Text variant="bodyMedium" numberOfLines={isOpen ? undefined : 1} style={styles.texts}>
          {source}
        </Text>
        <TurningChevron isOpen={isOpen} size={20} />
      </>
    </TouchableRipple>
  );
}

/**
 * `texts` is shared by the hero, the head of a row and the source: its flex takes the width that
 * is left, so long text wraps or is cut instead of pushing the icons out.
 */
const styles = StyleSheet.create({
  hero: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  today: { padding: spacing.md, borderRadius: radius.control, alignItems: 'center' },
  figures: { fontVariant: ['tabular-nums'] },
  section: { gap: spacing.sm },
  rule: { gap: spacing.sm, padding: spacing.lg },
  head: { flexDirection: 'row' },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  verified: { flex: 1 },
  source: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 40,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: radius.control,
  },
});

/*
 * Lays out the answer of a substitutes lookup in one column: the notices and warnings, then the
 * list of candidates, then what was left out and which groups hold the product. It keeps no state
 * of its own; the caller passes the lookup, the id of the product being added and the callbacks,
 * and a callback that is left out takes its control away with it. The user's permission is read
 * here and decides whether the ways to the composition and the groups are offered. The wording of
 * stock, price and expiry comes from candidateTexts, the chips from substitute.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { excludedText, expiryText, groupsText, mrpText, stockText } from './candidateTexts';
import { flagChips, sourceChips, type SubstituteCandidate, type SubstituteLookup } from './substitute';
import { canManageSubstitutes } from '../access';

interface SubstitutesBodyProps {
  data: SubstituteLookup;
  /**
   * Without it the rows can't be pressed and show no chevron.
   */
  onOpen?: (candidate: SubstituteCandidate) => void;
  /**
   * Without it no row has an add button, so the list is for reading only.
   */
  onAdd?: (candidate: SubstituteCandidate) => void;
  /** The product that is being added; no other can be added until it is. */
  adding?: string | null;
  /**
   * Offered only to a user who manages substitutes, and only inside the composition warning, so
   * not when the status is "Matched" or there is no message.
   */
  onAddComposition?: () => void;
  /**
   * Offered to the same users, and only when at least one approved or waiting group is counted.
   */
  onOpenGroups?: () => void;
  /**
   * Also the prefix for the ids of the parts: "substitutes" gives "substitutes-add-calpol" for the
   * button of the product "calpol".
   */
  testID?: string;
}

/** The substitutes of a product, with everything that a pharmacist has to know before one is sold. */
export function SubstitutesBody({
  data,
  onOpen,
  onAdd,
  adding = null,
  onAddComposition,
  onOpenGroups,
  testID = 'substitutes',
}: SubstitutesBodyProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Hides the ways to make changes, not the messages: a user without the permission still reads
  // why nothing was compared.
  const isManager = canManageSubstitutes(useAuth());
  const { notice, compositionStatus, compositionMessage, candidates } = data;
  // Any other status counts as not matched, so one that is unknown here still shows its message,
  // with the label for checking the composition rather than adding one.
  const isMatched = compositionStatus === 'Matched';
  // This and the groups text are null when there is nothing to tell; with both null the block of
  // counts is not drawn at all.
  const excluded = excludedText(data.excluded);
  const groups = groupsText(data);

  // Needs a key because a phone's row puts the button into one array with the chips. Any id in
  // `adding` disables the buttons of all candidates, but only the matching one shows that it is
  // loading: with "calpol" being added, Calpol spins and Pacimol is merely disabled.
  const addButton = (candidate: SubstituteCandidate) => (
    <AppButton
      key="add"
      size="sm"
      variant="tonal"
      icon="cart-plus"
      title={t('substitutes.parts.add')}
      accessibilityLabel={t('substitutes.parts.addLabel', { name: candidate.name })}
      loading={adding === candidate.productId}
      disabled={adding !== null}
      onPress={() => onAdd?.(candidate)}
      testID={`${testID}-add-${candidate.productId}`}
    />
  );

  // A missing, null or empty list of candidates leads to the same single row. Its text depends on
  // whether there was anything to compare by: with "NotStructured" and one approved group it is
  // the text for a finished comparison, with "NotStructured" and no group it explains the rule
  // instead.
  return (
    <View style={styles.body} testID={testID}>
      {notice && (
        <InfoNote testID={`${testID}-notice`} textTestID={`${testID}-notice-text`}>
          {notice}
        </InfoNote>
      )}
      {data.reviewRequired && (
        <InfoNote compact tone="warning" testID={`${testID}-review`}>
          {t('substitutes.parts.reviewRequired', {
            name: data.productName,
            schedule: data.schedule === 'ScheduleX' ? 'Schedule X' : 'Schedule H1',
          })}
        </InfoNote>
      )}
      {!isMatched && compositionMessage && (
        <InfoNote
          tone="warning"
          action={
            isManager && onAddComposition
              ? {
                  label: t(
                    compositionStatus === 'NotStructured'
                      ? 'substitutes.parts.addComposition'
                      : 'substitutes.parts.checkComposition',
                  ),
                  onPress: onAddComposition,
                  testID: `${testID}-add-composition`,
                }
              : undefined
          }
          testID={`${testID}-composition`}
          textTestID={`${testID}-composition-text`}
        >
          {compositionMessage}
        </InfoNote>
      )}
      <ListGroup
        title={t('substitutes.data.candidatesTitle')}
        subtitle={t('substitutes.parts.listSubtitle')}
        testID={`${testID}-list`}
      >
        {candidates?.length ? (
          candidates.map((candidate) => (
            <CandidateRow
              key={candidate.productId}
              candidate={candidate}
              onPress={onOpen && (() => onOpen(candidate))}
              action={onAdd && addButton(candidate)}
              testID={`${testID}-candidate-${candidate.productId}`}
            />
          ))
        ) : (
          <ListRow
            leading={{ icon: 'swap-horizontal', tone: 'slate' }}
            title={t('substitutes.parts.emptyTitle')}
            description={t(
              isMatched || (data.approvedGroups ?? 0) > 0
                ? 'substitutes.parts.emptyMatched'
                : 'substitutes.parts.emptyRule',
            )}
            descriptionLines={4}
            testID={`${testID}-empty`}
          />
        )}
      </ListGroup>
      {(excluded || groups) && (
        <View style={styles.counts}>
          {excluded && (
            <Text
              variant="bodyMedium"
              style={{ color: colors.onSurfaceVariant }}
              testID={`${testID}-excluded`}
            >
              {excluded}
            </Text>
          )}
          {groups && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID={`${testID}-groups`}>
              {groups}
            </Text>
          )}
          {groups && isManager && onOpenGroups && (
            <AppButton
              size="sm"
              variant="text"
              icon="account-check-outline"
              title={t('substitutes.parts.groups')}
              onPress={onOpenGroups}
              testID={`${testID}-open-groups`}
            />
          )}
        </View>
      )}
    </View>
  );
}

interface CandidateRowProps {
  candidate: SubstituteCandidate;
  /**
   * The chevron is drawn only when this is given.
   */
  onPress?: () => void;
  /** Stands at the end of the row. */
  action?: ReactElement;
  testID?: string;
}

/** A product that could replace another: what is in it, what is there of it, and what to mind. */
function CandidateRow({ candidate, onPress, action, testID }: CandidateRowProps) {
  const t = useT();
  const { productId, name, manufacturerName, composition } = candidate;
  // The compact size changes two things: the facts stand on lines of their own, and the action
  // moves below the texts.
  const isPhone = useResponsive().sizeClass === 'compact';
  // The expiry is null for a candidate without one, so the phone's layout filters the facts before
  // it joins them; otherwise an empty line would remain.
  const facts = [stockText(candidate), mrpText(candidate), expiryText(candidate)];
  // What to mind comes before why it is offered. The key is taken out of the chip because React
  // wants it set directly, not spread with the other props.
  const below = [...flagChips(t, candidate), ...sourceChips(t, candidate)].map(({ key, ...chip }) => (
    <StatusChip key={key} size="sm" {...chip} />
  ));
  // Without chips and without an action below, `below` is false rather than an empty array.
  return (
    <ListRow
      leading={{ icon: 'pill', tone: 'teal' }}
      title={name}
      titleLines={4}
      description={metaLine(manufacturerName, composition)}
      descriptionLines={3}
      meta={isPhone ? facts.filter(Boolean).join('\n') : metaLine(facts)}
      // At the end of a phone's row the action would leave the texts a third of it.
      below={isPhone && action ? [...below, action] : below.length > 0 && below}
      trailing={isPhone ? undefined : action}
      chevron={Boolean(onPress)}
      onPress={onPress}
      testID={testID ?? `substitute-${productId}`}
    />
  );
}

/**
 * Aligning the counts to the start keeps the groups button as wide as its title instead of
 * stretching it over the column.
 */
const styles = StyleSheet.create({
  body: { gap: spacing.md },
  counts: { alignItems: 'flex-start', gap: spacing.xs },
});

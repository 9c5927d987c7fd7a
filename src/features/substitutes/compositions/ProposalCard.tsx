import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { outcomeOf } from '@/data/outcomeOf';
import type { Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { fetchProposal, type CompositionProposal, type ProposedIngredient } from './composition';
import { proposalLineNeedsAttention } from './compositionForm';
import { releaseLabel, strengthText } from './compositionTexts';

interface ProposalCardProps {
  product: Product;
  /** Whether a composition is confirmed: then a proposal is made only when somebody asks for it. */
  isConfirmed: boolean;
  onUse: (proposal: CompositionProposal) => void;
}

interface ProposalState {
  status: 'idle' | 'loading' | 'ready' | 'error' | 'used';
  proposal?: CompositionProposal;
  error?: Error;
  /** What the product said when it was read. */
  basis?: string;
}

/** What the server reads from the label: a draft for the pharmacist to check, never more. */
export function ProposalCard({ product, isConfirmed, onUse }: ProposalCardProps) {
  const t = useT();
  const { api } = useAuth();
  const [{ status, proposal, error, basis }, setState] = useState<ProposalState>({ status: 'idle' });
  const hasBegun = useRef(false);
  const { id, name, composition, dosageForm } = product;
  const says = [name, composition, dosageForm].join('\n');

  const suggest = async () => {
    setState({ status: 'loading' });
    const { result, failure } = await outcomeOf(() => fetchProposal(api, id));
    setState(
      failure ? { status: 'error', error: failure } : { status: 'ready', proposal: result, basis: says },
    );
  };

  const keepUp = useEffectEvent(() => {
    const isFirst = !hasBegun.current;
    hasBegun.current = true;
    const isOutdated = status === 'ready' && basis !== says;
    if ((isFirst && !isConfirmed) || isOutdated) void suggest();
  });
  useEffect(() => keepUp(), [says, status]);

  if (status === 'used') {
    return (
      <InfoNote testID="composition-proposal-used">{t('substitutes.composition.proposalUsed')}</InfoNote>
    );
  }
  if (status === 'ready' && proposal) {
    return (
      <Proposal
        proposal={proposal}
        onUse={() => {
          onUse(proposal);
          setState({ status: 'used' });
        }}
        onDismiss={() => setState({ status: 'idle' })}
      />
    );
  }
  return (
    <AppCard
      icon="text-recognition"
      title={t('substitutes.composition.readTitle')}
      subtitle={t('substitutes.composition.readSubtitle')}
      testID="composition-proposal"
    >
      <Text variant="bodyMedium">{t('substitutes.composition.readBody')}</Text>
      {error && (
        <InfoNote compact tone="error" accessibilityLiveRegion="polite">
          {formMessage(error) || t('substitutes.composition.readFailed')}
        </InfoNote>
      )}
      <AppButton
        variant="tonal"
        icon="auto-fix"
        title={t(error ? 'common.actions.tryAgain' : 'substitutes.composition.suggest')}
        loading={status === 'loading'}
        onPress={() => void suggest()}
        testID="composition-suggest"
      />
    </AppCard>
  );
}

interface ReadyProps {
  proposal: CompositionProposal;
  onUse: () => void;
  onDismiss: () => void;
}

function Proposal({ proposal, onUse, onDismiss }: ReadyProps) {
  const t = useT();
  const { sourceText, notice, complete, releaseType, ingredients } = proposal;
  return (
    <AppCard
      icon="text-recognition"
      title={t('substitutes.composition.suggestedTitle')}
      subtitle={sourceText ? `“${sourceText}”` : t('substitutes.composition.fromName')}
      actions={
        <>
          <AppButton
            variant="text"
            title={t('substitutes.composition.dismiss')}
            onPress={onDismiss}
            testID="composition-proposal-dismiss"
          />
          <AppButton
            variant="tonal"
            icon="arrow-down"
            title={t('substitutes.composition.useDraft')}
            disabled={ingredients.length === 0 && !releaseType}
            onPress={onUse}
            testID="composition-proposal-use"
          />
        </>
      }
      testID="composition-proposal"
    >
      {notice && (
        <InfoNote compact testID="composition-proposal-notice">
          {notice}
        </InfoNote>
      )}
      <View style={styles.chips}>
        <StatusChip
          tone={complete ? 'success' : 'warning'}
          label={t(complete ? 'substitutes.composition.readInFull' : 'substitutes.composition.needsChecking')}
        />
        <StatusChip
          tone={releaseType ? 'neutral' : 'warning'}
          label={
            releaseType
              ? t('substitutes.composition.releaseChip', { release: releaseLabel(releaseType) })
              : t('substitutes.composition.releaseNotNamed')
          }
        />
      </View>
      {ingredients.length === 0 ? (
        <Text variant="bodyMedium">{t('substitutes.composition.noLines')}</Text>
      ) : (
        <ListGroup variant="plain" style={styles.rows}>
          {ingredients.map((line, index) => (
            <ProposedRow key={index} line={line} testID={`composition-proposal-line-${index}`} />
          ))}
        </ListGroup>
      )}
    </AppCard>
  );
}

function ProposedRow({ line, testID }: { line: ProposedIngredient; testID: string }) {
  const t = useT();
  const { text, match, ingredientName, strength, problem } = line;
  // On a phone an amount at the end of the row would leave the names a third of it.
  const isPhone = useResponsive().sizeClass === 'compact';
  const amount = strength == null ? t('substitutes.composition.strengthNotRead') : strengthText(line);
  const needsAttention = proposalLineNeedsAttention(line);
  const found =
    match === 'Alias'
      ? t('substitutes.composition.matchedAlias', { name: ingredientName ?? '' })
      : ingredientName;
  return (
    <ListRow
      leading={
        needsAttention ? { icon: 'alert-outline', status: 'warning' } : { icon: 'check', status: 'success' }
      }
      title={text ?? ''}
      titleLines={3}
      description={match === 'None' ? t('substitutes.composition.notMatched') : found}
      meta={isPhone ? amount : null}
      trailing={!isPhone && <Text variant="labelLarge">{amount}</Text>}
      below={problem && <StatusChip size="sm" tone="warning" label={problem} />}
      testID={testID}
    />
  );
}

const styles = StyleSheet.create({
  /** Rows have sides of their own. */
  rows: { marginHorizontal: -spacing.lg },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});

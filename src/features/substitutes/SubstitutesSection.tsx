/*
 * Shows on a product's page how its composition stands and which substitutes there are. The
 * section checks the right to view and then hands the product to two parts, which load their data
 * separately, so one can fail or still be loading while the other is already shown. Both react to
 * a failure with a way to load again. Managing rights decide whether the composition opens for
 * editing, and a separate right decides whether substitutes are looked up.
 */
import { formMessage } from '@/api/formErrors';
import { StatusChip } from '@/components/display/StatusChip';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { SkeletonCard } from '@/components/states/Skeleton';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { canLookUpSubstitutes, canManageSubstitutes } from './access';
import { fetchSubstitutes } from './candidates/substitute';
import { SubstitutesBody } from './candidates/SubstitutesBody';
import { fetchComposition } from './compositions/composition';
import { compositionSummary, confirmedText } from './compositions/compositionTexts';

interface SubstitutesSectionProps {
  productId: string;
  navigation: RecordNavigation;
}

/** The substitutes of a product, and whether a pharmacist has confirmed its composition. */
export function SubstitutesSection({ productId, navigation }: SubstitutesSectionProps) {
  const t = useT();
  const { branch, can } = useAuth();
  // The queries live in the child components, so without this right they are never mounted and
  // nothing is requested.
  if (!can('catalog.view')) return null;
  return (
    <>
      <SectionHeader
        title={t('substitutes.section.title')}
        subtitle={
          branch?.name
            ? t('substitutes.section.fromCatalogAt', { branch: branch.name })
            : t('substitutes.section.fromCatalog')
        }
      />
      <CompositionRow productId={productId} navigation={navigation} />
      <Candidates productId={productId} navigation={navigation} />
    </>
  );
}

function CompositionRow({ productId, navigation }: SubstitutesSectionProps) {
  const t = useT();
  const auth = useAuth();
  const isManager = canManageSubstitutes(auth);
  const {
    status,
    data: composition,
    error,
    reload,
  } = useOptionalQuery(() => fetchComposition(auth.api, productId), [productId], { staleMs: 0 });
  // An error isn't caught here: it goes on to the row below, which shows the message and loads
  // again when pressed.
  if (status === 'idle' || status === 'unavailable') return null;
  if (status === 'loading') return <SkeletonCard lines={2} />;

  const notConfirmed = t(
    isManager ? 'substitutes.section.notConfirmedManage' : 'substitutes.section.notConfirmedView',
  );
  // Stays falsy without an error. With one it always holds a text, since the general message steps
  // in when `formMessage` gives none; the row relies on that to tell the two cases apart.
  const failure = error && (formMessage(error) || t('substitutes.section.compositionFailed'));
  const openEditor = () => navigation.navigate('CompositionEditor', { productId });

  // A failure comes before everything else in the row: its text replaces the summary, the chevron
  // goes, and a press reloads, for managers and others alike. Without a failure a press opens the
  // editor for managers and does nothing for others. The chip needs `matchable` to be exactly
  // false, so it doesn't appear when there is no composition.
  return (
    <ListGroup>
      <ListRow
        title={t(composition ? 'substitutes.section.confirmed' : 'substitutes.section.structured')}
        description={failure ?? (compositionSummary(composition) || notConfirmed)}
        descriptionLines={4}
        meta={composition && confirmedText(composition)}
        leading={{ icon: 'flask-outline', tone: 'indigo' }}
        below={
          composition?.matchable === false && (
            <StatusChip
              size="sm"
              tone="warning"
              icon="alert-outline"
              label={composition.problem || t('substitutes.section.notMatchable')}
            />
          )
        }
        chevron={isManager && !failure}
        onPress={failure ? () => void reload() : isManager ? openEditor : undefined}
        accessibilityHint={
          failure
            ? t('substitutes.section.retryHint')
            : isManager
              ? t('substitutes.section.openHint')
              : undefined
        }
        testID="product-composition"
      />
    </ListGroup>
  );
}

function Candidates({ productId, navigation }: SubstitutesSectionProps) {
  const t = useT();
  const auth = useAuth();
  const mayLookUp = canLookUpSubstitutes(auth);
  const branchId = auth.branch?.branchId ?? '';
  // The branch is part of the key as well as of the request, so switching branches looks the
  // substitutes up again for the new one.
  const { status, data, error, reload } = useOptionalQuery(
    () => fetchSubstitutes(auth.api, productId, branchId),
    [productId, branchId],
    { enabled: mayLookUp, staleMs: 0 },
  );

  // Comes before the checks of the status, because a query that isn't enabled has no result to
  // wait for and the user should learn why.
  if (!mayLookUp) return <InfoNote compact>{t('substitutes.section.noAccess')}</InfoNote>;
  if (status === 'loading') return <SkeletonCard lines={3} />;
  if (status === 'error') {
    return (
      <InfoNote tone="error" action={{ label: t('common.actions.tryAgain'), onPress: () => void reload() }}>
        {formMessage(error) || t('substitutes.section.loadFailed')}
      </InfoNote>
    );
  }
  // Covers the remaining states without data, in which there is neither an error to show nor
  // anything to wait for.
  if (!data) return null;
  // Opening a substitute goes to that substitute's id, while adding a composition uses the product
  // this section is about; the renaming to `id` keeps the two apart.
  return (
    <SubstitutesBody
      data={data}
      onOpen={({ productId: id }) => navigation.navigate('ProductDetail', { id })}
      onAddComposition={() => navigation.navigate('CompositionEditor', { productId })}
      onOpenGroups={() => navigation.navigate('SubstitutionGroups')}
    />
  );
}

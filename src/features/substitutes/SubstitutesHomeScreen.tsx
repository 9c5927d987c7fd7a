/*
 * Shows the entry page for substitutes: a note, two rows that lead to the groups and the
 * ingredients, and a closing hint. The right to view the catalog decides between this page and a
 * locked one, and also whether the waiting groups are counted. The right to manage substitutes
 * changes only the wording of the hint, so both rows open for everyone who can view.
 */
import { StatusChip } from '@/components/display/StatusChip';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { canManageSubstitutes } from './access';
import { countWaitingGroups } from './groups/substitutionGroup';

/** Explains substitutes, and leads to the records that pharmacists keep for them. */
export function SubstitutesHomeScreen({ navigation }: ScreenProps<'Substitutes'>) {
  const t = useT();
  const auth = useAuth();
  const canView = auth.can('catalog.view');
  // The count is an extra: until it is there, or if it can't be had, it stands at 0 and the chip
  // is left out while the rows work as usual. Without the right to view, the request isn't
  // enabled.
  const { data: waiting = 0 } = useOptionalQuery(() => countWaitingGroups(auth.api), [], {
    enabled: canView,
  });

  // Stays below the hooks, because React needs the same hooks to run in the same order on each
  // render, also when the rights change.
  if (!canView) {
    return (
      <LockedScreen
        title={t('substitutes.home.lockedTitle')}
        body={t('substitutes.home.lockedBody')}
        testID="substitutes-home"
      />
    );
  }
  return (
    <ScreenContainer testID="substitutes-home" maxWidth="list">
      <InfoNote testID="substitutes-home-note">{t('substitutes.home.note')}</InfoNote>
      <ListGroup>
        <ListRow
          chevron
          leading={{ icon: 'swap-horizontal', tone: 'teal' }}
          title={t('substitutes.home.groupsTitle')}
          description={t('substitutes.home.groupsDescription')}
          descriptionLines={3}
          below={
            waiting > 0 && (
              <StatusChip
                size="sm"
                tone="warning"
                icon="account-clock-outline"
                label={t('substitutes.home.awaiting', { count: waiting })}
              />
            )
          }
          onPress={() => navigation.navigate('SubstitutionGroups')}
          testID="substitutes-groups"
        />
        <ListRow
          chevron
          leading={{ icon: 'flask-outline', tone: 'indigo' }}
          title={t('substitutes.home.ingredientsTitle')}
          description={t('substitutes.home.ingredientsDescription')}
          descriptionLines={3}
          onPress={() => navigation.navigate('Ingredients')}
          testID="substitutes-ingredients"
        />
      </ListGroup>
      <InfoNote compact tone="neutral">
        {t(canManageSubstitutes(auth) ? 'substitutes.home.hintManage' : 'substitutes.home.hintView')}
      </InfoNote>
    </ScreenContainer>
  );
}

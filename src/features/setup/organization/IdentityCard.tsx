/*
 * Shows who the business is beside how complete its profile is, from two sources. The heading,
 * trade name and PAN come from `profile`, which typing doesn't change, while the turnover chip,
 * progress bar and add buttons follow `fields`, the current state of the form. One result of
 * `profileItems` drives all three of the latter, so they can't disagree.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { STATUS_ICONS } from '@/components/display/icons';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  profileItems,
  TURNOVER_BANDS,
  type OrganizationProfile,
  type ProfileFields,
} from './organizationProfile';

/**
 * Each `item` has to be a key of what `profileItems` returns, and is also what `onAdd` receives to
 * find the field on the form. The order here is the order of the buttons.
 */
const CONTACTS = [
  { item: 'phone', label: 'setup.org.addPhone' },
  { item: 'email', label: 'setup.org.addEmail' },
  { item: 'registeredAddress', label: 'setup.org.addAddress' },
] as const;

interface IdentityCardProps {
  profile: OrganizationProfile;
  /** The fields as they stand on the form. */
  fields: ProfileFields;
  /** Leads to the field of what is missing; not for who may only look. */
  onAdd?: (item: (typeof CONTACTS)[number]['item']) => void;
}

/** The name of the business, and how complete its profile would be if it were saved now. */
export function IdentityCard({ profile, fields, onAdd }: IdentityCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { legalName, tradeName, pan } = profile;
  const items = profileItems(fields);
  // An item counts in full or not at all. With only the legal name given, one of five items is
  // done, so `share` is 0.2 and the bar says 20%. The divisor is taken from the object itself, so
  // an item added to `profileItems` changes the percentage without a change here.
  const done = Object.values(items).filter(Boolean).length;
  const share = done / Object.keys(items).length;
  // Only contact details get a button. A missing legal name or turnover lowers the percentage but
  // isn't offered here.
  const missing = CONTACTS.filter(({ item }) => !items[item]);

  // The avatar follows the name as it is typed and falls back to the one in `profile` when the
  // field is blank, so it has a name to show even while the field is being rewritten.
  return (
    <AppCard testID="org-identity">
      <View style={styles.head}>
        <Avatar name={fields.legalName.trim() || legalName} size={56} />
        <View style={styles.texts}>
          <Text role="heading" variant="titleLarge">
            {legalName}
          </Text>
          {tradeName && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {t('setup.org.tradingAs', { name: tradeName })}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.line}>
        <StatusChip
          icon={STATUS_ICONS.locked}
          label={`PAN ${pan}`}
          accessibilityLabel={t('setup.org.panFixed', { pan })}
        />
        {items.turnover ? (
          <StatusChip
            tone="info"
            icon="chart-line"
            label={t('setup.org.turnover', { band: TURNOVER_BANDS[fields.turnoverBand] })}
          />
        ) : (
          <StatusChip tone="warning" icon="alert-outline" label={t('setup.org.turnoverNotDeclared')} />
        )}
      </View>
      <ProgressBar
        value={share}
        tone={share < 1 ? 'primary' : 'success'}
        label={t('setup.org.complete', { percent: Math.round(share * 100) })}
      />
      {onAdd && missing.length > 0 && (
        <View style={[styles.line, styles.toAdd]}>
          {missing.map(({ item, label }) => (
            <AppButton
              key={item}
              size="sm"
              variant="text"
              icon="plus"
              title={t(label)}
              onPress={() => onAdd(item)}
              testID={`org-add-${item}`}
            />
          ))}
        </View>
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  toAdd: { marginLeft: -spacing.md },
});

/*
 * Presents a loaded supplier as a stack of cards: a profile with quick actions, the business
 * facts, then contact, address and notes where there are any. Nothing is fetched here. The one
 * thing that can be changed is whether the supplier is active, and its outcome goes up through
 * `onChanged` or `onRefused`, since the caller owns the data. `addressOf` turns the address parts
 * into the lines of the address card.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import type { GstState } from '@/components/fields/address';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FactCell } from '@/components/lists/FactCell';
import { callNumber } from '@/features/customers/callNumber';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { openLink } from '@/platform/openLink';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { setSupplierActive, termsLabel, type Supplier } from './supplier';

interface SupplierFactsProps {
  supplier: Supplier;
  states: readonly GstState[];
  /**
   * Gets the supplier as it is after the switch; the caller has to put it on the page, as no copy
   * is kept here.
   */
  onChanged: (supplier: Supplier) => void;
  /**
   * Takes no record, so the caller has to fetch the present state itself if it wants to show it.
   */
  onRefused: () => void;
}

/**
 * Least width of a cell in both grids. Two cells side by side thus take at least 320 and three
 * take 480, gaps not counted, which is why the column counts are upper limits only.
 */
const NARROWEST_FACT = 160;

/** All details of a supplier. */
export function SupplierFacts({ supplier, states, onChanged, onRefused }: SupplierFactsProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { name, contactPerson, phone, email, notes } = supplier;
  // An empty string stands for no address, and the card below is left out on exactly that value.
  const postalAddress = addressOf(supplier, states);

  // Two ways of treating gaps: the business card keeps all four cells and fills a null with a text
  // or a dash, so that a missing GSTIN or licence is seen as missing. Contact details and notes
  // vanish instead, and the contact card goes when all three of its values are absent. Activation
  // is offered only with the permission to manage suppliers; its `send` passes the given key on to
  // `setSupplierActive` unchanged.
  return (
    <>
      <Profile supplier={supplier} />
      <AppCard title={t('suppliers.form.business')} icon="domain">
        <ResponsiveGrid minItemWidth={NARROWEST_FACT} maxColumns={2}>
          <FactCell tabular label="GSTIN" value={supplier.gstin ?? t('suppliers.form.unregistered')} />
          <FactCell
            label={t('suppliers.form.state')}
            value={localizeWord('stateName', supplier.stateName ?? '—')}
          />
          <FactCell
            label={t('suppliers.form.creditAllowed')}
            value={termsLabel(t, supplier.paymentTermsDays)}
          />
          <FactCell
            label={t('suppliers.form.licences')}
            value={supplier.drugLicenceNumbers ?? t('suppliers.form.notAdded')}
          />
        </ResponsiveGrid>
      </AppCard>
      {(contactPerson || phone || email) && (
        <AppCard title={t('suppliers.form.contact')} icon="account-outline">
          <ResponsiveGrid minItemWidth={NARROWEST_FACT} maxColumns={3}>
            {contactPerson && <FactCell label={t('suppliers.form.contactPerson')} value={contactPerson} />}
            {phone && <FactCell tabular label={t('suppliers.form.phone')} value={phone} />}
            {email && <FactCell label={t('suppliers.form.email')} value={email} />}
          </ResponsiveGrid>
        </AppCard>
      )}
      {postalAddress !== '' && (
        <AppCard title={t('suppliers.form.address')} icon="map-marker-outline">
          <FactCell label={t('suppliers.form.postalAddress')} value={postalAddress} />
        </AppCard>
      )}
      {notes && (
        <AppCard title={t('suppliers.form.notesTitle')} icon="note-text-outline">
          <Text variant="bodyLarge">{notes}</Text>
        </AppCard>
      )}
      {can('suppliers.manage') && (
        <ActivationZone
          record={supplier}
          stop={{
            hint: t('suppliers.form.deactivateHint'),
            button: t('suppliers.form.deactivateButton'),
            title: t('suppliers.form.deactivateTitle'),
            message: t('suppliers.form.deactivateMessage', { name }),
            confirm: t('suppliers.form.deactivate'),
          }}
          resume={{
            hint: t('suppliers.form.inactiveHint'),
            button: t('suppliers.form.activateButton'),
            title: t('suppliers.form.activateTitle'),
            message: t('suppliers.form.activateMessage', { name }),
            confirm: t('suppliers.form.activate'),
          }}
          send={({ id }, isActive, key) => setSupplierActive(api, id, isActive, key)}
          onDone={onChanged}
          onRefused={onRefused}
          testID="supplier-activation"
        />
      )}
    </>
  );
}

/** Who it is, and how to reach them. */
function Profile({ supplier }: { supplier: Supplier }) {
  const t = useT();
  const { colors } = useAppTheme();
  // The contact person, phone and email are shown again in the contact card; here they serve for
  // recognising the supplier and for the buttons.
  const { name, contactPerson, stateName, phone, email } = supplier;
  // An active supplier gets no chip for it, only an inactive one is marked. Registration and terms
  // always have a chip, and the tone tells the cases apart: terms of 30 days give `info`, terms of
  // 0 give `neutral`. The row of buttons needs a phone or an email, and each button needs its own
  // value. A mail link that cannot be opened is passed over silently; the `catch` keeps the
  // rejected promise from going unhandled.
  return (
    <AppCard testID="supplier-profile">
      <View style={styles.names}>
        <Avatar name={name} size={56} />
        <View style={styles.texts}>
          <RecordName>{name}</RecordName>
          {contactPerson && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {contactPerson}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.chips}>
        {!supplier.isActive && <StatusChip variant="outline" label={t('suppliers.form.inactive')} />}
        <StatusChip
          tone={supplier.isRegistered ? 'success' : 'neutral'}
          label={t(supplier.isRegistered ? 'suppliers.form.registered' : 'suppliers.form.unregistered')}
        />
        {stateName && <StatusChip label={localizeWord('stateName', stateName)} />}
        <StatusChip
          tone={supplier.paymentTermsDays > 0 ? 'info' : 'neutral'}
          label={termsLabel(t, supplier.paymentTermsDays)}
        />
      </View>
      {(phone || email) && (
        <ButtonsRow>
          {phone && (
            <AppButton
              variant="tonal"
              icon="phone"
              title={t('suppliers.form.call')}
              accessibilityLabel={t('suppliers.form.callName', { name })}
              onPress={() => callNumber(phone)}
            />
          )}
          {email && (
            <AppButton
              variant="tonal"
              icon="email-outline"
              title={t('suppliers.form.email')}
              accessibilityLabel={t('suppliers.form.emailName', { name })}
              onPress={() => void openLink(Promise.resolve(`mailto:${email}`)).catch(() => undefined)}
            />
          )}
        </ButtonsRow>
      )}
    </AppCard>
  );
}

/** As on an envelope: the state by its name alone. */
function addressOf({ address }: Supplier, states: readonly GstState[]): string {
  if (!address) return '';
  // Drops null, undefined and empty parts before joining, so no separator is left hanging: a city
  // without a district gives the city alone, with no comma.
  const joined = (parts: (string | null | undefined)[], between: string) =>
    parts.filter(Boolean).join(between);
  // Looked up by the code in the address itself, not taken from the supplier's `stateName`. An
  // unknown code ends in an empty name rather than in the bare code.
  const { name: state = '' } = states.find(({ code }) => code === address.stateCode) ?? {};
  // City with district, and state with PIN code, are joined first, so that each pair takes one
  // line or none. With line1 "L1", no line2, a district "D" and no city, state "S" and PIN
  // "100001", the result is the three lines "L1", "D" and "S 100001".
  return joined(
    [
      address.line1,
      address.line2,
      joined([address.city, address.district], ', '),
      joined([localizeWord('stateName', state), address.pinCode], ' '),
    ],
    '\n',
  );
}

/**
 * `flex: 1` gives the texts the width left over beside the avatar, so a long name wraps inside the
 * card.
 */
const styles = StyleSheet.create({
  names: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginVertical: spacing.md },
});

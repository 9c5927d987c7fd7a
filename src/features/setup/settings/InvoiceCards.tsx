/*
 * Draws the invoice card and the e-invoicing card of the settings form. Neither keeps state:
 * values come from `fields`, and edits go up through `change` or the properties that `text`
 * returns. The chosen rounding rule also goes to a preview that runs an example bill through
 * `roundBill`. The second card compares its guidance with that of the first, so that the same
 * words are not shown twice.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FadeInView } from '@/components/motion/FadeInView';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { LearnMore } from './LearnMore';
import {
  HSN_DIGITS,
  roundBill,
  ROUNDING_EXAMPLE,
  roundingOptions,
  type InvoiceRounding,
  type OrganizationSettings,
} from './organizationSettings';
import type { SettingsForm } from './SellingAndStockCards';

/**
 * Takes the shared form properties and adds two that only this card needs.
 */
interface InvoicesCardProps extends SettingsForm {
  /** How many HSN digits a business of this size has to print. */
  guidance: string;
  /**
   * Run by the action in the guidance note.
   */
  onOpenProfile: () => void;
}

/**
 * The segments and the switch are locked through `canEdit`, whereas the two text inputs get their
 * lock from `text`. The HSN choice 8 is labelled in words, any other by its digits, so a 4 would
 * read "4". The guidance is passed in apart from `fields` and does not follow edits to the draft.
 */
export function InvoicesCard({ fields, change, canEdit, text, guidance, onOpenProfile }: InvoicesCardProps) {
  const t = useT();
  return (
    <AppCard
      icon="receipt-text-outline"
      iconTone="blue"
      title={t('setup.settings.invoices.title')}
      subtitle={t('setup.settings.invoices.subtitle')}
    >
      <SegmentedField
        label={t('setup.settings.invoices.hsnDigits')}
        value={fields.hsnDigitsOnInvoice}
        options={HSN_DIGITS.map((value) => ({
          value,
          label: value === 8 ? t('setup.settings.invoices.hsnFull') : String(value),
        }))}
        onChange={(hsnDigitsOnInvoice) => change({ hsnDigitsOnInvoice })}
        disabled={!canEdit}
        testID="settings-hsn"
      />
      <InfoNote
        compact
        action={{ label: t('setup.settings.invoices.openProfile'), onPress: onOpenProfile }}
        testID="settings-hsn-guidance"
      >
        {guidance}
      </InfoNote>
      <SegmentedField
        label={t('setup.settings.invoices.rounding')}
        value={fields.invoiceRounding}
        options={roundingOptions(t)}
        onChange={(invoiceRounding) => change({ invoiceRounding })}
        disabled={!canEdit}
        testID="settings-rounding"
      />
      <RoundingPreview rule={fields.invoiceRounding} />
      <AppTextInput
        {...text('deliveryChargeSac')}
        label={t('setup.settings.invoices.deliverySac')}
        keyboardType="number-pad"
        helper={t('setup.settings.invoices.deliverySacHint')}
        testID="settings-delivery-sac"
      />
      <AppTextInput
        {...text('deliveryChargeDefault')}
        label={t('setup.settings.invoices.deliveryDefault')}
        prefix="₹"
        keyboardType="decimal-pad"
        helper={t('setup.settings.invoices.deliveryDefaultHint')}
        testID="settings-delivery-default"
      />
      <SwitchRow
        label={t('setup.settings.invoices.atSellPrice')}
        description={t('setup.settings.invoices.atSellPriceHint')}
        value={fields.billAtSellPrice}
        onValueChange={(billAtSellPrice) => change({ billAtSellPrice })}
        disabled={!canEdit}
        testID="settings-sell-price"
      />
    </AppCard>
  );
}

/**
 * Shows the effect of the rule before it is saved. The rule is the key of the fading part, so a
 * new choice mounts it again and replays the fade. The live region lies outside that key and stays
 * mounted, which lets a screen reader announce the new text.
 */
function RoundingPreview({ rule }: { rule: InvoiceRounding }) {
  const t = useT();
  const { colors } = useAppTheme();
  // Both amounts are in paise and are compared before any division, so "stays" means that not one
  // paisa changed.
  const rounded = roundBill(ROUNDING_EXAMPLE, rule);
  // `formatInr` takes rupees, hence the division: 12,340 paise would go in as 123.4.
  const bill = formatInr(ROUNDING_EXAMPLE / 100);
  return (
    <View aria-live="polite" style={[styles.box, { backgroundColor: colors.surfaceContainerHighest }]}>
      <FadeInView key={rule} duration="fast" from={{ opacity: 0.4, translateY: 0 }}>
        <Text variant="titleSmall">
          {rounded === ROUNDING_EXAMPLE
            ? t('setup.settings.billStays', { bill })
            : t('setup.settings.billBecomes', { bill, rounded: formatInr(rounded / 100) })}
        </Text>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t(`setup.settings.roundingNote.${rule}`)}
        </Text>
      </FadeInView>
    </View>
  );
}

/**
 * Asks only for the two guidance texts; the editable values come through `fields`.
 */
interface EInvoicingCardProps extends SettingsForm {
  settings: Pick<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'>;
}

/**
 * The confirmation input is drawn only while the switch is on. Its text lives in the draft, and
 * the switch changes nothing but `eInvoicingEnabled`, so hiding the input does not clear what was
 * typed.
 */
export function EInvoicingCard({ fields, change, canEdit, text, settings }: EInvoicingCardProps) {
  const t = useT();
  const { hsnDigitsGuidance, eInvoicingGuidance } = settings;
  // When both texts are equal, a short pointer to the earlier note takes the place of the repeated
  // text. With no e-invoicing guidance the note is left out altogether, whatever this comparison
  // gives.
  const isSaidAbove = eInvoicingGuidance === hsnDigitsGuidance;
  return (
    <AppCard
      icon="file-certificate-outline"
      iconTone="green"
      title={t('setup.settings.einvoicing.title')}
      subtitle={t('setup.settings.einvoicing.subtitle')}
    >
      <SwitchRow
        label={t('setup.settings.einvoicing.applies')}
        description={t('setup.settings.einvoicing.appliesHint')}
        value={fields.eInvoicingEnabled}
        onValueChange={(eInvoicingEnabled) => change({ eInvoicingEnabled })}
        disabled={!canEdit}
        testID="settings-einvoicing"
      />
      {eInvoicingGuidance && (
        <InfoNote compact testID="settings-einvoicing-guidance">
          {isSaidAbove ? t('setup.settings.einvoicing.seeNote') : eInvoicingGuidance}
        </InfoNote>
      )}
      <LearnMore topic={t('setup.settings.einvoicing.topic')} text={t('setup.settings.einvoicing.learn')} />
      {fields.eInvoicingEnabled && (
        <AppTextInput
          {...text('eInvoicingConfirmation')}
          label={t('setup.settings.einvoicing.confirmedBy')}
          testID="settings-einvoicing-confirmation"
        />
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  box: { padding: spacing.md, borderRadius: radius.control },
});

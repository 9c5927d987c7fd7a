/*
 * Draws the settings cards for credit, loyalty, stock and adjustments, and defines the properties
 * that the settings cards share. The cards keep no state and save nothing themselves. Switches and
 * chips report through `change`, while text inputs take their value, handler and error from
 * `text`. The owner of the draft passes the new `fields` back down, and the cards are drawn again
 * from them.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { FilterChips } from '@/components/lists/FilterChips';
import { formatInr } from '@/format/money';
import { parseDecimal } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { LearnMore } from './LearnMore';
import { USUAL_EXPIRY_WARNINGS, type SettingsFields, type TypedSetting } from './organizationSettings';

/** The properties of each card of the settings form. */
export interface SettingsForm {
  /**
   * Typed settings are held as text, even the numeric ones, so a card that needs a number has to
   * parse it.
   */
  fields: SettingsFields;
  /**
   * Takes only the settings that changed, as in `change({ loyaltyEnabled: true })`.
   */
  change: (changes: Partial<SettingsFields>) => void;
  /**
   * Each card has to apply this to its switches and chips itself; `text` already brings it to the
   * text inputs.
   */
  canEdit: boolean;
  /** For the text field of that setting. */
  text: (name: TypedSetting) => Partial<AppTextInputProps>;
}

/**
 * Turning credit sales off does not hide, lock or clear the limit. Only the hint below it changes.
 */
export function CreditCard({ fields, change, canEdit, text }: SettingsForm) {
  const t = useT();
  const limit = parseDecimal(fields.defaultCreditLimit);

  // The switch is asked first, so no amount is previewed while credit sales are off. With sales
  // on, a typed 5000 is previewed through `formatInr(5000)`, and text that does not parse to a
  // finite number gets no hint, which avoids previewing a meaningless amount.
  function limitHint(): string | undefined {
    if (!fields.creditSalesEnabled) return t('setup.settings.credit.limitOff');
    return Number.isFinite(limit)
      ? t('setup.settings.limitPreview', { amount: formatInr(limit) })
      : undefined;
  }

  return (
    <AppCard
      icon="notebook-outline"
      title={t('setup.settings.credit.title')}
      subtitle={t('setup.settings.credit.subtitle')}
    >
      <SwitchRow
        label={t('setup.settings.credit.allow')}
        description={t('setup.settings.credit.allowHint')}
        value={fields.creditSalesEnabled}
        onValueChange={(creditSalesEnabled) => change({ creditSalesEnabled })}
        disabled={!canEdit}
        testID="settings-credit-sales"
      />
      <LearnMore topic={t('setup.settings.credit.topic')} text={t('setup.settings.credit.learn')} />
      <View style={styles.dependent}>
        <AppTextInput
          {...text('defaultCreditLimit')}
          label={t('setup.settings.credit.limit')}
          prefix="₹"
          keyboardType="decimal-pad"
          helper={limitHint()}
          testID="settings-credit-limit"
        />
      </View>
    </AppCard>
  );
}

/**
 * Both number inputs stay on the card whether loyalty is on or off, so the rates can be set before
 * it is turned on.
 */
export function LoyaltyCard({ fields, change, canEdit, text }: SettingsForm) {
  const t = useT();
  return (
    <AppCard
      icon="star-circle-outline"
      iconTone="indigo"
      title={t('setup.settings.loyalty.title')}
      subtitle={t('setup.settings.loyalty.subtitle')}
    >
      <SwitchRow
        label={t('setup.settings.loyalty.allow')}
        description={t('setup.settings.loyalty.allowHint')}
        value={fields.loyaltyEnabled}
        onValueChange={(loyaltyEnabled) => change({ loyaltyEnabled })}
        disabled={!canEdit}
        testID="settings-loyalty"
      />
      <FormGrid>
        <AppTextInput
          {...text('loyaltyPointsPer100')}
          label={t('setup.settings.loyalty.per100')}
          keyboardType="decimal-pad"
          helper={t('setup.settings.loyalty.per100Hint')}
          testID="settings-loyalty-per100"
        />
        <AppTextInput
          {...text('loyaltyPointValue')}
          label={t('setup.settings.loyalty.value')}
          prefix="₹"
          keyboardType="decimal-pad"
          helper={t('setup.settings.loyalty.valueHint')}
          testID="settings-loyalty-value"
        />
      </FormGrid>
    </AppCard>
  );
}

/**
 * The input and the chips write the same setting, so a picked chip also fills the input. The usual
 * warnings are turned into strings because `nearExpiryDays` is held as text: the number 30 would
 * not equal a typed "30". Somebody who may not edit sees no chips at all, only the locked input.
 */
export function StockCard({ fields, change, canEdit, text }: SettingsForm) {
  const t = useT();
  return (
    <AppCard
      icon="calendar-alert"
      iconTone="rose"
      title={t('setup.settings.stock.title')}
      subtitle={t('setup.settings.stock.subtitle')}
    >
      <AppTextInput
        {...text('nearExpiryDays')}
        label={t('setup.settings.stock.warn')}
        suffix={t('setup.settings.stock.days')}
        keyboardType="number-pad"
        helper={t('setup.settings.stock.warnHint')}
        testID="settings-near-expiry"
      />
      {canEdit && (
        <FilterChips
          value={fields.nearExpiryDays}
          options={USUAL_EXPIRY_WARNINGS.map(String).map((days) => ({
            value: days,
            label: t('setup.settings.expiryPick', { days }),
            accessibilityLabel: t('setup.settings.expiryPickA11y', { days }),
          }))}
          onChange={(nearExpiryDays) => change({ nearExpiryDays })}
          animate={false}
          accessibilityLabel={t('setup.settings.stock.warn')}
          testID="settings-near-expiry-pick"
        />
      )}
    </AppCard>
  );
}

/**
 * Has no typed setting and therefore leaves `text` unused; its only value is the switch, which is
 * reported as a boolean.
 */
export function AdjustmentsCard({ fields, change, canEdit }: SettingsForm) {
  const t = useT();
  return (
    <AppCard
      icon="scale-balance"
      iconTone="teal"
      title={t('setup.settings.adjustments.title')}
      subtitle={t('setup.settings.adjustments.subtitle')}
    >
      <SwitchRow
        label={t('setup.settings.adjustments.allow')}
        description={t('setup.settings.adjustments.allowHint')}
        value={fields.allowSelfApprovedAdjustments}
        onValueChange={(allowSelfApprovedAdjustments) => change({ allowSelfApprovedAdjustments })}
        disabled={!canEdit}
        testID="settings-self-approval"
      />
      <LearnMore topic={t('setup.settings.adjustments.topic')} text={t('setup.settings.adjustments.learn')} />
    </AppCard>
  );
}

/**
 * The indent shows that the limit belongs to the credit switch above it. It is a matter of looks
 * only and locks nothing.
 */
const styles = StyleSheet.create({
  dependent: { paddingLeft: spacing.lg },
});

/*
 * Draws the form for a new customer's name and mobile number, with a way back to the search. The
 * draft belongs to the caller: each edit sends a copy of it through onChange, and the fields show
 * what comes back.
 */
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { mobileProblem } from '../mobile';
import type { NewCustomer } from './newCustomer';

interface NewCustomerFieldsProps {
  customer: NewCustomer;
  onChange: (customer: NewCustomer) => void;
  onBack: () => void;
}

/**
 * A lower limit only: a number with more digits also counts as whole.
 */
const MOBILE_DIGITS = 10;

/** Name and mobile of a customer who is new to the pharmacy. */
export function NewCustomerFields({ customer, onChange, onBack }: NewCustomerFieldsProps) {
  const t = useT();
  const { name, mobile } = customer;
  // Worked out for unfinished numbers too, as the helper text appears with any problem, while the
  // error waits for enough digits. With "98200 123" the digits left are 8, so a problem shows the
  // helper but no error. canBeAdded uses the same mobileProblem, so the draft cannot be added in
  // the meantime.
  const problem = mobileProblem(mobile);
  // A number that is still being typed is short, not wrong.
  const isWhole = mobile.replace(/\D/g, '').length >= MOBILE_DIGITS;

  return (
    <>
      <AppButton
        size="sm"
        variant="text"
        icon="arrow-left"
        title={t('billing.customerPicker.back')}
        onPress={onBack}
        style={styles.back}
      />
      <AppTextInput
        autoFocus
        label={t('billing.customerPicker.name')}
        value={name}
        onChangeText={(text) => onChange({ ...customer, name: text })}
        autoCapitalize="words"
        testID="new-customer-name"
      />
      <AppTextInput
        label={t('billing.customerPicker.mobile')}
        value={mobile}
        onChangeText={(text) => onChange({ ...customer, mobile: text })}
        keyboardType="phone-pad"
        error={isWhole ? problem : null}
        helper={problem ? t('billing.customerPicker.mobileHelper') : undefined}
        testID="new-customer-mobile"
      />
      <InfoNote compact>{t('billing.customerPicker.businessNote')}</InfoNote>
    </>
  );
}

const styles = StyleSheet.create({
  /** Its arrow stands over the fields' edge. */
  back: { alignSelf: 'flex-start', marginLeft: -spacing.lg },
});

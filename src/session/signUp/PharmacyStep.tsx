/*
 * Draws the last step of the sign-up, a form made from PHARMACY_FIELDS with a button that creates
 * the pharmacy. The state is picked from a list if signup.gstStates holds one; otherwise its code
 * is typed like the other fields. Both ways write the same stateCode through typePharmacy, so
 * signup.complete needn't know which was used.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';
import { stateOptions } from '@/components/fields/addressTexts';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { IN_CAPITALS, PHARMACY_FIELDS } from '@/features/platform/pharmacies/pharmacyFields';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { Signup } from './useSignup';

/** The business and its first branch. */
export function PharmacyStep({ signup }: { signup: Signup }) {
  // The pharmacy starts as an empty object, so the inputs below fall back to an empty text for
  // fields not yet typed. Capitals for the fields in IN_CAPITALS are only a hint to the keyboard
  // here; typePharmacy stores the text as it comes.
  const t = useT();
  return (
    <AppCard title={t('auth.signup.pharmacyTitle')} icon="store-outline">
      <View style={styles.content}>
        {PHARMACY_FIELDS.map((field) =>
          field === 'stateCode' && signup.gstStates ? (
            <SelectField
              key={field}
              label={t('setup.address.state')}
              value={signup.pharmacy.stateCode ?? ''}
              options={stateOptions(signup.gstStates)}
              onChange={(code) => signup.typePharmacy(field, code)}
              error={signup.errorOf(field)}
              testID="signup-stateCode"
            />
          ) : (
            <AppTextInput
              key={field}
              container="card"
              label={t(`platform.organizations.fields.${field}`)}
              value={signup.pharmacy[field] ?? ''}
              onChangeText={(text) => signup.typePharmacy(field, text)}
              error={signup.errorOf(field)}
              helper={field === 'branchCode' ? t('auth.signup.branchCodeHelper') : undefined}
              autoCapitalize={IN_CAPITALS.includes(field) ? 'characters' : 'words'}
              testID={`signup-${field}`}
            />
          ),
        )}
        <InfoNote>{t('auth.signup.laterNote')}</InfoNote>
        <AppButton
          title={t('auth.signup.finish')}
          icon="store-plus-outline"
          fullWidth
          loading={signup.busy}
          onPress={() => void signup.complete()}
          testID="signup-complete"
        />
      </View>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg },
});

/*
 * Shows the form for one dated GST rate of an HSN code and sends it as a new rule or as a change
 * to an existing one. The code and the optional rule arrive as route params; useDraft keeps the
 * rule as text fields, which the cards read and write back through change. Saving first checks the
 * fields with faultsOf, then converts them with inputOf and sends them through draft.save. Faults
 * found here and errors from the server appear at the same inputs. The form is left only after a
 * save that succeeded.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { DateField } from '@/components/fields/DateField';
import { SelectChip } from '@/components/fields/SelectChip';
import { SaveBar } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { FormGrid } from '@/components/layout/FormGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { Collapsible } from '@/components/motion/Collapsible';
import { useDraft } from '@/data/useDraft';
import { todayIst } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  addRateRule,
  fieldsOf,
  faultsOf,
  inputOf,
  saveRateRule,
  treatmentOptions,
  USUAL_RATES,
  type RuleFields,
} from './gstRateRule';
import { fetchHsnCode } from './hsnCode';
import { ruleSummary } from './rateTexts';

/**
 * The fields that have a plain text input. The dates and the treatment have controls of their own
 * and are not listed.
 */
const TYPED = ['ratePercent', 'cessPercent', 'sourceReference', 'verifiedBy', 'notes'];

/** Adds a GST rate to an HSN code, or changes one. */
export function RateRuleFormScreen({ navigation, route }: ScreenProps<'RateRuleForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { hsn, rule } = route.params;
  // Without a rule, fieldsOf starts a taxable one that was verified today. A reload fetches the
  // code again and puts the rule with the same id into the route params, so the draft is handed
  // the server's present copy. If no rule has that id, the param becomes undefined.
  const draft = useDraft(rule, (edited) => fieldsOf(edited, todayIst()), {
    reload: async () => {
      const { rules } = await fetchHsnCode(api, hsn.id);
      navigation.setParams({ rule: rules.find(({ id }) => id === rule?.id) });
    },
    maybeSaved: t('setup.common.maybeSaved'),
  });
  const { base, fields, isChanged, change } = draft;
  const { run, busy, error } = draft.save;
  // Holds what the last attempt to save found. Each attempt replaces the whole set, so a message
  // stays while the field is edited and goes with the next attempt.
  const [faults, setFaults] = useState<ReturnType<typeof faultsOf>>({});
  const [hasTips, setHasTips] = useState(false);
  // A rule with a cess above 0 opens with the cess input; a new rule, or one with 0, shows the
  // button instead. Nothing sets this back to false, so an opened input stays open when the
  // treatment changes to Exempt and back.
  const [hasCess, setHasCess] = useState((rule?.cessPercent ?? 0) > 0);
  const errors = fieldErrors(error, { typed: TYPED });
  const summary = ruleSummary(fields);

  const save = async () => {
    // The checks below use this result and not the faults state, which still has its old value
    // until the next render.
    const found = faultsOf(fields);
    setFaults(found);
    // The message belongs to an input inside a Collapsible, so that has to open for the user to
    // see why nothing was sent.
    if (found.cessPercent) setHasCess(true);
    if (Object.keys(found).length > 0) return;
    // A new rule carries the key from run as its idempotency key. A change carries the id and
    // version of base instead, so it must start from the rule that the draft was made from.
    const saved = await run((key) =>
      base ? saveRateRule(api, base, inputOf(fields)) : addRateRule(api, hsn.id, inputOf(fields), key),
    );
    // Both requests resolve to true, so without a result nothing is confirmed and the form stays
    // open with its fields.
    if (!saved) return;
    show(t('setup.rateForm.saved'), { tone: 'success' });
    leaveForm({ navigation, route });
  };

  // Wires an input to its field by name. A fault found here wins over the server's error for the
  // same field. The treatment is excluded because it is one of a fixed set and not free text; the
  // rate card wires it by hand.
  const text = (name: Exclude<keyof RuleFields, 'treatment'>) => ({
    value: fields[name],
    onChangeText: (typed: string) => change({ [name]: typed }),
    error: faults[name] ?? errors[name],
  });

  // The percent inputs exist only while the treatment is Taxable, but their text stays in the
  // draft and returns with them. The chips compare text, not numbers: 18 selects the 18% chip,
  // 18.0 does not. Only the server's errors can reach the treatment, as faultsOf has no check for
  // it.
  const rateCard = (
    <AppCard icon="percent-outline" iconTone="plum" title={t('setup.rateForm.rate')}>
      <View style={styles.fields}>
        <ChoiceChips
          label={t('setup.rateForm.treatment')}
          value={fields.treatment}
          options={treatmentOptions(t)}
          onChange={(treatment) => change({ treatment })}
          error={errors.treatment}
          testID="rule-treatment"
        />
        {fields.treatment === 'Taxable' && (
          <>
            <AppTextInput
              {...text('ratePercent')}
              label={t('setup.rateForm.gstRate')}
              keyboardType="decimal-pad"
              suffix="%"
              testID="rule-rate"
            />
            <View style={styles.chips}>
              {USUAL_RATES.map(String).map((rate) => (
                <SelectChip
                  key={rate}
                  shape="pill"
                  label={`${rate}%`}
                  selected={fields.ratePercent === rate}
                  onPress={() => change({ ratePercent: rate })}
                  accessibilityLabel={t('setup.rateForm.ratePickA11y', { rate })}
                  testID={`rule-rate-pick-${rate}`}
                />
              ))}
            </View>
            {!hasCess && (
              <AppButton
                size="sm"
                variant="text"
                ownLine
                icon="plus"
                title={t('setup.rateForm.addCess')}
                onPress={() => setHasCess(true)}
              />
            )}
            <Collapsible expanded={hasCess}>
              <AppTextInput
                {...text('cessPercent')}
                label={t('setup.rateForm.cess')}
                helper={t('setup.rateForm.cessHint')}
                keyboardType="decimal-pad"
                suffix="%"
                testID="rule-cess"
              />
            </Collapsible>
          </>
        )}
      </View>
    </AppCard>
  );

  // Only the last day may stay blank: inputOf then sends null, which means that the rate has no
  // end yet. A blank first day is a fault.
  const periodCard = (
    <AppCard icon="calendar-range" iconTone="blue" title={t('setup.rateForm.period')}>
      <FormGrid>
        <DateField
          {...text('effectiveFrom')}
          label={t('setup.rateForm.from')}
          helper={t('setup.rateForm.fromHint')}
          quickPicks={['today']}
          testID="rule-from"
        />
        <DateField
          {...text('effectiveTo')}
          label={t('setup.rateForm.to')}
          helper={t('setup.rateForm.toHint')}
          quickPicks={[]}
          allowFuture
          optional
          testID="rule-to"
        />
      </FormGrid>
    </AppCard>
  );

  // Of these fields faultsOf checks only the day of verification, so a message at one of the
  // others comes from the server.
  const sourceCard = (
    <AppCard icon="file-certificate-outline" iconTone="green" title={t('setup.rateForm.source')}>
      <FormGrid>
        <FormGrid.Full>
          <AppTextInput
            {...text('sourceReference')}
            label={t('setup.rateForm.notification')}
            multiline
            submitBehavior="blurAndSubmit"
            testID="rule-source"
          />
        </FormGrid.Full>
        <AppTextInput
          {...text('verifiedBy')}
          label={t('setup.rateForm.verifiedBy')}
          testID="rule-verified-by"
        />
        <DateField {...text('verifiedOn')} label={t('setup.rateForm.verifiedOn')} testID="rule-verified-on" />
        <FormGrid.Full>
          <AppTextInput {...text('notes')} label={t('setup.rateForm.notes')} multiline testID="rule-notes" />
        </FormGrid.Full>
      </FormGrid>
    </AppCard>
  );

  // An empty summary leaves the space in the save bar unused instead of rendering an empty Text.
  return (
    <ScreenContainer
      testID="rate-rule-form-screen"
      maxWidth="splitForm"
      footer={
        <SaveBar
          summary={
            summary !== '' && (
              <Text variant="bodyMedium" numberOfLines={2}>
                {summary}
              </Text>
            )
          }
          title={t('setup.rateForm.save')}
          isNew={rule === undefined}
          isChanged={isChanged}
          busy={busy}
          onSave={() => void save()}
          testID="rule-save"
        />
      }
    >
      <FormError message={formMessage(error)} />
      <AppCard
        variant="tonal"
        icon="percent-outline"
        iconTone="plum"
        title={t('setup.rateForm.hsnTitle', { code: hsn.code })}
        subtitle={hsn.description}
      >
        <DisclosureButton
          size="sm"
          title={t(hasTips ? 'setup.rateForm.hideTips' : 'setup.rateForm.howTo')}
          expanded={hasTips}
          onPress={() => setHasTips(!hasTips)}
        />
        <Collapsible expanded={hasTips}>
          <InfoNote compact>{t('setup.rateForm.tips')}</InfoNote>
        </Collapsible>
      </AppCard>
      <SplitColumns
        left={
          <>
            {rateCard}
            {periodCard}
          </>
        }
        right={sourceCard}
      />
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  fields: { gap: spacing.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});

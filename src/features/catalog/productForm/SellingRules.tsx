/*
 * Draws the card for schedule, narcotic flag, prescription, HSN code and storage, and reports
 * choices through change. The prescription switch has two sources: the user's own choice, and a
 * rule that follows from the other fields and locks the switch. The HSN code isn't chosen in this
 * card; its field asks the caller to open a picker.
 */
import { AppCard } from '@/components/cards/AppCard';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useT } from '@/i18n/useLanguage';

import { needsPrescription, prescriptionForcedBy, type FormPart } from './productFields';
import { scheduleOptions } from '../products/schedules';
import { storageOptions } from '../products/storage';

interface SellingRulesProps extends FormPart {
  /**
   * Takes the place of a list: the HSN field gets no options and an onChange that does nothing, so
   * opening it leads here.
   */
  onChooseHsn: () => void;
}

/** The fields of a product that billing checks before a sale. */
export function SellingRules({ fields, change, errors, onChooseHsn }: SellingRulesProps) {
  const t = useT();
  const { schedule, isNarcotic, hsnCode, hsnDescription, storage } = fields;
  // Null leaves the switch free. Otherwise it is disabled and its description gives the reason,
  // while requiresPrescription in the draft stays as it was. Going from Schedule H1 back to Not
  // scheduled therefore restores the earlier choice.
  const forcedBy = prescriptionForcedBy(fields);
  // Maps the reason to the last part of a translation key: narcotic gives
  // catalog.form.prescriptionForcedNarcotic.
  const hint = { schedule: 'prescriptionForced', narcotic: 'prescriptionForcedNarcotic' } as const;

  return (
    <AppCard title={t('catalog.form.rulesTitle')} subtitle={t('catalog.form.rulesSubtitle')}>
      <ChoiceChips
        variant="tiles"
        label={t('catalog.form.schedule')}
        value={schedule}
        options={scheduleOptions(t)}
        onChange={(chosen) => change({ schedule: chosen })}
        testID="product-schedule"
      />
      <SwitchRow
        label={t('catalog.form.narcotic')}
        description={t('catalog.form.narcoticHint')}
        value={isNarcotic}
        onValueChange={(isOn) => change({ isNarcotic: isOn })}
        testID="product-narcotic"
      />
      <SwitchRow
        label={t('catalog.form.prescription')}
        description={t(`catalog.form.${forcedBy ? hint[forcedBy] : 'prescriptionHint'}`)}
        icon={forcedBy ? 'lock-outline' : undefined}
        value={needsPrescription(fields)}
        onValueChange={(requiresPrescription) => change({ requiresPrescription })}
        disabled={forcedBy !== null}
        testID="product-prescription"
      />
      <SelectField
        label={t('catalog.form.hsn')}
        helper={t('catalog.form.hsnHelper')}
        value={hsnCode || null}
        valueLabel={[hsnCode, hsnDescription].filter(Boolean).join(' · ')}
        options={[]}
        onChange={() => undefined}
        onOpen={onChooseHsn}
        error={errors['product.hsnCode']}
        testID="product-hsn"
      />
      <SegmentedField
        label={t('catalog.form.storage')}
        value={storage}
        options={storageOptions(t)}
        onChange={(chosen) => change({ storage: chosen })}
        testID="product-storage"
      />
    </AppCard>
  );
}

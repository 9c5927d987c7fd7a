/*
 * Lets a user complete the products that a checked invoice names and the catalogue lacks, and
 * creates them together. The hook derives the proposals from the answer and the file on every
 * render and lays the typed edits over them, so the edits are the only part of a product that is
 * stored. The cards send changes back through the hook. After a successful creation the edits are
 * cleared and the caller is told, so that it can check the invoice again.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { saysTheSame } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import { ImportProblems } from '@/devices/imports/ImportProblems';
import type { CsvImport } from '@/devices/imports/useCsvImport';
import type { NewProductProposal } from '@/features/catalog/imports/catalogImport';
import { COLUMN_LABELS, type ImportColumn } from '@/features/catalog/imports/importColumns';
import { baseUnitOptions } from '@/features/catalog/products/baseUnitOptions';
import { PRESCRIPTION_SCHEDULES, scheduleOptions } from '@/features/catalog/products/schedules';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  createProducts,
  missingIn,
  unknownProducts,
  withEdits,
  type ProductEdits,
  type ProductsOutcome,
} from './productProposals';
import type { ReceiptImportRequest, ReceiptImportResult } from './supplierInvoice';

/**
 * What the hook needs of the import screen. The request, the list and the answer have to belong
 * together, because the line numbers in the answer are looked up in the rows of the file.
 */
interface CheckedInvoice {
  request: ReceiptImportRequest;
  supplierName: string;
  list: Pick<CsvImport, 'file' | 'mapping'>;
  answer: ReceiptImportResult | null;
  /** The catalogue has them now. */
  onCreated: () => void;
}

/**
 * Derived from the hook, so the component's props follow whatever the hook returns.
 */
type NewProductsTools = ReturnType<typeof useNewProducts>;

/** The products that a checked invoice names and the catalogue lacks, for whoever may add some. */
export function useNewProducts({ request, supplierName, list, answer, onCreated }: CheckedInvoice) {
  const t = useT();
  const { api, can } = useAuth();
  const { run, busy, error } = useAction();
  // Stands by the key of the proposal, the product's name in small letters, such as orvex cap. The
  // edits therefore outlast a new check that proposes the same product again.
  const [edits, setEdits] = useState<Record<string, ProductEdits>>({});
  // Keeps the hint about missing details back until the user has first tried to create the
  // products.
  const [hasTried, setHasTried] = useState(false);
  // The outcome together with the request it was for, so it can be hidden once the invoice on
  // screen differs.
  const [last, setLast] = useState<{ request: ReceiptImportRequest; outcome: ProductsOutcome } | null>(null);

  // Without an answer, a file or the permission there are no proposals, and so no cards and no
  // button.
  const proposals =
    answer && list.file && can('catalog.manage')
      ? unknownProducts(answer, list.file.rows, list.mapping).map((proposal) =>
          withEdits(proposal, edits[proposal.key]),
        )
      : [];
  // Judged after the edits are applied, so it turns to null as soon as the last gap is filled.
  const missing = missingIn(proposals);

  // Sends all proposals at once. The early returns keep the edits, so the user can correct
  // something and press again.
  const create = async () => {
    setHasTried(true);
    // Clears the earlier outcome first, so that old errors don't stand beside a new attempt.
    setLast(null);
    // Nothing is sent, but hasTried is set by now, which makes the problem visible.
    if (missing) return;
    const sourceDescription = t('purchasing.import.newProducts.source', {
      number: request.supplierInvoiceNumber,
      supplier: supplierName,
    });
    const about = { fileName: request.fileName, sourceDescription };
    const outcome = await run(() => createProducts(api, proposals, about));
    // Without an outcome there is nothing to record; the message of a failed action is shown
    // through problem.
    if (!outcome) return;
    // Stored before looking at the result, because a refusal has to be shown too, with its errors
    // under the cards.
    setLast({ request, outcome });
    if (!outcome.imported) return;
    // The products exist now, so their edits have done their work. The caller is told last, since
    // its new check is what makes the cards go away. The success banner stays, as it depends on
    // the request and not on the answer.
    setEdits({});
    setHasTried(false);
    onCreated();
  };

  return {
    proposals,
    // Merges over the latest state, so changes to different fields add up. The merge is shallow: a
    // units object replaces the earlier one as a whole.
    edit: ({ key }: NewProductProposal, changes: ProductEdits) =>
      setEdits((all) => ({ ...all, [key]: { ...all[key], ...changes } })),
    create: () => void create(),
    busy,
    problem: (hasTried && missing) || error?.message,
    /** What came of it, as long as it is about the invoice on screen. */
    outcome: last && saysTheSame(last.request, request) ? last.outcome : null,
  };
}

interface NewProductsProps {
  /**
   * Comes from the caller, which shares the same hook state with the rest of its screen.
   */
  products: NewProductsTools;
  /** Something else has to end first. */
  disabled: boolean;
}

/** Completes the products of an invoice that aren't in the catalogue, and adds all of them. */
export function NewProducts({ products, disabled }: NewProductsProps) {
  const t = useT();
  const { proposals, edit, create, busy, problem, outcome } = products;
  return (
    <>
      {outcome?.imported && <CreatedBanner {...outcome} />}
      {proposals.length > 0 && (
        <>
          <SectionHeader title={t('purchasing.import.newProducts.title')} />
          <InfoNote>{t('purchasing.import.newProducts.note')}</InfoNote>
          {proposals.map((product, index) => (
            <ProductCard
              key={product.key}
              product={product}
              onChange={(changes) => edit(product, changes)}
              testID={`new-product-${index}`}
            />
          ))}
          {outcome && !outcome.imported && (
            <>
              <FormError
                message={t('purchasing.import.newProducts.notCreated')}
                testID="new-products-failed"
              />
              <ImportProblems
                items={outcome.errors}
                lines={outcome.lines}
                columnName={(column) => COLUMN_LABELS[column as ImportColumn] ?? column}
                prefix="new-products-error"
                testID="new-products-errors"
              />
            </>
          )}
          <FormError message={problem} testID="new-products-problem" />
          <AppButton
            icon="package-variant-plus"
            title={t('purchasing.import.newProducts.create', { count: proposals.length })}
            loading={busy}
            disabled={disabled || busy}
            onPress={create}
            testID="new-products-create"
          />
        </>
      )}
    </>
  );
}

/**
 * Names the products that were made without an HSN code, so the user knows which ones still lack
 * it. The second sentence is left out if there are none.
 */
function CreatedBanner({ productsCreated, withoutHsn }: ProductsOutcome) {
  const t = useT();
  const added = t('purchasing.import.newProducts.created', { count: productsCreated });
  const left = t('purchasing.import.newProducts.withoutHsn', { names: withoutHsn.join(', ') });
  return (
    <InlineBanner
      tone="success"
      message={withoutHsn.length > 0 ? `${added} ${left}` : added}
      testID="new-products-created"
    />
  );
}

interface ProductCardProps {
  product: NewProductProposal;
  onChange: (changes: ProductEdits) => void;
  /**
   * The start of the test ids of the fields inside, such as new-product-0-schedule.
   */
  testID: string;
}

/**
 * Shows one proposal with the edits already in it, and reports each change as an edit of that
 * product.
 */
function ProductCard({ product, onChange, testID }: ProductCardProps) {
  const t = useT();
  const { name, schedule, baseUnit, packs, hsn, prescription } = product;
  // Such a schedule shows the switch as on and locks it. The user's own choice isn't overwritten,
  // so it shows again after a change to another schedule.
  const isPrescribed = PRESCRIPTION_SCHEDULES.includes(schedule);
  // The keys are in small letters because withEdits looks the units up that way.
  const unitsByPack = Object.fromEntries(packs.map((pack) => [pack.name.toLowerCase(), pack.units]));
  // Sends the units of all packs, since edit replaces the whole object. With 10's and Strip of 10
  // both at 10, typing 12 for the second sends 10 and 12; sending the 12 alone would drop what was
  // typed for the first.
  const changeUnits = (pack: string, units: string) => onChange({ units: { ...unitsByPack, [pack]: units } });
  return (
    <AppCard title={name} testID={testID}>
      <FormGrid>
        <SelectField
          label={t('catalog.form.schedule')}
          helper={schedule ? undefined : t('purchasing.import.newProducts.chooseSchedule')}
          value={schedule}
          options={scheduleOptions(t)}
          onChange={(chosen) => onChange({ schedule: chosen })}
          testID={`${testID}-schedule`}
        />
        <SelectField
          label={t('catalog.form.countedIn')}
          value={baseUnit}
          options={baseUnitOptions(t)}
          onChange={(chosen) => onChange({ baseUnit: chosen })}
          testID={`${testID}-unit`}
        />
        {packs.map((pack, index) => (
          <AppTextInput
            key={pack.name}
            label={t('purchasing.import.newProducts.units', { pack: pack.name })}
            keyboardType="number-pad"
            value={pack.units}
            onChangeText={(units) => changeUnits(pack.name.toLowerCase(), units)}
            testID={`${testID}-units-${index}`}
          />
        ))}
        <AppTextInput
          label={t('catalog.form.hsn')}
          helper={t('purchasing.import.newProducts.hsnHelper')}
          keyboardType="number-pad"
          value={hsn}
          onChangeText={(typed) => onChange({ hsn: typed })}
          testID={`${testID}-hsn`}
        />
        <FormGrid.Full>
          <SwitchRow
            label={t('catalog.form.prescription')}
            description={isPrescribed ? t('catalog.form.prescriptionForced') : undefined}
            value={isPrescribed || prescription}
            disabled={isPrescribed}
            onValueChange={(isOn) => onChange({ prescription: isOn })}
            testID={`${testID}-rx`}
          />
        </FormGrid.Full>
      </FormGrid>
    </AppCard>
  );
}

/*
 * Lists the pharmacies with a search, filter chips and a summary line, and opens a sheet for one
 * of them or a dialog that provisions a new one. One query feeds the list, the summary and the
 * sheet, and whatever changes a pharmacy ends by reloading it. Filter and search live in this
 * screen and are applied to the loaded records, so typing sends no request.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SearchInput } from '@/components/fields/SearchInput';
import { Fab } from '@/components/layout/Fab';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListRow } from '@/components/lists/ListRow';
import { RecordList } from '@/components/lists/RecordList';
import { FieldsDialog, type DialogField } from '@/components/overlays/FieldsDialog';
import { useDialogAbout, useOpening } from '@/components/overlays/useDialogAbout';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { formatInr, formatQuantity } from '@/format/money';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { CustomerSheet } from './CustomerSheet';
import {
  fetchPharmacies,
  formatSize,
  IN_CAPITALS,
  isOptional,
  matching,
  openPharmacy,
  OWNER_FIELDS,
  PHARMACY_FIELDS,
  PHARMACY_FILTERS,
  shownName,
  type OwnerField,
  type PlatformCustomer,
  type PharmacyField,
  type PharmacyFilter,
} from './platformCustomer';
import { staffLine, summaryOf } from './platformCustomerTexts';

/** Every pharmacy that uses the service, with what it uses. */
export function PlatformOrganizationsScreen() {
  const t = useT();
  const { api } = useAuth();
  const { colors } = useAppTheme();
  // Undefined until the first answer, so the filters stay away and the summary and list work on an
  // empty array until then.
  const pharmacies = useScreenData(() => fetchPharmacies(api));
  // The first entry of `PHARMACY_FILTERS` is the one chosen at the start, so the order of that
  // array matters.
  const [filter, setFilter] = useState<PharmacyFilter>(PHARMACY_FILTERS[0]);
  const [search, setSearch] = useState('');
  const [isProvisioning, setIsProvisioning] = useState(false);
  // Holds the id and not the record, so that the open sheet picks up the fresh record after each
  // reload.
  const sheet = useDialogAbout<string>();
  // Used as the sheet's `key`: a new value mounts a new sheet, so an error or a half-done block
  // from an earlier opening does not come back.
  const opening = useOpening(sheet.dialog.visible);
  // Looked up among all loaded pharmacies, not the filtered ones. A pharmacy blocked under the
  // `active` filter leaves the list, yet its sheet stays open and can show the banner. Without a
  // match no sheet is rendered.
  const opened = pharmacies.data?.find(({ id }) => id === sheet.item);

  // `listKey` joins the filter and the trimmed search, so spaces around the search do not count as
  // a new list. The summary is given all pharmacies and does not move with the filter.
  return (
    <>
      <RecordList
        testID="platform-organizations-screen"
        query={pharmacies}
        filters={
          pharmacies.data && (
            <>
              <SearchInput
                value={search}
                onChangeText={setSearch}
                placeholder={t('platform.customers.search')}
                testID="customers-search"
              />
              <FilterChips
                options={PHARMACY_FILTERS.map((value) => ({
                  value,
                  label: t(`platform.customers.filter.${value}`),
                }))}
                value={filter}
                onChange={setFilter}
                testID="customers-filter"
              />
            </>
          )
        }
        fab={
          <Fab
            icon="domain-plus"
            label={t('platform.organizations.add')}
            onPress={() => setIsProvisioning(true)}
            testID="platform-org-add"
          />
        }
        listKey={`${filter} ${search.trim()}`}
        listTestID="customers-list"
        sections={[{ key: 'pharmacies', items: matching(pharmacies.data ?? [], filter, search) }]}
        keyOf={({ id }) => id}
        renderRow={(pharmacy) => <PharmacyRow pharmacy={pharmacy} onOpen={sheet.open} />}
        header={
          <Text
            variant="bodyMedium"
            style={[styles.summary, { color: colors.onSurfaceVariant }]}
            testID="customers-summary"
          >
            {summaryOf(pharmacies.data ?? [])}
          </Text>
        }
        empty={
          <EmptyState
            icon="store-search-outline"
            title={t('platform.customers.none')}
            testID="customers-empty"
          />
        }
      />
      {opened && (
        <CustomerSheet
          key={opening}
          {...sheet.dialog}
          pharmacy={opened}
          reload={async () => (await pharmacies.reload())?.find(({ id }) => id === opened.id)}
          onChanged={() => void pharmacies.reload()}
        />
      )}
      <ProvisioningDialog
        visible={isProvisioning}
        onDismiss={() => setIsProvisioning(false)}
        onDone={() => {
          // Reached only after the server took the pharmacy. The dialog closes right away and the
          // reload runs on without being awaited, so the new row appears a little later.
          setIsProvisioning(false);
          void pharmacies.reload();
        }}
      />
    </>
  );
}

interface PharmacyRowProps {
  pharmacy: PlatformCustomer;
  /**
   * Takes the id because the screen looks the record up again by it.
   */
  onOpen: (id: string) => void;
}

function PharmacyRow({ pharmacy, onOpen }: PharmacyRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const now = useNow();
  // Decides where the blocked mark goes: at the end of a roomy row, or below the text of a crowded
  // one. The two conditions exclude each other, so the mark is never drawn twice.
  const isRoomy = useRoomyRows();
  const { id, blocked } = pharmacy;
  // False for a pharmacy that is not blocked, which leaves both places empty.
  const mark = blocked && (
    <Text variant="labelLarge" style={{ color: colors.error }} testID={`customer-${id}-blocked`}>
      {t('platform.customers.blocked')}
    </Text>
  );
  return (
    <ListRow
      title={shownName(pharmacy)}
      description={staffLine(pharmacy, now)}
      meta={t('platform.customers.rowMeta', {
        bills: formatQuantity(pharmacy.billsThisMonth),
        data: formatSize(pharmacy.dataBytes),
        ai: formatInr(pharmacy.aiCostThisMonthInr),
      })}
      leading={blocked ? { icon: 'store-off-outline', tone: 'rose' } : { icon: 'store', tone: 'green' }}
      trailing={isRoomy && mark}
      below={!isRoomy && mark}
      onPress={() => onOpen(id)}
      testID={`customer-${id}`}
    />
  );
}

/**
 * The `Record` type demands an entry for each owner field, so a new one does not compile until its
 * keyboard is settled here. `key` and `label` are left out because they are filled in further
 * down.
 */
const OWNER_INPUTS: Record<OwnerField, Partial<Omit<DialogField, 'key' | 'label'>>> = {
  adminUsername: { autoCapitalize: 'none' },
  adminDisplayName: { autoCapitalize: 'words' },
  adminPassword: { autoCapitalize: 'none', secure: true },
};

/**
 * Built once when the module loads, and therefore without labels, which need the current language.
 * Pharmacy fields come before owner fields, and that is the order of the form. `pan` becomes
 * required with a keyboard in capitals, while `tradeName` is optional and starts its words with
 * capitals. The keyboard setting is only a help in typing; the capitals that the server gets are
 * made when the payload is built.
 */
const PROVISIONING_FIELDS: readonly (Omit<DialogField, 'label'> & { key: PharmacyField | OwnerField })[] = [
  ...PHARMACY_FIELDS.map((key) => ({
    key,
    required: !isOptional(key),
    autoCapitalize: IN_CAPITALS.includes(key) ? ('characters' as const) : ('words' as const),
  })),
  ...OWNER_FIELDS.map((key) => ({ key, required: true, ...OWNER_INPUTS[key] })),
];

interface ProvisioningDialogProps {
  visible: boolean;
  onDismiss: () => void;
  onDone: () => void;
}

/**
 * Adds the labels and sends the form; whether it is visible is up to the screen.
 */
function ProvisioningDialog({ visible, onDismiss, onDone }: ProvisioningDialogProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  return (
    <FieldsDialog
      visible={visible}
      title={t('platform.organizations.add')}
      message={t('platform.organizations.addBody')}
      fields={PROVISIONING_FIELDS.map((field) => ({
        ...field,
        label: t(`platform.organizations.fields.${field.key}`),
      }))}
      confirmLabel={t('platform.organizations.provision')}
      maybeSaved={t('platform.organizations.maybeSaved')}
      onDismiss={onDismiss}
      onConfirm={async (values, idempotencyKey) => {
        // The key belongs to the dialog, which keeps it over repeated tries, so a second confirm
        // after an unclear failure does not provision twice. A refusal throws here and skips the
        // lines below, leaving the form open with what was typed.
        await openPharmacy(api, values, idempotencyKey);
        show(t('platform.organizations.added'), { tone: 'success' });
        onDone();
      }}
      testID="platform-org-dialog"
    />
  );
}

/**
 * Digits of equal width keep the summary from shifting when its numbers change.
 */
const styles = StyleSheet.create({
  summary: { fontVariant: ['tabular-nums'] },
});

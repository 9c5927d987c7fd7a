/*
 * Lets the user search HSN codes in a dialog and hands the chosen one, or null for none, to the
 * caller. The typed text drives the search, and its answer becomes rows that show the code, its
 * rate and its description. When the answer to the present text holds no codes, a message takes
 * their place, with a way to the tax master for users who may change it.
 */
import { formMessage } from '@/api/formErrors';
import { CardList } from '@/components/display/CardList';
import { FormError } from '@/components/feedback/FormError';
import { ListRow } from '@/components/lists/ListRow';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { EmptyState } from '@/components/states/EmptyState';
import { useSearch } from '@/data/useSearch';
import { SearchDialog, useSearchText } from '@/devices/search/SearchDialog';
import { fetchHsnCodes, looksLikeHsn, type HsnCode } from '@/features/setup/taxMaster/hsnCode';
import { describeRate } from '@/features/setup/taxMaster/rateTexts';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';

interface HsnPickerProps extends DialogControl {
  /** The code that there is now; it can be taken away. */
  value?: string;
  /** Null takes the code away. */
  onPick: (code: HsnCode | null) => void;
  /**
   * Called from the button under an empty result, which gets its label only if the user may manage
   * settings and the TaxMaster screen exists.
   */
  onOpenTaxMaster: () => void;
}

/** Searches the business's own tax master for an HSN code; products with other codes can't be billed. */
export function HsnPicker({ visible, value = '', onPick, onDismiss, onOpenTaxMaster }: HsnPickerProps) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { text, setText } = useSearchText(visible, value);
  const term = text.trim();
  const { found, answeredTerm, error, searching } = useSearch(text, (search) => fetchHsnCodes(api, search), {
    enabled: visible,
  });
  const codes = found?.items ?? [];
  // The list is also empty before the first answer and after a failure, so both are ruled out. The
  // answer must belong to the present term too: after an empty answer for "30", typing "3004" must
  // not say "no match" until its own answer is there.
  const isEmpty = found && !error && answeredTerm === term && codes.length === 0;
  const canAddCodes = canOrgWide('settings.manage');

  // Codes that can't be linked stay in the list but are disabled and described as headings, so the
  // user sees that they exist. The row that takes the code away appears only if there is one.
  return (
    <SearchDialog
      visible={visible}
      title={t('catalog.form.hsn')}
      placeholder={t('catalog.hsnPicker.search')}
      text={text}
      onChangeText={setText}
      searching={searching}
      onDismiss={onDismiss}
      testID="hsn-picker"
      searchTestID="hsn-search"
    >
      <FormError message={formMessage(error)} />
      <CardList divided={false}>
        {value !== '' && <ListRow dense title={t('catalog.form.notSet')} onPress={() => onPick(null)} />}
        {codes.map((code) => (
          <ListRow
            dense
            key={code.id}
            title={`${code.code} · ${rateText(t, code)}`}
            description={
              code.linkable
                ? code.description
                : t('catalog.hsnPicker.headingOnly', { description: code.description })
            }
            descriptionLines={4}
            disabled={!code.linkable}
            selected={code.code === value}
            onPress={() => onPick(code)}
            testID={`hsn-${code.code}`}
          />
        ))}
      </CardList>
      {isEmpty && (
        <EmptyState
          compact
          icon="magnify-close"
          title={emptyTitle(t, term)}
          body={t(canAddCodes ? 'catalog.hsnPicker.emptyBody' : 'catalog.hsnPicker.askAdmin')}
          actionLabel={
            canAddCodes && hasScreen('TaxMaster') ? t('catalog.hsnPicker.openTaxMaster') : undefined
          }
          onAction={onOpenTaxMaster}
        />
      )}
    </SearchDialog>
  );
}

/** A code without a rule of its own is charged by the rule of a heading above it. */
function rateText(t: Translate, { code, effectiveRate }: HsnCode): string {
  // A code 300490 whose rate was matched by 3004 is shown with the rate and that heading. If the
  // matched code is 300490 itself, or there is no effective rate, the text from describeRate
  // stands alone.
  const rate = describeRate(effectiveRate);
  return effectiveRate && effectiveRate.matchedCode !== code
    ? t('catalog.hsnPicker.fromHeading', { rate, code: effectiveRate.matchedCode })
    : rate;
}

function emptyTitle(t: Translate, term: string): string {
  // Checked first, so that a typed code is named as missing from the master; other words just get
  // "no match". The term comes in trimmed, so spaces alone count as nothing typed.
  if (looksLikeHsn(term)) return t('catalog.hsnPicker.notInMaster', { code: term });
  return t(term ? 'catalog.hsnPicker.noMatch' : 'catalog.hsnPicker.emptyTitle');
}

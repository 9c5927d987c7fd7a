/*
 * Asks for the branch, document, prefix and digits of a new numbering and shows the first number
 * it would give. One object, `numbering`, is worked out from the fields on each render and feeds
 * both the preview and the request, so what is shown is what is sent. The length of the preview
 * decides whether the dialog can be confirmed. The parent holds `visible` and learns of a success
 * through `onAdded`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  addNumbering,
  documentTypeOptions,
  firstNumberOf,
  LONG_NUMBER,
  MAX_NUMBER_LENGTH,
  PREFIX_TOKENS,
  typedPrefix,
  USUAL_FORMAT,
  USUAL_WIDTHS,
  type DocumentType,
  type NumberingSeries,
} from './numberingSeries';
import type { BranchSummary } from '../branches/branch';

interface AddNumberingProps {
  visible: boolean;
  branches: readonly BranchSummary[];
  /** The numberings that there are, also retired ones. */
  series: readonly NumberingSeries[];
  /**
   * Called only after a numbering was saved. The dialog doesn't hide itself, so closing it is up
   * to the parent.
   */
  onAdded: () => void;
  onDismiss: () => void;
}

/**
 * A screen reader needs words for tokens such as "/" and "-". Each token in `PREFIX_TOKENS` must
 * have an entry, because its button looks up its label here.
 */
const SPOKEN = {
  '{BRANCH}': 'branch',
  '{FY}': 'fy',
  '{FYSHORT}': 'fyShort',
  '/': 'slash',
  '-': 'dash',
} as const;

/**
 * The segmented field works with strings, so the width is text in the state too and becomes a
 * number again only in `numbering`.
 */
const WIDTHS = USUAL_WIDTHS.map(String).map((value) => ({ value, label: value }));

/** Makes the numbering of one kind of document. Every opening begins anew. */
export function AddNumberingDialog(dialog: AddNumberingProps) {
  // A new key makes React drop `OneOpening` with all its state, so fields, cursor and the last
  // error needn't be reset by hand.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ visible, branches, series, onAdded, onDismiss }: AddNumberingProps) {
  const t = useT();
  const { api } = useAuth();
  // Read only when an opening begins: if the branches change while the dialog is open, the choice
  // stays. Without branches it is empty.
  const [branchId, setBranchId] = useState(branches[0]?.id ?? '');
  const [documentType, setDocumentType] = useState<DocumentType>(USUAL_FORMAT.documentType);
  const [prefix, setPrefix] = useState<string>(USUAL_FORMAT.prefixTemplate);
  const [width, setWidth] = useState(String(USUAL_FORMAT.padWidth));
  /** Where the next token goes; null once something was typed after the cursor was last seen. */
  const [selection, setSelection] = useState<{ start: number; end: number } | null>(null);
  // The second argument tells numberings apart by branch, document and prefix as typed; the digits
  // are not part of it. `run` gives `add` the key that goes along with the request.
  const { run, busy, error } = useSavedOnce(
    t('setup.common.maybeSaved'),
    `numbering ${branchId} ${documentType} ${prefix}`,
    'refused',
  );
  const errors = fieldErrors(error);

  // With no branch chosen, the preview still needs some code to fill in.
  const code = branches.find(({ id }) => id === branchId)?.code ?? 'CODE';
  const numbering = { branchId, documentType, prefixTemplate: typedPrefix(prefix), padWidth: Number(width) };
  const preview = firstNumberOf(numbering, code, series);
  const { length } = preview;
  // A number of exactly `MAX_NUMBER_LENGTH` characters is still allowed. The bar below turns to a
  // warning from `LONG_NUMBER` on and to an error only past the limit, where its value is held at
  // 1.
  const isTooLong = length > MAX_NUMBER_LENGTH;

  // Puts a token in place of the selected text, or at the end when the cursor isn't known. With
  // "INV/" and the first three characters selected, "{FY}" gives "{FY}/".
  const insert = (token: string) => {
    const { start, end } = selection ?? { start: prefix.length, end: prefix.length };
    setPrefix(prefix.slice(0, start) + token + prefix.slice(end));
    // The old position belongs to the text before the token. Without this, a second token pressed
    // at once would go in at that place; now "INV" followed by "-" and "{FY}" gives "INV-{FY}".
    setSelection(null);
  };

  const add = async () => {
    // When `run` doesn't succeed, the dialog stays open with what was typed, and `error` fills the
    // messages at the fields or the one at the bottom.
    if (await run((key) => addNumbering(api, numbering, key))) onAdded();
  };

  return (
    <AppDialog
      scroll
      visible={visible}
      title={t('setup.numbering.add')}
      confirmLabel={t('setup.numbering.confirmAdd')}
      confirmDisabled={isTooLong}
      loading={busy}
      onConfirm={() => void add()}
      onDismiss={onDismiss}
      confirmTestID="numbering-confirm"
    >
      <SelectField
        label={t('setup.numbering.branchLabel')}
        value={branchId}
        options={branches.map((branch) => ({ value: branch.id, label: `${branch.name} (${branch.code})` }))}
        onChange={setBranchId}
        error={errors.branchId}
        testID="numbering-branch"
      />
      <SelectField
        label={t('setup.numbering.document')}
        value={documentType}
        options={documentTypeOptions(t)}
        onChange={setDocumentType}
        error={errors.documentType}
        testID="numbering-type"
      />
      <AppTextInput
        label={t('setup.numbering.prefix')}
        helper={t('setup.numbering.prefixHint')}
        value={prefix}
        onChangeText={(typed) => {
          setPrefix(typed);
          // The position seen before typing may no longer fit the new text. It is set again as
          // soon as the input reports its selection.
          setSelection(null);
        }}
        onSelectionChange={({ nativeEvent }) => setSelection(nativeEvent.selection)}
        autoCapitalize="characters"
        error={errors.prefixTemplate}
        testID="numbering-prefix"
      />
      <View style={styles.tokens}>
        {PREFIX_TOKENS.map((text) => (
          <AppButton
            key={text}
            size="sm"
            variant="secondary"
            title={text}
            aria-label={t(`setup.numbering.tokens.${SPOKEN[text]}`)}
            onPress={() => insert(text)}
            testID={`numbering-token-${text}`}
          />
        ))}
      </View>
      <SegmentedField
        label={t('setup.numbering.digits')}
        value={width}
        options={WIDTHS}
        onChange={setWidth}
        testID="numbering-digits"
      />
      <InfoNote compact tone={isTooLong ? 'warning' : 'info'} textTestID="numbering-preview">
        {t('setup.numbering.firstNumber', { preview, length })}
      </InfoNote>
      <ProgressBar
        value={Math.min(1, length / MAX_NUMBER_LENGTH)}
        tone={isTooLong ? 'error' : length >= LONG_NUMBER ? 'warning' : 'success'}
        animate={false}
        accessibilityLabel={t('setup.numbering.charsUsed', { length, max: MAX_NUMBER_LENGTH })}
      />
      <FormError message={dialogMessage(error, ['branchId', 'documentType', 'prefixTemplate'])} />
    </AppDialog>
  );
}

const styles = StyleSheet.create({
  tokens: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});

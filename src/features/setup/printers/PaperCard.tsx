/*
 * Shows the text fields for a paper's width, length and four margins, plus a stepper for the
 * characters per line when the kind is a thermal receipt. The card holds no values of its own:
 * each one comes from the fields it is given, and each edit goes back as a change of a single key.
 * The parent therefore has to merge the changes into its fields, or the typing won't show.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { FormGrid } from '@/components/layout/FormGrid';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { PaperField, PrinterFields, TypedField } from './printerFields';

/**
 * The changes are partial, so whatever isn't named in them is to be kept as it was.
 */
interface PaperCardProps {
  fields: PrinterFields;
  onChange: (changes: Partial<PrinterFields>) => void;
  /** What leads the keyboard to a field, and what is wrong with it. */
  field: (name: TypedField) => Pick<AppTextInputProps, 'ref'> & { error?: string };
  canEdit: boolean;
}

/** The paper's measures; the margins stand as they lie around the sheet. */
export function PaperCard({ fields, onChange, field, canEdit }: PaperCardProps) {
  const t = useT();
  const { colors } = useAppTheme();

  // Builds one measure from its name, which picks the label, the value, the key of the change and
  // the test ID. For widthMm, the field is asked for as paper.widthMm, while the change is keyed
  // widthMm without the prefix. The text is passed on as typed, without parsing, so a half-typed
  // number isn't rewritten under the user's fingers.
  const length = (name: PaperField) => (
    <AppTextInput
      {...field(`paper.${name}`)}
      label={t(`setup.printerForm.fields.${name}.short`)}
      accessibilityLabel={t(`setup.printerForm.fields.${name}.full`)}
      value={fields[name]}
      onChangeText={(typed) => onChange({ [name]: typed })}
      keyboardType="decimal-pad"
      suffix="mm"
      disabled={!canEdit}
      testID={`printer-${name}`}
    />
  );

  // The margin fields sit inside a dashed frame: top, then left and right in one row, then bottom.
  // The label is the short one because the place already tells which side is meant; a screen
  // reader gets the full one.
  return (
    <AppCard icon="ruler" title={t('setup.printerForm.paper')} subtitle={t('setup.printerForm.paperHint')}>
      <FormGrid>
        {length('widthMm')}
        {length('lengthMm')}
      </FormGrid>
      <View style={[styles.sheet, { borderColor: colors.outline }]}>
        <Text variant="labelLarge">{t('setup.printerForm.margins')}</Text>
        <View style={styles.end}>{length('marginTopMm')}</View>
        <View style={styles.sides}>
          <View style={styles.side}>{length('marginLeftMm')}</View>
          <View style={styles.side}>{length('marginRightMm')}</View>
        </View>
        <View style={styles.end}>{length('marginBottomMm')}</View>
      </View>
      {fields.kind === 'ThermalReceipt' && (
        <NumberStepper
          {...field('charactersPerLine')}
          label={t('setup.printerForm.characters')}
          helper={t('setup.printerForm.charactersHint')}
          value={fields.charactersPerLine}
          onChangeText={(charactersPerLine) => onChange({ charactersPerLine })}
          max={200}
          disabled={!canEdit}
          testID="printer-characters"
        />
      )}
    </AppCard>
  );
}

/**
 * The top and bottom fields take half the width but at least 140 points, so they stay usable on a
 * narrow screen; the sides share their row equally.
 */
const styles = StyleSheet.create({
  sheet: {
    gap: spacing.sm,
    padding: spacing.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.control,
  },
  end: { alignSelf: 'center', width: '50%', minWidth: 140 },
  sides: { flexDirection: 'row', gap: spacing.md },
  side: { flex: 1 },
});

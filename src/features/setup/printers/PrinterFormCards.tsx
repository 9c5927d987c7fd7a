/*
 * Holds the cards of the printer form: the preset to start from, the printer itself, its paper and
 * a live preview. They keep no form values of their own; the parent passes the fields down and
 * receives partial changes to merge. The preview takes the same fields, turns them into measures
 * and a number of characters, and lets drawReceipt place them in the measured width. Because it
 * reads the typed values on each render, it follows every edit and has to cope with text that
 * isn't a number yet.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { drawReceipt, ReceiptDrawing } from './PaperDrawing';
import {
  charactersOf,
  hasCharacters,
  paperOf,
  type PaperField,
  type PrinterFields,
  type TypedField,
} from './printerFields';
import { PRINTER_KIND_ICONS, type PrinterPreset } from './printerProfile';
import { describePaper, printerKindOptions } from './printerTexts';

/**
 * The card reports a choice but applies nothing; filling in the values is up to onChoose.
 */
interface PresetCardProps {
  presets: readonly PrinterPreset[];
  /** The key of the chosen preset; empty until one is chosen. */
  chosen: string;
  canEdit: boolean;
  /**
   * Gets the preset chosen before as well, so the caller can tell the values that came from it
   * from those typed since; undefined when there was none.
   */
  onChoose: (preset: PrinterPreset, last: PrinterPreset | undefined) => void;
}

/** The usual printers, one of which gives a new printer its first values. */
export function PresetCard({ presets, chosen, canEdit, onChoose }: PresetCardProps) {
  const t = useT();
  // The chips deal in keys only, so the preset is looked up again for the new key and for the
  // previous one.
  const presetOf = (key: string) => presets.find((preset) => preset.key === key);
  return (
    <AppCard title={t('setup.printerForm.startFrom')} subtitle={t('setup.printerForm.startFromHint')}>
      <ChoiceChips
        variant="tiles"
        label={t('setup.printerForm.preset')}
        value={chosen}
        options={presets.map(({ key, name, note, kind }) => ({
          value: key,
          label: name,
          description: note,
          icon: PRINTER_KIND_ICONS[kind] ?? 'printer-outline',
        }))}
        onChange={(key) => {
          const preset = presetOf(key);
          // At this point chosen is still the key from the last render, which is why it yields the
          // previous preset. A key that matches none is ignored.
          if (preset) onChoose(preset, presetOf(chosen));
        }}
        disabled={!canEdit}
        testID="printer-preset"
      />
    </AppCard>
  );
}

/**
 * Shared by the cards with typed fields. The result of field is spread into an input, giving it
 * its ref and its error together.
 */
interface CardProps {
  fields: PrinterFields;
  onChange: (changes: Partial<PrinterFields>) => void;
  /** What leads the keyboard to a field, and what is wrong with it. */
  field: (name: TypedField) => Pick<AppTextInputProps, 'ref'> & { error?: string };
  canEdit: boolean;
}

/**
 * Adds what the name and the paper don't need: the state of the printer and the faults of choices
 * that aren't typed.
 */
interface PrinterCardProps extends CardProps {
  /** Whether the printer is new: what it is and where it stands can't be changed later. */
  isNew: boolean;
  /**
   * Read from here and not from the fields, though a flip of the switch is reported through
   * onChange like the rest.
   */
  isDefault: boolean;
  /**
   * For the kind and the branch, which are picked and not typed: they take an error but no ref for
   * the keyboard.
   */
  faultOf: (field: string) => string | undefined;
}

/** The name and kind of a printer, and the branches that use it. */
export function PrinterCard({
  fields,
  onChange,
  field,
  canEdit,
  isNew,
  isDefault,
  faultOf,
}: PrinterCardProps) {
  const t = useT();
  // Of the branches, only those where the user may manage settings are offered.
  const { branches, canAt } = useAuth();
  return (
    <AppCard icon={PRINTER_KIND_ICONS[fields.kind]} title={t('setup.printerForm.printer')}>
      <AppTextInput
        {...field('name')}
        label={t('setup.printerForm.name')}
        value={fields.name}
        onChangeText={(name) => onChange({ name })}
        disabled={!canEdit}
        testID="printer-name"
      />
      {isNew && (
        <>
          <ChoiceChips
            label={t('setup.printerForm.type')}
            value={fields.kind}
            options={printerKindOptions(t).map((option) => ({
              ...option,
              icon: PRINTER_KIND_ICONS[option.value],
            }))}
            onChange={(kind) => onChange({ kind })}
            disabled={!canEdit}
            error={faultOf('kind')}
            testID="printer-kind"
          />
          <SelectField
            icon="storefront-outline"
            label={t('setup.printerForm.usedAt')}
            value={fields.branchId}
            options={[
              { value: '', label: t('setup.printerForm.allBranches') },
              ...branches
                .filter(({ branchId }) => canAt(branchId, 'settings.manage'))
                .map(({ branchId, name, code }) => ({ value: branchId, label: `${name} (${code})` })),
            ]}
            onChange={(branchId) => onChange({ branchId })}
            disabled={!canEdit}
            error={faultOf('branchId')}
            testID="printer-branch"
          />
        </>
      )}
      <SwitchRow
        label={t('setup.printerForm.default')}
        description={t('setup.printerForm.defaultHint')}
        value={isDefault}
        onValueChange={(isChosen) => onChange({ isDefault: isChosen })}
        disabled={!canEdit}
      />
    </AppCard>
  );
}

/** The measures of the paper. The margins stand as they lie around the sheet. */
export function PaperCard({ fields, onChange, field, canEdit }: CardProps) {
  const t = useT();
  const { colors } = useAppTheme();

  // One input for any measure. The name without prefix reads the value and keys the change, while
  // field wants it with the prefix, as in paper.marginTopMm. What is typed stays text here;
  // paperOf makes measures of it for the preview.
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

  // The margins are laid out as on the paper itself, top, sides, bottom. The stepper shows only
  // when hasCharacters agrees, and its value is text too, with 200 as the most it takes.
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
      {hasCharacters(fields) && (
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
 * In points, and used three times: for placing the parts, for the frame and for the drawing. They
 * must agree, or the paper would be cut off or sit off-centre. A roll fills 200 - 24 = 176 of it.
 */
const HEIGHT = 200;

/** A drawing of the typed measures: the paper, its margins, and a line of characters. */
export function ReceiptPreview({ fields }: { fields: PrinterFields }) {
  const t = useT();
  const { app } = useAppTheme();
  // The width comes from the layout of the frame below, so the drawing is placed anew whenever the
  // frame changes size.
  const [width, measure] = useLayoutWidth();
  const paper = paperOf(fields);
  // Turns NaN, from a number still being typed, into 0, so the label falls back to the text
  // without characters.
  const characters = charactersOf(fields) || 0;
  // Null while the paper has no width. With 360 points of room, an 80 mm roll is drawn at 3.2
  // points per mm, so 256 wide.
  const drawn = drawReceipt(paper, characters, { width, height: HEIGHT });

  // Says in words what the picture shows, as a screen reader gets only this label. The key is put
  // together from the shape and whether there are characters: a roll with 48 of them uses
  // rollChars, a sheet with none uses sheet.
  const label = () => {
    if (!drawn) return t('setup.preview.empty');
    const shape = drawn.isRoll ? 'roll' : 'sheet';
    // Rounded the same way as in drawReceipt, so 0.4 counts as none in both. The label still names
    // the number when the characters are too narrow to be drawn, as with 200 on an 80 mm roll.
    const chars = Math.round(characters);
    return t(chars > 0 ? `setup.preview.${shape}Chars` : `setup.preview.${shape}`, {
      width: paper.widthMm,
      length: paper.lengthMm,
      chars,
    });
  };

  // The frame is rendered even with nothing to draw, since its onLayout supplies the width. With
  // no width typed, the subtitle asks for one in place of describing the paper.
  return (
    <AppCard
      icon="eye-outline"
      title={t('setup.printerForm.preview')}
      subtitle={paper.widthMm > 0 ? describePaper(paper) : t('setup.printerForm.setWidth')}
    >
      <View
        accessible
        role="img"
        aria-label={label()}
        onLayout={measure}
        style={[styles.well, app.surfaces.well, { height: HEIGHT }]}
        testID="printer-preview"
      >
        {drawn && <ReceiptDrawing receipt={drawn} width={width} height={HEIGHT} />}
      </View>
      <InfoNote compact>{t('setup.printerForm.manualHint')}</InfoNote>
    </AppCard>
  );
}

/**
 * The well clips its content because the sheet may be wider than the frame: drawReceipt reckons
 * with at least 80 points, so in a frame of 60 an 80 mm roll would start at x = -10.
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
  well: { borderRadius: radius.control, overflow: 'hidden' },
});

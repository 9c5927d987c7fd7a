import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { useReveal } from '@/components/layout/useReveal';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';

import { MAX_INGREDIENTS, releaseOptions } from './composition';
import {
  emptyLine,
  type CompositionErrors,
  type CompositionFields,
  type IngredientFields,
} from './compositionFields';
import { IngredientLine } from './IngredientLine';

interface IngredientsAndReleaseProps {
  form: CompositionFields;
  onChange: (changes: Partial<CompositionFields>) => void;
  /** What keeps it from being sent. */
  problems: CompositionErrors;
  /** How often that was looked for: each time the first problem comes into sight. */
  timesChecked: number;
  /** What the server said of the lines, by their keys, and of the release type. */
  refused: { lines: Readonly<Record<string, Record<string, Message>>>; releaseType: Message };
  /** Opens the picker of ingredients for a line. */
  onPick: (line: IngredientFields) => void;
}

/** What a product contains, line by line, and how fast it lets go of it. */
export function IngredientsAndRelease({
  form: { lines, releaseType },
  onChange,
  problems,
  timesChecked,
  refused,
  onPick,
}: IngredientsAndReleaseProps) {
  const t = useT();
  const releases = releaseOptions(t);
  const firstAtFault = lines.find(({ key }) => problems.lines[key])?.key;
  const change = (key: string, changes: Partial<IngredientFields>) =>
    onChange({ lines: lines.map((line) => (line.key === key ? { ...line, ...changes } : line)) });

  return (
    <>
      <AppCard
        title={t('substitutes.composition.ingredients')}
        subtitle={t('substitutes.composition.linesSubtitle', { count: lines.length, max: MAX_INGREDIENTS })}
      >
        {lines.map((line, index) => (
          <InSight key={line.key} wanted={line.key === firstAtFault && timesChecked}>
            <IngredientLine
              line={line}
              index={index}
              isOnly={lines.length === 1}
              problems={{ ...refused.lines[line.key], ...problems.lines[line.key] }}
              onChange={(changes) => change(line.key, changes)}
              onPick={() => onPick(line)}
              onRemove={() => onChange({ lines: lines.filter(({ key }) => key !== line.key) })}
            />
          </InSight>
        ))}
        <AppButton
          variant="tonal"
          icon="plus"
          title={t('substitutes.composition.addLine')}
          disabled={lines.length >= MAX_INGREDIENTS}
          onPress={() => onChange({ lines: [...lines, emptyLine()] })}
          testID="composition-add-line"
        />
      </AppCard>
      <InSight wanted={Boolean(problems.releaseType) && !firstAtFault && timesChecked}>
        <AppCard
          title={t('substitutes.composition.release')}
          subtitle={t('substitutes.composition.releaseSubtitle')}
        >
          <ChoiceChips
            options={releases.map(({ value, label }) => ({ value, label }))}
            value={releaseType}
            onChange={(chosen) => onChange({ releaseType: chosen })}
            error={problems.releaseType ?? refused.releaseType}
            helper={
              releases.find(({ value }) => value === releaseType)?.description ??
              t('substitutes.composition.releaseHelper')
            }
            testID="composition-release"
          />
        </AppCard>
      </InSight>
    </>
  );
}

interface InSightProps {
  /** Another number asks for it again. */
  wanted: number | false;
  children: ReactNode;
}

/** A part of the form that comes into sight when something in it is missing. */
function InSight({ wanted, children }: InSightProps) {
  const reveal = useReveal();
  const frame = useRef<View>(null);
  const show = useEffectEvent(() => reveal(frame.current));
  useEffect(() => {
    if (wanted) show();
  }, [wanted]);
  return (
    <View ref={frame} collapsable={false}>
      {children}
    </View>
  );
}

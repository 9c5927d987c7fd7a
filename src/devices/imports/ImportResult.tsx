import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { useReveal } from '@/components/layout/useReveal';

import type { ImportProblem } from './importProblem';
import { ImportProblems, type ImportProblemsProps } from './ImportProblems';

export interface Answer {
  /** With any of these nothing was saved. */
  errors: readonly ImportProblem[];
  warnings?: readonly ImportProblem[];
}

interface ImportResultProps extends Pick<
  ImportProblemsProps,
  'lines' | 'columnName' | 'rowName' | 'answerTo'
> {
  /** Null while there is none about what is on screen. */
  answer: Answer | null;
  title: string;
  /** What the list brings, said when nothing is wrong with it. */
  summary?: string;
  /** Stands above the errors. */
  nothingSaved: string;
  /** Says it all in place of the card. */
  instead?: ReactNode;
  children?: ReactNode;
}

/** What the server says of the list on screen: what is wrong with it, or what it brings. */
export function ImportResult({
  answer,
  title,
  summary,
  nothingSaved,
  answerTo,
  instead,
  children,
  ...places
}: ImportResultProps) {
  const card = useRef<View>(null);
  const shown = useRef<Answer>(null);
  const reveal = useReveal();

  // An answer that is only back, because a change was taken back, doesn't move the screen under the user's hands.
  const showNew = useEffectEvent(() => {
    if (!answer || answer === shown.current) return;
    shown.current = answer;
    reveal(card.current);
  });
  useEffect(() => showNew(), [answer]);

  if (!answer) return null;
  const { errors, warnings = [] } = answer;
  const isRefused = errors.length > 0;
  return (
    <View ref={card} collapsable={false} aria-live="polite">
      {instead || (
        <AppCard
          icon={isRefused ? 'alert-circle-outline' : 'check-circle-outline'}
          iconTone={isRefused ? 'rose' : 'green'}
          title={title}
          testID="import-preview"
        >
          {(isRefused || summary) && <Text variant="bodyMedium">{isRefused ? nothingSaved : summary}</Text>}
          {isRefused && <ImportProblems items={errors} answerTo={answerTo} {...places} />}
          {warnings.length > 0 && (
            <ImportProblems
              items={warnings}
              {...places}
              tone="warning"
              prefix="import-warning"
              testID="import-warnings"
            />
          )}
          {children}
        </AppCard>
      )}
    </View>
  );
}

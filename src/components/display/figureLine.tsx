import type { ReactElement } from 'react';

import type { AppTheme } from '@/theme/theme';

import { Text } from './Text';

/** Words, or a figure among them. */
type FigurePart = string | { figure: string | number | undefined };

const MARKER = /\{\{\s*([A-Za-z0-9_]+)\s*\}\}/;

/** Cuts a text at its placeholders: "{{n}} products" is the figure `n` and " products". */
export function figureParts(text: string, values: Readonly<Record<string, string | number>>): FigurePart[] {
  // Every other piece is the name of a placeholder.
  return text
    .split(MARKER)
    .map((piece, index) => (index % 2 === 1 ? { figure: values[piece] } : piece))
    .filter((part) => part !== '');
}

/** A line of text whose figures stand out, as the value of a tile or the head of a list. */
export function figureLine({ fonts }: AppTheme, parts: readonly FigurePart[]): ReactElement {
  const { fontFamily, fontWeight, fontSize, fontVariant } = fonts.kpiMedium;
  return (
    <Text variant="bodyLarge" style={{ lineHeight: fonts.kpiMedium.lineHeight }}>
      {parts.map((part, index) =>
        typeof part === 'string' ? (
          part
        ) : (
          <Text key={index} style={{ fontFamily, fontWeight, fontSize, fontVariant }}>
            {part.figure}
          </Text>
        ),
      )}
    </Text>
  );
}

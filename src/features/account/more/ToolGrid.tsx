/*
 * Lays out the given tools as tiles and fits their wording to the space. ResponsiveGrid reports
 * how many columns it uses, and each tile takes its layout and the length of its description from
 * that count and the window's size class.
 */
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { MODULE_META } from '@/components/display/icons';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { useT } from '@/i18n/useLanguage';

import { toolText, type MoreTool } from './moreTools';

interface ToolGridProps {
  tools: readonly MoreTool[];
  /**
   * An upper limit; the count in use comes back as columns.
   */
  maxColumns: number;
  onOpen: (route: string) => void;
}

/** One tile a tool; side by side on a phone they have room for a short line only. */
export function ToolGrid({ tools, maxColumns, onOpen }: ToolGridProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  return (
    <ResponsiveGrid maxColumns={maxColumns}>
      {({ columns }) =>
        tools.map(({ key, route }) => {
          // Compact with two columns gives the short text on one line; compact with one column
          // gives a row with the full description. The accessibility hint carries the full
          // description in either case.
          const isShort = columns > 1 && sizeClass === 'compact';
          return (
            <QuickActionTile
              key={key}
              {...MODULE_META[key]}
              layout={columns === 1 ? 'row' : 'tile'}
              label={t(toolText(key, 'label'))}
              description={t(toolText(key, isShort ? 'short' : 'description'))}
              descriptionLines={isShort ? 1 : 0}
              accessibilityHint={t(toolText(key, 'description'))}
              onPress={() => onOpen(route)}
              testID={`${key}-item`}
            />
          );
        })
      }
    </ResponsiveGrid>
  );
}

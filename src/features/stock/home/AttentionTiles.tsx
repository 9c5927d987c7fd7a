/*
 * Turns the branch's stock summary and the number of incoming transfers into tiles, and adds a
 * banner when there is nothing to attend to. tilesFor first describes the tiles as plain data,
 * with text keys, figures and a tone; the component then translates them into cards, and TileGrid
 * arranges those by their number and the width at hand. Missing figures count as 0 on the way, so
 * whether they are known is checked separately before the banner may claim that all is well.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { KpiCard } from '@/components/cards/KpiCard';
import { figureLine, figureParts } from '@/components/display/figureLine';
import type { Status } from '@/components/display/statusTone';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { gridColumns } from '@/components/layout/gridColumns';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useLayoutWidth } from '@/components/layout/useMeasured';
import { useResponsive } from '@/components/layout/useResponsive';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { StockSummary } from './stockSummary';

type AttentionRoute = 'ExpiringStock' | 'LowStock' | 'Adjustments' | 'Transfers';

interface AttentionTilesProps {
  /** Undefined while it loads. */
  summary: StockSummary | undefined;
  /** Transfers on their way to the branch; undefined while nobody knows. */
  incoming: number | undefined;
  onOpen: (route: AttentionRoute) => void;
}

/**
 * A tile before it is translated and drawn. Icon, tone and testID are passed on to the card as
 * they are.
 */
interface Tile {
  route: AttentionRoute;
  label: TextKey;
  /** A sentence with a placeholder for each of the figures. */
  line: TextKey;
  /**
   * The names must match the placeholders in line. Their order matters too, because the first
   * figure is also used as the count for the translation.
   */
  figures: Record<string, number>;
  icon: string;
  tone: Status;
  testID: string;
}

/** The problems in the branch's stock, or that there are none. Each tile leads to its list. */
export function AttentionTiles({ summary, incoming, onOpen }: AttentionTilesProps) {
  const t = useT();
  const theme = useAppTheme();
  const tiles = tilesFor(summary, incoming);
  // This is also true while the summary loads, because missing figures are 0. The banner below
  // therefore asks for the summary and for a known number of transfers as well.
  const isAllGood = tiles.every(({ figures }) => Object.values(figures).every((figure) => figure === 0));
  const cards = tiles.map(({ route, line, label, figures, ...look }) => {
    // For the expiry tile this is the number of expired batches, so { expired: 0, soon: 3 } is
    // translated with a count of 0. The figures themselves are filled in afterwards by
    // figureParts.
    const [count] = Object.values(figures);
    return (
      <KpiCard
        key={route}
        {...look}
        label={t(label)}
        format="node"
        value={figureLine(theme, figureParts(t(line, { count }), figures))}
        loading={!summary}
        flashKey={summary && Object.values(figures).join('/')}
        onPress={hasScreen(route) ? () => onOpen(route) : undefined}
      />
    );
  });
  return (
    <>
      {summary && incoming !== undefined && isAllGood && (
        <InlineBanner tone="success" message={t('stock.home.allGood')} testID="stock-all-good" />
      )}
      <TileGrid tiles={cards} />
    </>
  );
}

/**
 * The tiles for expiry, low stock and adjustments are there even at 0 and turn to the success tone
 * then. An unknown number of transfers is treated as 0.
 */
function tilesFor(summary: StockSummary | undefined, incoming = 0): Tile[] {
  const { expired = 0, expiringSoon: soon = 0, low = 0, pending = 0 } = summary ?? {};
  // The worse case decides the tone of the expiry tile: 0 expired and 3 soon give a warning, while
  // 1 expired gives an error whatever soon is.
  const tiles: Tile[] = [
    {
      route: 'ExpiringStock',
      label: 'stock.home.expiry',
      line: 'stock.home.expiryLine',
      figures: { expired, soon },
      icon: expired + soon > 0 ? 'calendar-alert' : 'calendar-check',
      tone: expired > 0 ? 'error' : soon > 0 ? 'warning' : 'success',
      testID: 'stock-expiring',
    },
    {
      route: 'LowStock',
      label: 'stock.home.lowStock',
      line: 'stock.home.lowLine',
      figures: { n: low },
      icon: low > 0 ? 'arrow-down-bold-box-outline' : 'check-circle-outline',
      tone: low > 0 ? 'warning' : 'success',
      testID: 'stock-low',
    },
    {
      route: 'Adjustments',
      label: 'stock.home.adjustments',
      line: 'stock.home.pendingLine',
      figures: { n: pending },
      icon: pending > 0 ? 'scale-balance' : 'check-circle-outline',
      tone: pending > 0 ? 'warning' : 'success',
      testID: 'stock-adjustments',
    },
  ];
  // Transfers get a tile only when some are on their way, so there are either three tiles or four.
  // TileGrid relies on this.
  if (incoming === 0) return tiles;
  return [
    ...tiles,
    {
      route: 'Transfers',
      label: 'stock.home.incoming',
      line: 'stock.home.incomingLine',
      figures: { n: incoming },
      icon: 'truck-fast-outline',
      tone: 'info',
      testID: 'stock-incoming',
    },
  ];
}

/** Three tiles that don't fit side by side would leave a gap: then the first one stands over the others. */
function TileGrid({ tiles }: { tiles: ReactElement[] }) {
  const { sizeClass, fontScale } = useResponsive();
  const [width, measure] = useLayoutWidth();
  const isPhone = sizeClass === 'compact';
  // On a phone three tiles are stacked without asking gridColumns. On wider screens it depends on
  // the measured width and the font scale, so large text can stack them as well.
  const isStacked = tiles.length === 3 && (isPhone || gridColumns({ width, fontScale, maxColumns: 3 }) < 3);
  // The first tile takes the full width when stacked, so the order in tilesFor makes this the one
  // for expiry.
  const [first, ...others] = tiles;

  // The outer View is measured in both layouts, so a change of width can switch between them.
  // Three unstacked tiles may stand in 3 columns or 1 but not in 2, which would leave a gap; four
  // on a phone are held to 2 columns.
  return (
    <View onLayout={measure} style={styles.tiles}>
      {isStacked ? (
        <>
          {first}
          <ResponsiveGrid minItemWidth={132} maxColumns={2}>
            {others}
          </ResponsiveGrid>
        </>
      ) : (
        <ResponsiveGrid columns={tiles.length === 3 ? [3, 1] : [4, 2, 1]} maxColumns={isPhone ? 2 : 4}>
          {tiles}
        </ResponsiveGrid>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ tiles: { gap: spacing.md } });

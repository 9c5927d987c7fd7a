import { use, useEffect, useRef, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { focusElement, isWithoutFinger, lastPlaces } from '@/platform/accessibility';
import { layout } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BottomCoverContext, COVERS_NOTHING } from './useBottomCover';
import { FadingLayer, useDetailLayers } from './useDetailLayers';
import { useTwoPane } from './useMasterDetail';
import { useMeasured } from './useMeasured';
import { PaneContext, useResponsive, type Pane } from './useResponsive';
import type { StatusTone } from '../display/statusTone';
import { NetworkStatus } from '../feedback/NetworkStatus';
import { HIDDEN } from '../motion/hidden';
import { LoopRegistry } from '../motion/LoopRegistry';
import { useReducedMotion } from '../motion/useMotion';
import { EmptyState } from '../states/EmptyState';

interface MasterDetailProps {
  list: ReactNode;
  /** The selected record; nothing while none is selected. */
  detail?: ReactElement | null;
  /** Whose detail it is: another key fades over to the other record. */
  detailKey?: string;
  /** What stands in the detail pane while nothing is selected. */
  emptyDetail?: { icon?: string; title?: string; body?: string; tone?: StatusTone };
  twoPane?: boolean;
  /** The detail takes the list's place where there is no room for both. */
  isAlone?: boolean;
  listWidth?: number;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

const DIVIDER = 1;

/** A list with the detail of its selected record beside it where there is room; else the list alone. */
export function MasterDetail({
  list,
  detail,
  detailKey,
  emptyDetail,
  twoPane,
  isAlone = false,
  listWidth,
  testID,
  style,
}: MasterDetailProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { width: windowWidth, isTablet, fontScale } = useResponsive();
  const enclosingPane = use(PaneContext);
  const cover = use(BottomCoverContext);
  const reduced = useReducedMotion();
  const isTwoPane = useTwoPane(twoPane);
  const showsDetail = isTwoPane || isAlone;
  const panes = useRef<View>(null);
  const listView = useRef<View>(null);
  const detailStart = useRef<View>(null);
  const [measuredWidth, measureWidth] = useMeasured('width');

  const pageWidth = windowWidth - (isTablet ? layout.railWidth : 0);
  const width = measuredWidth ?? enclosingPane?.width ?? pageWidth;
  const listPane: Pane = {
    name: 'list',
    width: listWidth ?? listPaneWidth(width, fontScale),
    gutter: layout.gutterPhone,
  };
  const detailPane: Pane = {
    name: 'detail',
    width: isAlone ? width : Math.max(0, width - listPane.width - DIVIDER),
    gutter: isTablet ? layout.gutterTablet : layout.gutterPhone,
  };

  const inner = (name: string) => testID && `${testID}-${name}`;
  const { current, leaving, hasChanged, removeLeaving } = useDetailLayers(
    detail
      ? { key: `detail:${detailKey ?? detail.key ?? ''}`, content: detail }
      : { key: 'empty', content: null },
    { isShown: showsDetail, fades: !reduced },
  );

  const shownKey = isTwoPane && detail ? current?.key : undefined;
  useEffect(() => {
    const [place] = lastPlaces();
    // Who chose it without a finger would have the rest of the list to go through.
    const isChosen = shownKey && isWithoutFinger() && place && listView.current?.contains(place);
    if (isChosen) focusElement(detailStart);
  }, [shownKey]);

  // Both modes have the same tree, so that turning a tablet neither resets the list nor the detail.
  return (
    <LoopRegistry>
      <View style={[styles.filling, { backgroundColor: colors.background }, style]} testID={testID}>
        {showsDetail && <NetworkStatus page={panes} />}
        <View ref={panes} style={styles.panes} onLayout={measureWidth}>
          <View
            ref={listView}
            {...(isAlone && HIDDEN)}
            style={isTwoPane ? { width: listPane.width } : isAlone ? styles.away : styles.filling}
            testID={isTwoPane ? inner('list') : undefined}
          >
            <PaneContext value={isTwoPane ? listPane : enclosingPane}>{list}</PaneContext>
          </View>
          {isTwoPane && <View {...HIDDEN} style={[styles.divider, { backgroundColor: colors.hairline }]} />}
          {current && (
            <View
              {...(!showsDetail && HIDDEN)}
              style={showsDetail ? styles.filling : styles.away}
              testID={inner('detail')}
            >
              {detail && (
                <View
                  ref={detailStart}
                  accessible
                  role="heading"
                  aria-label={t('common.actions.details')}
                  style={styles.start}
                />
              )}
              <BottomCoverContext value={showsDetail ? cover : COVERS_NOTHING}>
                <PaneContext value={detailPane}>
                  {[leaving, current].map(
                    (layer) =>
                      layer && (
                        <FadingLayer
                          key={layer.key}
                          fadesIn={Boolean(hasChanged)}
                          isLeaving={layer === leaving}
                          onGone={() => removeLeaving(layer.key)}
                        >
                          {layer.content ?? <EmptyDetail {...emptyDetail} testID={inner('empty')} />}
                        </FadingLayer>
                      ),
                  )}
                </PaneContext>
              </BottomCoverContext>
            </View>
          )}
        </View>
      </View>
    </LoopRegistry>
  );
}

interface EmptyDetailProps {
  icon?: string;
  title?: string;
  body?: string;
  tone?: StatusTone;
  testID?: string;
}

function EmptyDetail({ icon = 'gesture-tap', title, body, tone = 'neutral', testID }: EmptyDetailProps) {
  const t = useT();
  return (
    <View style={styles.filling} testID={testID}>
      <EmptyState icon={icon} title={title ?? t('common.states.selectItem')} body={body} tone={tone} />
    </View>
  );
}

/** Text from this size on needs the list at its widest. */
const LARGE_FONT_SCALE = 1.3;
const SHARE = 0.34;
const NARROWEST = 360;
const WIDEST = 400;

/** Width of the list beside the detail of its selected record. */
export function listPaneWidth(width: number, fontScale = 1): number {
  if (fontScale >= LARGE_FONT_SCALE) return WIDEST;
  return Math.round(Math.min(WIDEST, Math.max(NARROWEST, width * SHARE)));
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  panes: { flex: 1, flexDirection: 'row' },
  divider: { width: DIVIDER },
  away: { display: 'none' },
  /** Only a screen reader stops there. */
  start: { position: 'absolute', top: 0, left: 0, right: 0, height: 1 },
});

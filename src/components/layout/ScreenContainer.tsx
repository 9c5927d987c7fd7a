/*
 * Works out the width, padding and insets of a screen's content column and puts it into one of
 * three bodies: a list, a scroll view or a plain view. One scroll position object connects the
 * parts: the body reports offsets and heights to it, and the hairline, the compact header and the
 * frame read from it. Scrolling therefore sets no state here and doesn't draw the content again.
 */
import { useRef, useState, type ReactNode } from 'react';
import { Animated, StyleSheet, View, type ScrollView, type StyleProp, type ViewStyle } from 'react-native';

import { useTabBarHeight } from '@/navigation/useBarHeights';
import { motion } from '@/theme/motion';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { createScrollPosition } from './createScrollPosition';
import { ScreenBody, type ScrollOptions } from './ScreenBody';
import { CompactHeader, ScreenFrame } from './ScreenFrame';
import { useListWidth, usePane, useResponsive, useSafeInsets } from './useResponsive';
import { TWO_COLUMN_FORM_WIDTH, useTwoColumns } from './useTwoColumns';
import { NetworkStatus } from '../feedback/NetworkStatus';
import { TopProgress } from '../feedback/TopProgress';
import { FadeInView } from '../motion/FadeInView';
import { HIDDEN } from '../motion/hidden';
import { LoopRegistry } from '../motion/LoopRegistry';

const WIDTHS = {
  content: layout.maxContentWidth,
  form: layout.formMaxWidth,
  reading: layout.readingMaxWidth,
};

export interface ScreenContainerProps<Item = unknown> extends ScrollOptions<Item> {
  /**
   * Not drawn when `list` is given: a list brings its own header and footer components.
   */
  children?: ReactNode;
  /** False for content that fills the screen and stands still. */
  scroll?: boolean;
  /** A new key starts a new list, scrolled to its beginning. */
  listKey?: string;
  /** "splitForm" is as wide as the form's columns need here. */
  maxWidth?: keyof typeof WIDTHS | 'list' | 'splitForm' | number;
  /** Between the blocks of the content; the rows of a list keep their own distance. */
  contentGap?: number;
  header?: ReactNode;
  /** The header scrolls with the content; not above a list. */
  headerScrolls?: boolean;
  /** Stands in for the scrolling header once it has gone. */
  compactHeader?: ReactNode;
  /**
   * Puts an empty strip as high as the top inset above everything else. The insets at the sides
   * are kept with or without it.
   */
  topInset?: boolean;
  /**
   * With a footer the frame leaves out its bottom inset, so the footer has to keep clear of the
   * screen's edge itself.
   */
  footer?: ReactNode;
  fab?: ReactNode;
  /**
   * Has no effect in a pane, where `MasterDetail` shows the network status once for both panes.
   */
  offlineBanner?: boolean;
  keyboardAvoiding?: boolean;
  /** The content fades in when it first shows. */
  fadeIn?: boolean;
  /**
   * Halves the opacity of the content only; header, footer and floating button keep theirs.
   */
  dimmed?: boolean;
  progress?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  /**
   * Comes last in the column's style and so wins over the padding, gap and width worked out here.
   */
  contentStyle?: StyleProp<ViewStyle>;
}

/** Lets the last row scroll clear of the floating button. */
const FAB_SPACE = 88;
/** What stands above the content has its own distance to it. */
const BELOW_HEADER = spacing.xs;
/**
 * Over these first points of scrolling the hairline fades in: at offset 1 it has an opacity of
 * 0.25, from 4 on it is fully there.
 */
const HAIRLINE_RAMP = 4;
const FADE_MS = 180;

/** The frame of every screen: its content column between header and footer, clear of notches and keyboard. */
export function ScreenContainer<Item>({
  children,
  scroll = true,
  list,
  listKey,
  maxWidth = 'content',
  contentGap = list ? 0 : spacing.lg,
  header,
  headerScrolls = false,
  compactHeader,
  topInset = false,
  footer,
  fab,
  offlineBanner = true,
  keyboardAvoiding = true,
  fadeIn = false,
  dimmed = false,
  progress = false,
  testID,
  style,
  contentStyle,
  ...scrollOptions
}: ScreenContainerProps<Item>) {
  const { colors } = useAppTheme();
  const { gutter } = useResponsive();
  const insets = useSafeInsets();
  const tabBarHeight = useTabBarHeight();
  const isInPane = usePane() !== undefined;
  const listWidth = useListWidth();
  // Created once and kept for the life of the screen, even when `listKey` starts a new list. The
  // setter is left out because the object changes in place.
  const [position] = useState(createScrollPosition);
  // Filled by `ScreenBody`; for a list it holds the scroll view inside the list.
  const bodyRef = useRef<ScrollView>(null);
  const page = useRef<View>(null);

  const splitForm = useTwoColumns() ? TWO_COLUMN_FORM_WIDTH : layout.formMaxWidth;
  // A number is taken as it is and a name is looked up; a name without a width falls back to that
  // of `content`.
  const width =
    typeof maxWidth === 'number'
      ? maxWidth
      : ({ ...WIDTHS, list: listWidth, splitForm }[maxWidth] ?? WIDTHS.content);
  const isScrollView = scroll && !list;
  // The header itself or something falsy, so it serves as condition and content alike. A list or a
  // body that stands still makes it falsy, and the header then stays above the body.
  const scrollingHeader = headerScrolls && isScrollView && header;
  // The space for the button is added to the gutter: with a gutter of 16 the last block ends 104
  // above the end of the content.
  const columnStyle = [
    styles.column,
    {
      maxWidth: width,
      gap: contentGap,
      padding: gutter,
      paddingTop: header && !scrollingHeader ? BELOW_HEADER : gutter,
      paddingBottom: gutter + (fab ? FAB_SPACE : 0),
    },
    contentStyle,
  ];
  const frameStyle = {
    backgroundColor: colors.background,
    paddingLeft: insets.left,
    paddingRight: insets.right,
    // The footer and the tab bar see to the bottom inset themselves.
    paddingBottom: footer || tabBarHeight > 0 ? 0 : insets.bottom,
  };

  // The key mounts a new body when the screen changes between list and scroll view or gets another
  // `listKey`; without it the old scroll offset would remain. The negative margins let a scrolling
  // header reach through the column's padding to the edges. Its bottom margin takes off the gap
  // that the column adds after it, which leaves just `BELOW_HEADER`.
  const body =
    list || scroll ? (
      <ScreenBody
        key={list ? `list ${listKey}` : 'scroll view'}
        {...scrollOptions}
        list={list}
        bodyRef={bodyRef}
        position={position}
        columnStyle={columnStyle}
      >
        {scrollingHeader && (
          <View
            style={{ marginTop: -gutter, marginHorizontal: -gutter, marginBottom: BELOW_HEADER - contentGap }}
            onLayout={({ nativeEvent }) => position.measureHeader(nativeEvent.layout.height)}
          >
            {header}
          </View>
        )}
        {children}
      </ScreenBody>
    ) : (
      <View style={[styles.filling, columnStyle]}>{children}</View>
    );

  // The order matters twice. A header that was to scroll but can't comes below the network status,
  // any other fixed one above it. Inside the page, whatever comes after the content is drawn over
  // it: hairline, progress, compact header and button. They stand outside the dimmed view and so
  // keep their full opacity.
  return (
    <View style={[styles.filling, frameStyle, style]} testID={testID}>
      <LoopRegistry share={isInPane}>
        <ScreenFrame
          maxWidth={width}
          scrollRef={list || scroll ? bodyRef : null}
          position={position}
          hasFab={Boolean(fab)}
          footer={footer}
          keyboardAvoiding={keyboardAvoiding}
        >
          {topInset && <View style={{ height: insets.top }} />}
          {!headerScrolls && header}
          {offlineBanner && !isInPane && <NetworkStatus page={page} />}
          {headerScrolls && !scrollingHeader && header}
          <View ref={page} style={styles.filling}>
            <View style={[styles.filling, dimmed && styles.dimmed]}>
              <FadeInView
                key={String(fadeIn)}
                enabled={fadeIn}
                from={{ translateY: 0 }}
                duration={FADE_MS}
                easing={motion.easing.decelerate}
                style={styles.filling}
              >
                {body}
              </FadeInView>
            </View>
            {(list || scroll) && (
              <Animated.View
                {...HIDDEN}
                style={[
                  styles.topEdge,
                  styles.hairline,
                  {
                    backgroundColor: colors.hairline,
                    opacity: position.animated.interpolate({
                      inputRange: [0, HAIRLINE_RAMP],
                      outputRange: [0, 1],
                      extrapolate: 'clamp',
                    }),
                  },
                ]}
              />
            )}
            {progress && <TopProgress visible style={styles.topEdge} />}
            {scrollingHeader && compactHeader && (
              <CompactHeader position={position}>{compactHeader}</CompactHeader>
            )}
            {fab}
          </View>
        </ScreenFrame>
      </LoopRegistry>
    </View>
  );
}

/**
 * `flexGrow` lets short content fill the height, while long content can still grow beyond it and
 * scroll. The hairline lets touches through to the content under it.
 */
const styles = StyleSheet.create({
  filling: { flex: 1 },
  column: { flexGrow: 1, width: '100%', alignSelf: 'center' },
  dimmed: { opacity: 0.5 },
  topEdge: { position: 'absolute', top: 0, left: 0, right: 0 },
  hairline: { height: 1, pointerEvents: 'none' },
});

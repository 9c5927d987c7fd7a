import { memo, type ReactNode, type Ref, type RefObject } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type LayoutChangeEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { fadingEdges } from '@/platform/browserStyles';
import { dialogRole } from '@/platform/dialog';
import { layout, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Presentation } from './modalFrame';
import { Text } from '../display/Text';
import { useResponsive } from '../layout/useResponsive';
import { ScreenLayoutContext, useScrollLayout } from '../layout/useScreenLayout';
import { ContainerPaddingContext, SurfaceContext } from '../layout/useSurface';
import { HIDDEN } from '../motion/hidden';

export interface ModalContent {
  visible: boolean;
  presentation: Presentation;
  title?: string;
  /** Stands above the title of a dialog, and centres it. */
  badge?: ReactNode;
  /** The way out of a list, which needs the foot for itself: it stands beside the title. */
  close?: ReactNode;
  /** Stands still between the title and the body: a search field above a list. */
  header?: ReactNode;
  children?: ReactNode;
  /** Stands still under the body, as a rule buttons. */
  footer?: ReactNode;
  /** The body scrolls. */
  scroll?: boolean;
  /** The body takes all the height that there is. */
  fill?: boolean;
  /** The keyboard leaves room for the field that is typed in, and for little else. */
  isTight: boolean;
  testID?: string;
  titleRef: RefObject<View | null>;
  onFooterLayout: (event: LayoutChangeEvent) => void;
  ref: Ref<View>;
}

/** The parts of a dialog or sheet, from top to bottom. On its way out nothing is drawn again: what comes next is. */
export const ModalColumn = memo(Column, (_, { visible }) => !visible);

function Column({
  presentation,
  title,
  badge,
  close,
  header,
  children,
  footer,
  scroll = false,
  fill = false,
  isTight,
  testID,
  titleRef,
  onFooterLayout,
  ref,
}: ModalContent) {
  const { gutter, isLow } = useResponsive();
  const isSheet = presentation === 'sheet';
  const inset = isSheet ? gutter : spacing.xl;
  const sides = { paddingHorizontal: inset };
  // A search keeps its field in sight and lets the rest go; in a form title and buttons scroll along.
  const isSearching = isTight && Boolean(header);
  const isFlowing = isTight && !header && scroll;
  const aside = !isFlowing && sides;

  const head = (
    <View
      style={[
        aside,
        styles.head,
        isSheet ? styles.sheetHead : styles.dialogHead,
        isSearching && styles.searchingHead,
      ]}
    >
      {isSheet ? !isSearching && <Handle /> : !isLow && badge}
      {title && (
        <View style={[styles.row, isSearching && styles.unseen]}>
          <View ref={titleRef} accessible role="heading" style={styles.wide}>
            <Text variant="titleLarge" style={Boolean(badge) && styles.centred}>
              {title}
            </Text>
          </View>
          {!isSearching && close}
        </View>
      )}
    </View>
  );
  const foot = footer && !isSearching && (
    <View
      onLayout={isFlowing ? undefined : onFooterLayout}
      style={[aside, styles.footer, isSheet ? styles.sheetFooter : styles.dialogFooter]}
    >
      {footer}
    </View>
  );

  return (
    <SurfaceContext value="sheet">
      <ContainerPaddingContext value={inset}>
        <View
          ref={ref}
          {...dialogRole(title)}
          style={[styles.column, fill && styles.filling]}
          testID={testID}
        >
          {!isFlowing && head}
          {header && (
            <View style={[sides, styles.row, styles.header, isSearching && styles.searchingHeader]}>
              <View style={styles.wide}>{header}</View>
              {isSearching && close}
            </View>
          )}
          <ModalBody
            scroll={scroll}
            fill={fill}
            fadingEdge={isTight ? 0 : layout.fadingEdge}
            style={[sides, footer ? styles.aboveFooter : styles.atEnd]}
          >
            {isFlowing && head}
            {children}
            {isFlowing && foot}
          </ModalBody>
          {!isFlowing && foot}
        </View>
      </ContainerPaddingContext>
    </SurfaceContext>
  );
}

function Handle() {
  const { colors } = useAppTheme();
  return <View {...HIDDEN} style={[styles.handle, { backgroundColor: colors.onSurfaceVariant }]} />;
}

interface ModalBodyProps {
  scroll: boolean;
  fill: boolean;
  /** Where it goes on; the one row that a keyboard leaves is to be read whole. */
  fadingEdge: number;
  /** Of the content. */
  style: StyleProp<ViewStyle>;
  children?: ReactNode;
}

const FADING_EDGES = fadingEdges('y', layout.fadingEdge);

/** The part that gives way when a dialog or sheet is too high for the window. */
function ModalBody({ scroll, fill, fadingEdge, style, children }: ModalBodyProps) {
  const [scrollRef, scrollLayout] = useScrollLayout();
  const size = [styles.body, fill && styles.filling];

  if (!scroll) return <View style={[size, styles.content, style]}>{children}</View>;
  return (
    <ScreenLayoutContext value={scrollLayout}>
      <ScrollView
        ref={scrollRef}
        keyboardShouldPersistTaps="handled"
        fadingEdgeLength={fadingEdge}
        style={[size, FADING_EDGES]}
        contentContainerStyle={[styles.content, style]}
      >
        {children}
      </ScrollView>
    </ScreenLayoutContext>
  );
}

const styles = StyleSheet.create({
  column: { flexShrink: 1 },
  filling: { flexGrow: 1 },
  head: { gap: spacing.lg },
  dialogHead: { paddingTop: spacing.xl, paddingBottom: spacing.lg },
  sheetHead: { paddingVertical: spacing.md },
  searchingHead: { paddingTop: spacing.sm, paddingBottom: 0 },
  handle: { alignSelf: 'center', width: 32, height: 4, borderRadius: 2, opacity: 0.4 },
  /** A screen reader still begins with it, but Android keeps it out of what can't be seen at all. */
  unseen: { position: 'absolute', opacity: 0.01, pointerEvents: 'none' },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  wide: { flex: 1 },
  centred: { textAlign: 'center' },
  header: { paddingBottom: spacing.md },
  searchingHeader: { paddingBottom: spacing.xs },
  aboveFooter: { paddingBottom: spacing.sm },
  atEnd: { paddingBottom: spacing.lg },
  footer: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: spacing.sm },
  dialogFooter: { paddingTop: spacing.lg, paddingBottom: 20 },
  sheetFooter: { paddingTop: spacing.md, paddingBottom: spacing.lg },
  body: { flexGrow: 0, flexShrink: 1 },
  content: { gap: spacing.md },
});
